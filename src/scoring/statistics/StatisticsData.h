#pragma once

#include "engine/object/Fields.h"
#include "mission/GameTypes.h"

#include <memory>
#include <vector>

namespace Trevalo::Statistics
{
/// How far a vehicle was driven in runs that were finished, in metres.
struct VehicleStats
{
    ::VehicleType VehicleType = ::VehicleType::None;
    float Distance = 0; ///< forwards; like DistanceReverse, only at normal difficulty
    float DistanceReverse = 0;
    float DistanceClean = 0; ///< forwards and in reverse, in runs without a collision

    static void Describe(engine::Fields<VehicleStats>& fields);
};

struct GameStatTotals
{
    int Collisions = 0;    ///< of the last run
    int GamesFinished = 0; ///< unused; kept for the files of older versions

    // Recalculated at the end of each run, never stored.
    int runs3Stars = 0;
    int runs2Stars = 0;
    int levels3Stars = 0;
    int levelsMin1Stars = 0;
    int levelsGolden = 0;
    int totalModeScore = 0;
    int starCount = 0;

    static void Describe(engine::Fields<GameStatTotals>& fields);
};

/// How often a level was played with a vehicle, and how it ended.
struct LevelStatTotals
{
    std::string LevelName;
    ::GameDifficulty GameDifficulty = ::GameDifficulty::Normal;
    ::VehicleType VehicleType = ::VehicleType::None;
    int FailsCount = 0;
    int StarCount0Runs = 0;
    int StarCount1Runs = 0;
    int StarCount2Runs = 0;
    int StarCount3Runs = 0;

    static void Describe(engine::Fields<LevelStatTotals>& fields);
};

struct LevelHistoryData
{
    bool PlayedFirstTime = false;
    bool WasHighscore = false;
    int StarCount = 0;
    int Score = 0;
    std::string LevelName;
    ::GameDifficulty GameDifficulty = ::GameDifficulty::Normal;
    ::VehicleType Vehicle = ::VehicleType::None;

    static void Describe(engine::Fields<LevelHistoryData>& fields);
};

/// A run that has just ended: what the history keeps, and how it was driven.
struct Run : LevelHistoryData
{
    bool isFinished = false;
    float distance = 0; ///< metres forwards
    float distanceReverse = 0;
    int collisions = 0;
};

/// Saved statistics of all runs.
struct StatisticsData
{
    template <class T>
    using List = std::vector<std::shared_ptr<T>>;

    static constexpr std::size_t maxHistoryCount = 50;

    List<Statistics::VehicleStats> VehicleStats;
    std::shared_ptr<GameStatTotals> GameStatTotal = std::make_shared<GameStatTotals>();
    List<LevelStatTotals> LevelsStats;
    List<LevelHistoryData> LevelHistory; ///< oldest first

    // For the last run; not stored.
    std::shared_ptr<LevelStatTotals> currentLevelStats;
    std::shared_ptr<Statistics::VehicleStats> currentCarStats;
    int maxConsecutiveHits = 0; ///< always 0: nothing counts them

    static void Describe(engine::Fields<StatisticsData>& fields);

    /// Repairs the data of a damaged or older file.
    void AddMissingParts();
    void Add(const Run& run);
    void AddScoreToHistory(const LevelHistoryData& score);
    std::shared_ptr<LevelHistoryData> GetLastScore() const;
    /// The vehicle's newest score, leaving out the last one in the history.
    std::shared_ptr<LevelHistoryData> GetSecondLastScore(VehicleType vehicleType) const;
};
}
