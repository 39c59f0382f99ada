#pragma once

#include "LevelScoreDataManager.h"

#include <optional>
#include <string>

namespace Trevalo
{
struct PlayableMission
{
    std::string name;
    int index = 0; ///< its place among all missions of the mode, by which its record is found
    std::shared_ptr<Scoring::LevelScoreData> record;
};
/// Those of the chosen mode that can be played.
std::vector<PlayableMission> PlayableMissions();
/// The next one of them after this place among all missions.
std::optional<PlayableMission> PlayableMissionAfter(int index);

/// With which mission of the chosen mode the player goes on: the first one that is open and not yet won, else the latest one
/// that has stars left to win, since it pays best, else the last. With a vehicle: of its missions.
std::optional<std::string> NextMission(std::optional<VehicleType> vehicle = {});
/// The same as an index among the records; −1 when there is none.
int NextMissionIndex(const Scoring::ScoreList& records);
}
