/*
 * Merges the score of a run into the record of its level, works out whether the next level is
 * open, and stores the result. SaveLevelScore drives the steps: the merge comes first, then the
 * unlock check on the records in memory, then saving, and for a finished run the leaderboard sum.
 * A level that isn't listed gets only the merge and the check. GetNextLevelName finds the level to
 * go on to.
 */
#include "MissionRun.h"

#include "engine/data/Log.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/NextMission.h"
#include "services/LeaderboardManager.h"

#include <algorithm>

using Trevalo::GameConfiguration::GameConfigDataManager;
using Trevalo::Scoring::LevelScoreDataManager;

namespace Trevalo
{
void MissionRun::SaveLevelScore()
{
    const std::shared_ptr<Scoring::LevelScoreData> record = CurrentScoreData();
    if (!record)
        return engine::Log().Error("The mode has no record for its level " + std::to_string(LevelIndex));
    const bool isFinished = GameResult == GameResult::Finished;
    record->Merge(*Score, isFinished);
    UnlockNextLevelCheck();
    if (!isListed)
        return;
    // The settings of this run: the player may have chosen another difficulty since.
    const Settings::LevelSettings& played = Settings::GameSettings::Instance().loadedLevelSettings;
    // Precedes RegisterModeScore, which gets its records back through LoadModeScores and should
    // find this run's best score among them.
    LevelScoreDataManager::Instance().SaveModeScores(modeScores, played.GameMode(), played.GameDifficulty(), played.VehicleType());
    if (isFinished)
        RegisterModeScore();
}

void MissionRun::UnlockNextLevelCheck()
{
    // Tries three cases in turn: an unlisted level asks NextMission, a level with a successor
    // looks at that one's record, and the last level of a mode needs only a further mode. If none
    // applies, NextUnlocked keeps its value.
    if (!isListed)
        NextUnlocked = NextMission().has_value();
    else if (const std::optional<PlayableMission> next = PlayableMissionAfter(LevelIndex))
        NextUnlocked = modeScores[next->index]->LevelState != Scoring::LevelState::Locked;
    else if (GetNextMode(Settings::GameSettings::Instance().levelSettings.GameMode()))
        NextUnlocked = true;
}

void MissionRun::RegisterModeScore()
{
    const Settings::LevelSettings& played = Settings::GameSettings::Instance().loadedLevelSettings;
    int sum = 0;
    // Adds up the best scores of all modes but None, at the difficulty and vehicle type of this
    // run. Bests of 100 and 250 in two modes register as 350.
    for (const GameMode mode : engine::ValuesOf<GameMode>())
        if (mode != GameMode::None)
            for (const auto& record : LevelScoreDataManager::Instance().LoadModeScores(mode, played.GameDifficulty(), played.VehicleType()))
                sum += record->ScoreBest;
    LeaderboardManager::RegisterScore(played.GameMode(), played.GameDifficulty(), played.VehicleType(), played.LevelName(), sum);
}

std::optional<std::string> MissionRun::GetNextLevelName(GameMode& gameMode, int levelIndex) const
{
    if (!isListed)
        return NextMission(); // the one that the menu offers
    const Levels::LevelDataManager& levels = Levels::LevelDataManager::Instance();
    const GameMode chosen = Settings::GameSettings::Instance().levelSettings.GameMode();
    if (const std::optional<PlayableMission> after = PlayableMissionAfter(levelIndex))
        return after->name;
    const std::optional<GameMode> next = GetNextMode(chosen);
    const std::vector<std::string> others = next ? levels.GetLevelList(*next, false) : std::vector<std::string>();
    if (others.empty())
        return std::nullopt;
    // Written only when the search moves on to another mode; on every other path the caller's
    // value stays as it was.
    gameMode = *next;
    return others.front();
}
}
