/*
 * Loads, caches, merges and saves the player's scores, with one file and one cache entry for each
 * pair of mode and difficulty. LoadModeScoresRaw is the way in: it fills the cache and repairs
 * what it loaded, and the unlocking methods build on it. Loaded lists share their records with the
 * cache, and SaveModeScores writes back only what was loaded before. ScoreRules decides which of a
 * level's records counts, which is the first one, whatever the vehicle.
 */
#include "LevelScoreDataManager.h"

#include "IAPStoreData.h"
#include "Score.h"
#include "StoreManager.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"

using namespace engine;
using Trevalo::GameConfiguration::GameConfigDataManager;

namespace Trevalo::Scoring
{
namespace
{
std::string CreateScoreFilePath(GameMode gameMode, GameDifficulty gameDifficulty)
{
    return LevelScoreDataManager::scorePath + NameOf(gameMode) + "_" + NameOf(gameDifficulty);
}

int LevelCount(GameMode gameMode) { return int(Levels::LevelDataManager::Instance().GetMissions(gameMode).size()); }

/// How many levels are unlocked for a new player.
int CountOfUnlockedLevels(GameMode gameMode)
{
    const auto mode = GameConfigDataManager::Instance().Config().FindMode(gameMode);
    const Any* interval = mode ? mode->FindViewParameter(GameConfiguration::SimpleConfigurationParameters::LevelUnlockInterval) : nullptr;
    const int* count = interval ? interval->As<int>() : nullptr;
    // A missing mode or parameter, a value of another type, and a number below 1 all give 1, so a
    // new player has a level to start with.
    return count ? std::max(*count, 1) : 1;
}

std::shared_ptr<LevelScoreData> Unlocked()
{
    auto record = std::make_shared<LevelScoreData>();
    record->LevelState = LevelState::Unlocked;
    return record;
}

void Unlock(LevelScoreData& record)
{
    // Only a locked level changes, so a gold one keeps its state.
    if (record.LevelState == LevelState::Locked)
        record.LevelState = LevelState::Unlocked;
}

std::shared_ptr<LevelScoreData>& RecordOf(LevelScores& level, VehicleType vehicleType)
{
    // Returns a reference into the level's own map, so a record created here belongs to the scores
    // and is saved with them.
    std::shared_ptr<LevelScoreData>& record = level[vehicleType];
    if (!record)
        record = std::make_shared<LevelScoreData>();
    return record;
}

/// Unlocks the levels that come with a vehicle.
void UnlockLevelsOf(VehicleType vehicleType, ScoresData& scores, GameMode gameMode)
{
    const auto mode = GameConfigDataManager::Instance().Config().FindMode(gameMode);
    if (!mode || !mode->LevelsConfig || mode->LevelsConfig->empty())
        return;
    // The third vehicle has index 2 and so gets the levels with indexes 10 to 14. A vehicle that
    // isn't in the order is treated like the first.
    const std::size_t first = IAPStoreData::Instance().IndexOf(vehicleType).value_or(0) * IAPStoreData::levelsPerVehicle;
    // The second limit stops the loop early when the mode has fewer levels than the vehicle's
    // range needs.
    for (std::size_t i = first; i < first + IAPStoreData::levelsPerVehicle && i < scores.ModeScores->size(); ++i)
    {
        LevelScores& level = *(*scores.ModeScores)[i];
        // Takes the level's first record if there is one, as ExtractScores reads that one. A
        // record added under another vehicle might not be seen.
        Unlock(*RecordOf(level, level.empty() ? vehicleType : level.begin()->first));
    }
}

template <class Use>
void ForEachModeAndDifficulty(Use use)
{
    for (const GameMode gameMode : ValuesOf<GameMode>())
        if (gameMode != GameMode::None)
            for (const GameDifficulty gameDifficulty : ValuesOf<GameDifficulty>())
                use(gameMode, gameDifficulty);
}
}

void Describe(Names<LevelState>& names) { names.Add<LevelState::Locked, LevelState::Unlocked, LevelState::Gold>(); }

void LevelScoreData::Describe(Fields<LevelScoreData>& fields)
{
    fields.Add<&LevelScoreData::LevelState, &LevelScoreData::ScoreBest, &LevelScoreData::StarCount, &LevelScoreData::TimeBest>();
}

void ScoresData::Describe(Fields<ScoresData>& fields) { fields.Add<&ScoresData::ModeScores>(); }

void LevelScoreData::Merge(IScore& score, bool isFinished)
{
    // Nothing here lowers the state, so a later, weaker run leaves the level gold.
    if (score.AllStars())
        LevelState = LevelState::Gold;
    // Must be tested before the best score is updated below. A best score of 0 stands for no score
    // yet.
    if (ScoreBest == 0)
        score.isFirst = true;
    // Equalling the best score doesn't count as a new one.
    if (score.finalScore > ScoreBest)
    {
        ScoreBest = score.finalScore;
        score.isHighscore = true;
    }
    // A best time of 0 means none so far. An unfinished run is left out, or giving up early would
    // set a record.
    if (isFinished && (TimeBest == 0 || score.ScoredTime() < TimeBest))
        TimeBest = score.ScoredTime();
    StarCount = std::max(StarCount, score.StarCount());
}

ScoreList ScoreRules::ExtractScores(VehicleType, const ScoresData* loadedScores)
{
    ScoreList scores;
    if (loadedScores && loadedScores->ModeScores)
        for (const std::shared_ptr<LevelScores>& level : *loadedScores->ModeScores)
        {
            // The list keeps one entry for each level, so its indexes match theirs. A level
            // without a record gets a blank one that isn't part of the loaded scores; it gets
            // there only through ApplyScores.
            const bool hasRecord = level && !level->empty() && level->begin()->second;
            scores.push_back(hasRecord ? level->begin()->second : std::make_shared<LevelScoreData>());
        }
    return scores;
}

void ScoreRules::ApplyScores(VehicleType vehicleType, ScoresData& savedScores, const ScoreList& scores)
{
    std::vector<std::shared_ptr<LevelScores>>& levels = *savedScores.ModeScores;
    // Writes to the same key that ExtractScores reads, and uses the given vehicle only for a level
    // without records. Entries beyond the shorter of the two lists are ignored.
    for (std::size_t i = 0; i < scores.size() && i < levels.size(); ++i)
        (*levels[i])[levels[i]->empty() ? vehicleType : levels[i]->begin()->first] = scores[i];
}

std::vector<VehicleType> ScoreRules::GetVehiclesForLevelUnlock(VehicleType)
{
    // The argument plays no part: a level is unlocked for all vehicle types except None.
    std::vector<VehicleType> vehicles = ValuesOf<VehicleType>();
    std::erase(vehicles, VehicleType::None);
    return vehicles;
}

LevelScoreDataManager& LevelScoreDataManager::Instance() { return World::Current().Get<LevelScoreDataManager>(); }

ScoreList LevelScoreDataManager::LoadModeScores(GameMode gameMode, GameDifficulty gameDifficulty, VehicleType vehicleType)
{
    return ScoreRules::ExtractScores(vehicleType, LoadModeScoresRaw(gameMode, gameDifficulty).get());
}

ScoreList LevelScoreDataManager::LoadModeScores()
{
    const Settings::LevelSettings& chosen = Settings::Chosen();
    return LoadModeScores(chosen.GameMode(), chosen.GameDifficulty(), chosen.VehicleType());
}

void LevelScoreDataManager::SaveModeScores(const ScoreList& scores, GameMode gameMode, GameDifficulty gameDifficulty,
                                           VehicleType vehicleType)
{
    // Scores can be saved only after they were loaded, since the list holds just one record for
    // each level and the cache has the rest. Otherwise the call writes a log entry and saves
    // nothing.
    const auto cached = scoresCache.find({gameMode, gameDifficulty});
    if (cached == scoresCache.end())
        return Log().Info("<<<<>>>> NOT FOUND IN CACHE");
    ScoreRules::ApplyScores(vehicleType, *cached->second, scores);
    Store(*cached->second, gameMode, gameDifficulty);
}

void LevelScoreDataManager::ClearScoresCache()
{
    // Emptied before the event, so that listeners who load again get the stored scores and not the
    // cached ones.
    scoresCache.clear();
    ScoreReloadHandler.Raise();
}

void LevelScoreDataManager::Store(const ScoresData& scores, GameMode gameMode, GameDifficulty gameDifficulty)
{
    SaveData(CreateScoreFilePath(gameMode, gameDifficulty), scores);
}

std::shared_ptr<ScoresData> LevelScoreDataManager::LoadModeScoresRaw(GameMode gameMode, GameDifficulty gameDifficulty)
{
    // A reference to the cache entry itself, so assigning to it below fills the cache.
    std::shared_ptr<ScoresData>& scores = scoresCache[{gameMode, gameDifficulty}];
    if (scores)
        return scores;
    scores = LoadData<ScoresData>(CreateScoreFilePath(gameMode, gameDifficulty));
    // Missing or empty scores are replaced by those of a new player, which are stored at once.
    if (!scores || !scores->ModeScores || scores->ModeScores->empty())
        scores = InitModeScoreData(gameMode, gameDifficulty);
    // Later code follows these pointers without a check, so the gaps are filled before anything
    // else reads the levels.
    for (std::shared_ptr<LevelScores>& level : *scores->ModeScores)
        if (!level)
            level = std::make_shared<LevelScores>();
    // Comes before the unlocking below, so that owned vehicles also get their levels among those
    // just added.
    MatchScoresWithLevelCount(*scores, gameMode, gameDifficulty);
    // If the file was lost, the new records lack the levels of vehicles that the player owns and can't buy again.
    for (const auto& [vehicle, item] : IAPStoreData::Instance().vehiclesToIAPsMap)
        if (StoreManager::Instance().IsItemOwned(item))
            UnlockLevelsOf(vehicle, *scores, gameMode);
    // Levels unlocked for owned vehicles are so far only in the cache. The next Store writes them,
    // and a fresh load repeats the step.
    return scores;
}

std::shared_ptr<ScoresData> LevelScoreDataManager::InitModeScoreData(GameMode gameMode, GameDifficulty gameDifficulty)
{
    auto scores = std::make_shared<ScoresData>();
    scores->ModeScores = std::make_shared<std::vector<std::shared_ptr<LevelScores>>>();
    const int unlocked = CountOfUnlockedLevels(gameMode);
    for (int i = 0; i < LevelCount(gameMode); ++i)
    {
        const std::shared_ptr<LevelScores>& level = scores->ModeScores->emplace_back(std::make_shared<LevelScores>());
        // With a count of 3, the levels 0 to 2 get an unlocked record for each vehicle. The others
        // stay without records.
        if (i < unlocked)
            for (const VehicleType vehicleType : ScoreRules::GetVehiclesForLevelUnlock(VehicleType::None))
                (*level)[vehicleType] = Unlocked();
    }
    Store(*scores, gameMode, gameDifficulty);
    return scores;
}

void LevelScoreDataManager::MatchScoresWithLevelCount(ScoresData& scores, GameMode gameMode, GameDifficulty gameDifficulty)
{
    std::vector<std::shared_ptr<LevelScores>>& levels = *scores.ModeScores;
    // At least 1, as the caller has replaced empty scores; the lookup of the last old level below
    // relies on this.
    const std::size_t stored = levels.size();
    const std::size_t count = LevelCount(gameMode);
    // Surplus stored levels are kept, not cut off.
    if (stored >= count)
        return;
    // With 20 stored levels and 25 in the mode, those with indexes 20 to 24 are added, and the
    // records of level 19 decide whether level 20 opens.
    while (levels.size() < count)
        levels.push_back(std::make_shared<LevelScores>());
    // If the player has finished the last old level, the first new one is unlocked.
    for (const auto& [vehicleType, record] : *levels[stored - 1])
        if (record && record->StarCount >= 1)
            (*levels[stored])[vehicleType] = Unlocked();
    Store(scores, gameMode, gameDifficulty);
}

void LevelScoreDataManager::UnlockLevel(GameMode gameMode, GameDifficulty gameDifficulty, VehicleType vehicleType, int levelIndex)
{
    const std::shared_ptr<ScoresData> scores = LoadModeScoresRaw(gameMode, gameDifficulty);
    // An index out of range is ignored, without an event.
    if (levelIndex < 0 || levelIndex >= int(scores->ModeScores->size()))
        return;
    for (const VehicleType each : ScoreRules::GetVehiclesForLevelUnlock(vehicleType))
        RecordOf(*(*scores->ModeScores)[levelIndex], each)->LevelState = LevelState::Unlocked;
    Store(*scores, gameMode, gameDifficulty);
    // Raised after storing, so listeners find the level unlocked both in the cache and in what was
    // saved.
    LevelUnlocked.Raise(gameMode, gameDifficulty, vehicleType, levelIndex);
}

void LevelScoreDataManager::UnlockLevelsWithVehicleType(VehicleType vehicleType)
{
    ForEachModeAndDifficulty([&](GameMode gameMode, GameDifficulty gameDifficulty) {
        // Loading fills the cache where needed, so this also reaches modes that the player hasn't
        // opened yet.
        const std::shared_ptr<ScoresData> scores = LoadModeScoresRaw(gameMode, gameDifficulty);
        UnlockLevelsOf(vehicleType, *scores, gameMode);
        Store(*scores, gameMode, gameDifficulty);
    });
    // Raised once, after all modes and difficulties are done, so listeners don't refresh for each
    // of them.
    AllLevelsUnlocked.Raise();
}

void LevelScoreDataManager::UnlockAllLevels()
{
    Log().Error(std::string(35, '!') + " LevelScoreDataManager UnlockAllLevels");
    ForEachModeAndDifficulty([&](GameMode gameMode, GameDifficulty gameDifficulty) {
        const std::shared_ptr<ScoresData> scores = LoadModeScoresRaw(gameMode, gameDifficulty);
        // Goes through the records of all vehicles, while UnlockLevelsOf changes one record for
        // each level. Gold levels stay gold here, too.
        for (const std::shared_ptr<LevelScores>& level : *scores->ModeScores)
            for (const VehicleType vehicleType : ScoreRules::GetVehiclesForLevelUnlock(VehicleType::None))
                Unlock(*RecordOf(*level, vehicleType));
        Store(*scores, gameMode, gameDifficulty);
    });
    AllLevelsUnlocked.Raise();
}
}
