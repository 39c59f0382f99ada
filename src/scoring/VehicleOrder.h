#pragma once

#include "mission/GameTypes.h"

#include <optional>
#include <string>

namespace Trevalo
{
/// None after the last vehicle, and for those without a place in the order.
std::optional<VehicleType> TryGetNextVehicle(VehicleType currentVehicle);
/// The first one that the player doesn't own, from the vehicle chosen in the garage on.
std::optional<VehicleType> TryGetFirstLockedVehicle();
/// The first one in the whole order that the player doesn't own.
std::optional<VehicleType> NextVehicleToBuy();
/// 0 when the player has bought none.
int LatestUnlockedVehicleIndex();
/// The vehicle of a mission: each vehicle in the order has the next levelsPerVehicle missions of the mode.
VehicleType GetVehicleTypeByLevelName(const std::string& levelName, VehicleType defaultVehicleType);
/// Whether every mission that is unlocked together with the chosen one has a star.
bool AllLevelsWithVehicleTypeCleared();
}
