/*
 * Describes one achievement: its name, its target and the function that checks it against the
 * statistics. The manager's checks read the target from the achievement and can mark it as
 * achieved, so they take it by non-const reference.
 */
#pragma once

#include "engine/object/Any.h"

#include <string>

namespace Trevalo::Statistics
{
struct StatisticsData;
}

namespace Trevalo::Achievements
{
// clang-format off
enum class AchievementName
{
    // The order matters, because the name is built from the position: the value at 0 becomes
    // "Achievement01". Insert nothing in between, or later IDs shift.
    Achievement01, Achievement02, Achievement03, Achievement04, Achievement05, Achievement06,
    Achievement07, Achievement08, Achievement09, Achievement10, Achievement11, Achievement12,
    Achievement13, Achievement14, Achievement15, Achievement16, Achievement17, Achievement18,
    Achievement19, Achievement20, Achievement21, Achievement22, Achievement23, Achievement24,
    Achievement25, Achievement26, Achievement27, Achievement28, Achievement29, Achievement30,
    Achievement31, Achievement32, Achievement33, Achievement34, Achievement35, Achievement36,
    Achievement37, Achievement38, Achievement39, Achievement40, Achievement41, Achievement42,
    Achievement43, Achievement44, Achievement45, Achievement46, Achievement47, Achievement48,
    Achievement49, Achievement50, Achievement51, Achievement52, Achievement53, Achievement54,
    Achievement55, Achievement56, Achievement57, Achievement58,
};
// clang-format on

class Achievement;
/// Whether the statistics say that the achievement is reached. Many checks also report the progress.
using CompletionCheckDelegate = bool (*)(Achievement& achievement, const Statistics::StatisticsData& stats);

/// An achievement of the platform's game service.
class Achievement
{
public:
    static constexpr const char* achievementPrefix = "achievement_";

    AchievementName name;
    // Set by checks that report just once; it stops them from reporting again.
    bool wasAchieved = false;
    engine::Any completionConditionParameter; ///< the target: an int, float or bool, or a std::vector<int> of two
    // Without one the achievement is never completed by the statistics.
    CompletionCheckDelegate completionChecker = nullptr;

    explicit Achievement(AchievementName name) : name(name) {}
    Achievement(AchievementName name, engine::Any completionParam, CompletionCheckDelegate completionChecker)
        : name(name), completionConditionParameter(std::move(completionParam)), completionChecker(completionChecker)
    {
    }

    std::string Name() const; ///< "Achievement01"
    // Such as "achievement_Achievement01"; this is the ID given to the game service.
    std::string GetAchievementID() const { return achievementPrefix + Name(); }
    bool WasAchievementCompleted(const Statistics::StatisticsData& stats) { return completionChecker && completionChecker(*this, stats); }
};
}
