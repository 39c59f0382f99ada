#pragma once

#include "LevelScoreDataManager.h"

#include <optional>
#include <string>

namespace Trevalo
{
struct PlayableMission
{
    std::string name;
    int index = 0;                                   ///< its place among all missions of the mode, by which its record is found
    std::shared_ptr<Scoring::LevelScoreData> record; ///< at the chosen difficulty
    bool isWon = false;                              ///< at any difficulty
};
/// Those of the chosen mode that can be played.
std::vector<PlayableMission> PlayableMissions();
/// The next one of them after this place among all missions.
std::optional<PlayableMission> PlayableMissionAfter(int index);

/// With which mission of the chosen mode the player goes on: the first one that is open and not yet won, however easy it was,
/// else, of the latest vehicle that has stars left to win, the first one of those with the fewest stars: another is won there most
/// easily. Else the latest one. With a vehicle: of its missions.
std::optional<std::string> NextMission(std::optional<VehicleType> vehicle = {});
/// The same among these.
std::optional<std::string> NextMissionOf(std::vector<PlayableMission> missions);
/// The vehicle that brings new missions: none while an open one isn't won yet, or while the player can't pay it.
std::optional<VehicleType> VehicleForNewMissions();
}
