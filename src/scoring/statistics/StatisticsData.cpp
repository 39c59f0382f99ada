/*
 * Keeps the player's statistics: distances per vehicle, results per level, and a short history of
 * scores. Add takes a run that has ended, finds or creates the entries for its vehicle and level,
 * and updates them in place. It then recalculates part of the overall totals from the level
 * entries. The lists must hold no null pointers, so AddMissingParts has to run on loaded data
 * before Add.
 */
#include "StatisticsData.h"

#include <algorithm>

namespace Trevalo::Statistics
{
namespace
{
/// The first element that fits. If there is none, adds `made`.
template <class T, class Test>
std::shared_ptr<T> FindOrAdd(StatisticsData::List<T>& list, Test fits, T made)
{
    const auto found = std::ranges::find_if(list, [&](const std::shared_ptr<T>& each) { return fits(*each); });
    // The caller shares the element with the list, so changes through currentCarStats or
    // currentLevelStats go straight into the saved data.
    return found != list.end() ? *found : list.emplace_back(std::make_shared<T>(std::move(made)));
}
}

void VehicleStats::Describe(engine::Fields<VehicleStats>& fields)
{
    fields.Add<&VehicleStats::VehicleType, &VehicleStats::Distance, &VehicleStats::DistanceReverse, &VehicleStats::DistanceClean>();
}

void GameStatTotals::Describe(engine::Fields<GameStatTotals>& fields)
{
    fields.Add<&GameStatTotals::Collisions, &GameStatTotals::GamesFinished>();
}

void LevelStatTotals::Describe(engine::Fields<LevelStatTotals>& fields)
{
    using Totals = LevelStatTotals;
    fields.Add<&Totals::LevelName, &Totals::GameDifficulty, &Totals::VehicleType, &Totals::FailsCount, &Totals::StarCount0Runs,
               &Totals::StarCount1Runs, &Totals::StarCount2Runs, &Totals::StarCount3Runs>();
}

void LevelHistoryData::Describe(engine::Fields<LevelHistoryData>& fields)
{
    using Data = LevelHistoryData;
    fields.Add<&Data::PlayedFirstTime, &Data::WasHighscore, &Data::StarCount, &Data::Score, &Data::LevelName, &Data::GameDifficulty,
               &Data::Vehicle>();
}

void StatisticsData::Describe(engine::Fields<StatisticsData>& fields)
{
    fields
        .Add<&StatisticsData::VehicleStats, &StatisticsData::GameStatTotal, &StatisticsData::LevelsStats, &StatisticsData::LevelHistory>();
}

void StatisticsData::AddMissingParts()
{
    if (!GameStatTotal)
        GameStatTotal = std::make_shared<GameStatTotals>();
    std::erase(VehicleStats, nullptr);
    std::erase(LevelsStats, nullptr);
    std::erase(LevelHistory, nullptr);
}

void StatisticsData::Add(const Run& run)
{
    const bool isNormal = run.GameDifficulty == GameDifficulty::Normal;
    currentCarStats =
        FindOrAdd(VehicleStats, [&](const auto& each) { return each.VehicleType == run.Vehicle; }, {.VehicleType = run.Vehicle});
    // Each combination of level, difficulty and vehicle has its own entry, while a vehicle has one
    // for all difficulties.
    currentLevelStats = FindOrAdd(LevelsStats,
                                  [&](const LevelStatTotals& each) {
                                      return each.LevelName == run.LevelName && each.GameDifficulty == run.GameDifficulty &&
                                             each.VehicleType == run.Vehicle;
                                  },
                                  {.LevelName = run.LevelName, .GameDifficulty = run.GameDifficulty, .VehicleType = run.Vehicle});
    GameStatTotal->Collisions = run.collisions;
    AddScoreToHistory(run);
    // An unfinished run still enters the history and sets the collisions, but adds no distance and
    // leaves the totals as they were.
    if (!run.isFinished)
    {
        ++currentLevelStats->FailsCount;
        return;
    }
    // Counted at each difficulty, unlike the two distances below. A finished run without
    // collisions, 900 m forwards and 30 m in reverse, adds 930 here; at normal difficulty it also
    // adds 900 and 30 there.
    if (run.collisions == 0)
        currentCarStats->DistanceClean += run.distance + run.distanceReverse;
    if (isNormal)
    {
        currentCarStats->Distance += run.distance;
        currentCarStats->DistanceReverse += run.distanceReverse;
    }
    // Indexed by the number of stars, so the order matters. The clamp keeps the index in range: 5
    // counts as 3 stars, and -1 as none.
    int LevelStatTotals::* const counters[] = {&LevelStatTotals::StarCount0Runs, &LevelStatTotals::StarCount1Runs,
                                               &LevelStatTotals::StarCount2Runs, &LevelStatTotals::StarCount3Runs};
    ++((*currentLevelStats).*counters[std::clamp(run.StarCount, 0, 3)]);

    GameStatTotals& totals = *GameStatTotal;
    // Summed afresh, after the counter above was raised, so this run is included. Two levels with
    // 2 and 0 three-star runs give runs3Stars 2 but levelsGolden 1, as that counts levels. After a
    // run at another difficulty levelsGolden stays 0.
    totals.runs3Stars = totals.runs2Stars = totals.levelsGolden = 0;
    for (const std::shared_ptr<LevelStatTotals>& level : LevelsStats)
        if (level->VehicleType == run.Vehicle && level->GameDifficulty == GameDifficulty::Normal)
        {
            totals.runs3Stars += level->StarCount3Runs;
            totals.runs2Stars += level->StarCount2Runs;
            totals.levelsGolden += isNormal && level->StarCount3Runs > 0;
        }
}

void StatisticsData::AddScoreToHistory(const LevelHistoryData& score)
{
    // Copies only the LevelHistoryData part of a Run; distances and collisions don't go into the
    // history.
    LevelHistory.push_back(std::make_shared<LevelHistoryData>(score));
    // Drops the oldest entries: with 51 the first one, with 61 from a longer loaded list the first
    // 11.
    if (LevelHistory.size() > maxHistoryCount)
        LevelHistory.erase(LevelHistory.begin(), LevelHistory.end() - maxHistoryCount);
}

std::shared_ptr<LevelHistoryData> StatisticsData::GetLastScore() const { return LevelHistory.empty() ? nullptr : LevelHistory.back(); }

std::shared_ptr<LevelHistoryData> StatisticsData::GetSecondLastScore(VehicleType vehicleType) const
{
    // Starts at the last entry but one. With 3 entries it looks at index 1, then 0; with none or
    // one the body never runs, so the unsigned index can't go below 0.
    for (std::size_t i = LevelHistory.size(); i-- > 1;)
        if (LevelHistory[i - 1]->Vehicle == vehicleType)
            return LevelHistory[i - 1];
    return nullptr;
}
}
