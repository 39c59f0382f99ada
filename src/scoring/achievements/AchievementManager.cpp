/*
 * Checks achievements against the player's statistics and reports them to the game service through
 * Hubrex. Small readers such as Total and Last fetch one value, and the templates Progress and
 * Compare hold it against the achievement's target. The named checks are built from these parts or
 * from functions of their own. Progress reports a percentage at each call that has a value and a
 * target, while Compare reports once and then remembers it in the achievement.
 */
#include "AchievementManager.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/math/Approach.h"
#include "mission/GameManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/statistics/StatisticsData.h"
#include "ui/input/ButtonCommand.h"

#include <algorithm>
#include <optional>

using namespace engine;
using namespace Trevalo::Statistics;

namespace Trevalo::Achievements
{
namespace
{
using Range = std::vector<int>;

// Values for the checks. Without a value the check fails.

template <auto member>
std::optional<int> Total(const StatisticsData& stats)
{
    return (*stats.GameStatTotal).*member;
}

// The member to read is a template argument, so Score and StarCount share one reader, and the
// optional takes the type of that member.
template <auto member>
auto Last(const StatisticsData& stats)
{
    const auto last = stats.GetLastScore();
    return last ? std::optional((*last).*member) : std::nullopt;
}

template <auto member>
std::optional<float> Driven(const StatisticsData& stats)
{
    return stats.currentCarStats ? std::optional((*stats.currentCarStats).*member) : std::nullopt;
}

std::optional<int> Fails(const StatisticsData& stats)
{
    return stats.currentLevelStats ? std::optional(stats.currentLevelStats->FailsCount) : std::nullopt;
}

std::optional<int> ConsecutiveHits(const StatisticsData& stats) { return stats.maxConsecutiveHits; }

std::optional<bool> Improvement(const StatisticsData& stats)
{
    const auto last = stats.GetLastScore();
    // A first run has no earlier result to beat, so it doesn't count as an improvement.
    return last ? std::optional(last->WasHighscore && !last->PlayedFirstTime) : std::nullopt;
}

/// None unless the run before was in the same level.
std::optional<bool> ImprovementAtOnce(const StatisticsData& stats)
{
    if (stats.LevelHistory.size() < 2)
        return std::nullopt;
    const LevelHistoryData& last = **stats.LevelHistory.rbegin();
    const LevelHistoryData& before = **(stats.LevelHistory.rbegin() + 1);
    // The same level with another difficulty or vehicle counts as a different one.
    const bool isSame =
        last.LevelName == before.LevelName && last.GameDifficulty == before.GameDifficulty && last.Vehicle == before.Vehicle;
    return isSame ? Improvement(stats) : std::nullopt;
}

// Comparisons

void Report(const Achievement& achievement, float value, float target)
{
    // 50 of 200 reports 25, and 300 of 200 stops at 100. A target of 0 counts as reached instead
    // of dividing by it.
    AchievementManager::RegisterAchievement(achievement, target != 0 ? Clamp01(value / target) * 100 : 100.0f);
}

/// Reports the progress. True only with `completes`, when the value equals the target.
template <auto read, bool completes = false>
bool Progress(Achievement& achievement, const StatisticsData& stats)
{
    const auto value = read(stats);
    using T = typename decltype(value)::value_type;
    // The target is asked for in the reader's type, so an int value needs an int target. With no
    // such target the check fails without a report.
    const T* target = achievement.completionConditionParameter.As<T>();
    if (!value || !target)
        return false;
    Report(achievement, float(*value), float(*target));
    // With a target of 10, a value of 5 reports 50 and returns false; 10 reports 100 and returns
    // true if `completes` is set.
    return completes && *value == *target;
}

constexpr auto equal = [](const auto& value, const auto& target) { return value == target; };
constexpr auto atLeast = [](const auto& value, const auto& target) { return value >= target; };
// Both ends belong to the range, but a value of 0 never does, even with a range that starts at 0.
constexpr auto inRange = [](int value, const Range& target) {
    return value != 0 && target.size() == 2 && target[0] <= value && value <= target[1];
};

/// Reports the achievement the first time that the comparison holds.
template <auto read, auto compare, class Target = typename decltype(read(std::declval<const StatisticsData&>()))::value_type>
bool Compare(Achievement& achievement, const StatisticsData& stats)
{
    const auto value = read(stats);
    const Target* target = achievement.completionConditionParameter.As<Target>();
    // An achievement already marked is turned down first, so the check returns true just once
    // while the mark stays.
    if (achievement.wasAchieved || !value || !target || !compare(*value, *target))
        return false;
    achievement.wasAchieved = true;
    AchievementManager::RegisterAchievement(achievement);
    return true;
}

bool LevelsWithScore(Achievement& achievement, const StatisticsData&)
{
    const Range* target = achievement.completionConditionParameter.As<Range>();
    const Handle<GameManager> game = GameManager::Instance();
    if (!game || !target || target->size() < 2)
        return false;
    // The target is a score and a number of levels: with {500, 3}, two levels at 500 or more
    // report about 67, and a third completes it.
    const auto reached =
        int(std::ranges::count_if(game->CurrentModeScoreData(), [&](const auto& record) { return record->ScoreBest >= target->at(0); }));
    Report(achievement, float(reached), float(target->at(1)));
    return reached >= target->at(1);
}

bool DrivenForwards(Achievement& achievement, const StatisticsData& stats)
{
    const auto driven = Driven<&VehicleStats::Distance>(stats);
    const float* target = achievement.completionConditionParameter.As<float>();
    if (driven && target)
        Log().Info(ToText(*driven) + ":" + ToText(Clamp01(*driven / *target) * 100));
    return Progress<Driven<&VehicleStats::Distance>>(achievement, stats);
}
}

using Manager = AchievementManager;
using Check = const CompletionCheckDelegate;

Check Manager::CompletedLevelsCheck = Progress<Total<&GameStatTotals::levelsMin1Stars>, true>;
// Without `completes` a check returns false even at the target; it does its work by reporting the
// progress.
Check Manager::ThreeStarLevelsCountCheck = Progress<Total<&GameStatTotals::levels3Stars>>;
Check Manager::GoldenLevelsCountCheck = Progress<Total<&GameStatTotals::levelsGolden>>;
Check Manager::StarCountCheck = Progress<Total<&GameStatTotals::starCount>, true>;
Check Manager::ModeTotalScoreCheck = Progress<Total<&GameStatTotals::totalModeScore>>;
Check Manager::Runs3StarsCheck = Progress<Total<&GameStatTotals::runs3Stars>>;
Check Manager::Runs2StarsCheck = Progress<Total<&GameStatTotals::runs2Stars>>;
Check Manager::LevelsScoreCheck = LevelsWithScore;
Check Manager::LastLevelStarCountCheck = Compare<Last<&LevelHistoryData::StarCount>, atLeast>;
Check Manager::LevelScoreCheck = Compare<Last<&LevelHistoryData::Score>, atLeast>;
// Passes only when the last score equals the target exactly.
Check Manager::LevelFailCheck = Compare<Last<&LevelHistoryData::Score>, equal>;
// The target type is given here because a range doesn't have the type of the score.
Check Manager::LastScoreRangeCheck = Compare<Last<&LevelHistoryData::Score>, inRange, Range>;
Check Manager::FailCountCheck = Compare<Fails, atLeast>;
// The target is a bool: true asks for an improvement, false for a run without one.
Check Manager::ImprovemenetCheck = Compare<Improvement, equal>;
Check Manager::ImprovemenetImmediateCheck = Compare<ImprovementAtOnce, equal>;
Check Manager::ReverseDriveCheck = Progress<Driven<&VehicleStats::DistanceReverse>>;
Check Manager::ForwardsDriveCheck = DrivenForwards;
Check Manager::CleanDriveCheck = Progress<Driven<&VehicleStats::DistanceClean>>;
Check Manager::HitsCheck = Progress<Total<&GameStatTotals::Collisions>>;
Check Manager::ConsecutiveHitsCheck = Compare<ConsecutiveHits, atLeast>;

void AchievementManager::RegisterAchievement(const Achievement& achievement, float progress)
{
    // Spares the service reports on achievements it already has as reached.
    if (!Hubrex::IsAchievementReached(achievement.GetAchievementID()))
        ReportAchievement(achievement.GetAchievementID(), progress);
}

void AchievementManager::ShowAchievements() { Hubrex::ShowAchievements(); }
void AchievementManager::ReportAchievement(const std::string& achievementID, float percent)
{
    Hubrex::ReportAchievement(achievementID, percent);
}

namespace
{
class OpenAchievementsCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override { AchievementManager::ShowAchievements(); }
};

/// For testers.
class RegisterAchievementCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override
    {
        const Achievement first(AchievementName::Achievement01, 20000, nullptr);
        Log().Info("======ACH " + first.Name() + " for (achievement plist ID: " + first.GetAchievementID() + ")");
        // Goes past RegisterAchievement, so the report is sent even if the achievement is already
        // reached. The target of 20000 plays no part, as no check runs.
        AchievementManager::ReportAchievement(first.GetAchievementID(), 100);
    }
};

const Registered<OpenAchievementsCommand, RegisterAchievementCommand> registered;
}
}
