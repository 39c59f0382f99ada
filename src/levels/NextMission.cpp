/*
 * Chooses the mission to offer next from the player's records. The index found there is used in
 * the list of level names, so both must have the same order.
 */
#include "NextMission.h"

#include "LevelDataManager.h"
#include "core/game/GameSettings.h"

#include <algorithm>

namespace Trevalo
{
int NextMissionIndex(const Scoring::ScoreList& records)
{
    // Missions without a star come before those below three: stars of 3, 1, 0 give index 2, and 3,
    // 1, 2 give index 1.
    for (const int starsEnough : {1, 3})
    {
        const auto found = std::ranges::find_if(records, [&](const auto& record) {
            return record->LevelState != Scoring::LevelState::Locked && record->StarCount < starsEnough;
        });
        if (found != records.end())
            return int(found - records.begin());
    }
    // With nothing left to improve it is the last one; no records give -1, which NextMission turns
    // into no name.
    return int(records.size()) - 1;
}

std::optional<std::string> NextMission()
{
    const std::vector<std::string> names = Levels::LevelDataManager::Instance().GetLevelList(Settings::Chosen().GameMode(), false);
    const int index = NextMissionIndex(Scoring::LevelScoreDataManager::Instance().LoadModeScores());
    return index >= 0 && index < int(names.size()) ? std::optional(names[index]) : std::nullopt;
}
}
