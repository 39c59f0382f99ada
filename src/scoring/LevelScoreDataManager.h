#pragma once

#include "base/records/DataManagers.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Event.h"
#include "mission/GameTypes.h"

namespace Trevalo::Scoring
{
class IScore;

enum class LevelState
{
    Locked = 0,
    Unlocked = 1,
    Gold = 2, ///< finished with three stars
};
void Describe(engine::Names<LevelState>& names);

/// The player's best in one level.
struct LevelScoreData
{
    Scoring::LevelState LevelState = Scoring::LevelState::Locked;
    int ScoreBest = 0;
    int StarCount = 0;
    float TimeBest = 0; ///< seconds; 0: none yet

    static void Describe(engine::Fields<LevelScoreData>& fields);

    /// Adds the result of a run; a failed one sets no best time. Sets isFirst and isHighscore in the score.
    void Merge(IScore& score, bool isFinished);
};

/// Results of one level by vehicle. Only the first entry is used, since progress is the same for all vehicles.
using LevelScores = engine::OrderedMap<VehicleType, std::shared_ptr<LevelScoreData>>;
using ScoreList = std::vector<std::shared_ptr<LevelScoreData>>;

/// The results of all levels, for one mode and difficulty.
struct ScoresData
{
    std::shared_ptr<std::vector<std::shared_ptr<LevelScores>>> ModeScores;

    static void Describe(engine::Fields<ScoresData>& fields);
};

struct ScoreRules
{
    static ScoreList ExtractScores(VehicleType vehicleType, const ScoresData* loadedScores);
    static void ApplyScores(VehicleType vehicleType, ScoresData& savedScores, const ScoreList& scores);
    static std::vector<VehicleType> GetVehiclesForLevelUnlock(VehicleType vehicleType);
};

/// Keeps the player's results of every level, and unlocks levels. The records it returns are shared: it saves any changes to them.
class LevelScoreDataManager : public DataManagement::DocsDataManager
{
public:
    static constexpr const char* scorePath = "Scores/";
    static LevelScoreDataManager& Instance();

    engine::Event<> ScoreReloadHandler;
    engine::Event<GameMode, GameDifficulty, VehicleType, int> LevelUnlocked;
    engine::Event<> AllLevelsUnlocked;

    ScoreList LoadModeScores(GameMode gameMode, GameDifficulty gameDifficulty, VehicleType vehicleType);
    /// For the chosen mode, difficulty and vehicle.
    ScoreList LoadModeScores();
    void SaveModeScores(const ScoreList& scores, GameMode gameMode, GameDifficulty gameDifficulty, VehicleType vehicleType);
    void ClearScoresCache();

    void UnlockLevel(GameMode gameMode, GameDifficulty gameDifficulty, VehicleType vehicleType, int levelIndex);
    void UnlockLevelsWithVehicleType(VehicleType vehicleType);
    void UnlockAllLevels();

private:
    using ScoreCacheKey = std::pair<GameMode, GameDifficulty>;

    std::shared_ptr<ScoresData> LoadModeScoresRaw(GameMode gameMode, GameDifficulty gameDifficulty);
    std::shared_ptr<ScoresData> InitModeScoreData(GameMode gameMode, GameDifficulty gameDifficulty);
    void MatchScoresWithLevelCount(ScoresData& scores, GameMode gameMode, GameDifficulty gameDifficulty);
    void Store(const ScoresData& scores, GameMode gameMode, GameDifficulty gameDifficulty);

    std::map<ScoreCacheKey, std::shared_ptr<ScoresData>> scoresCache;
};
}
