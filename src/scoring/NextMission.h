#pragma once

#include "LevelScoreDataManager.h"

#include <optional>
#include <string>

namespace Trevalo
{
struct PlayableMission
{
    std::string name;
    int index = 0;                                   ///< among all missions of the mode; also the index of its record
    std::shared_ptr<Scoring::LevelScoreData> record; ///< at the chosen difficulty
    bool isWon = false;                              ///< at any difficulty
};
/// The missions of the chosen mode that have a file, locked ones included.
std::vector<PlayableMission> PlayableMissions();
/// The first playable mission after this index.
std::optional<PlayableMission> PlayableMissionAfter(int index);

/// The mission that the player should play next, in the chosen mode: the first unlocked one that hasn't been won at any difficulty. If
/// there is none, it is the one with the fewest stars, where another is easiest to win, of the last vehicle with stars left to win; else
/// the last mission. With a vehicle, only its missions count.
std::optional<std::string> NextMission(std::optional<VehicleType> vehicle = {});
/// The same, for these missions only.
std::optional<std::string> NextMissionOf(std::vector<PlayableMission> missions);
/// The next vehicle to buy for new missions. None while an unlocked mission hasn't been won, or the player can't afford the vehicle.
std::optional<VehicleType> VehicleForNewMissions();
}
