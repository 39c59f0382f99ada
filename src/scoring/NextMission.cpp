#include "NextMission.h"

#include "VehicleOrder.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"

#include <algorithm>

namespace Trevalo
{
int NextMissionIndex(const Scoring::ScoreList& records)
{
    const auto hasLessThan = [](int stars) {
        return [stars](const auto& record) { return record->LevelState != Scoring::LevelState::Locked && record->StarCount < stars; };
    };
    if (const auto notWon = std::ranges::find_if(records, hasLessThan(1)); notWon != records.end())
        return int(notWon - records.begin());
    const auto starsLeft = std::ranges::find_if(records.rbegin(), records.rend(), hasLessThan(3));
    return int(starsLeft == records.rend() ? records.size() : records.rend() - starsLeft) - 1;
}

std::vector<PlayableMission> PlayableMissions()
{
    const Levels::LevelDataManager& levels = Levels::LevelDataManager::Instance();
    const GameMode mode = Settings::Chosen().GameMode();
    const std::vector<std::string> all = levels.GetMissions(mode), playable = levels.GetLevelList(mode, false);
    const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
    std::vector<PlayableMission> missions;
    for (std::size_t i = 0; i < std::min(all.size(), records.size()); ++i)
        if (std::ranges::count(playable, all[i]) > 0)
            missions.push_back({all[i], int(i), records[i]});
    return missions;
}

std::optional<PlayableMission> PlayableMissionAfter(int index)
{
    const std::vector<PlayableMission> missions = PlayableMissions();
    const auto next = std::ranges::upper_bound(missions, index, {}, &PlayableMission::index);
    return next == missions.end() ? std::nullopt : std::optional(*next);
}

std::optional<std::string> NextMission(std::optional<VehicleType> vehicle)
{
    std::vector<PlayableMission> missions = PlayableMissions();
    if (vehicle)
        std::erase_if(missions, [&](const PlayableMission& each) { return GetVehicleTypeByLevelName(each.name, *vehicle) != *vehicle; });
    Scoring::ScoreList records;
    std::ranges::transform(missions, std::back_inserter(records), &PlayableMission::record);
    const int index = NextMissionIndex(records);
    return index >= 0 ? std::optional(missions[index].name) : std::nullopt;
}
}
