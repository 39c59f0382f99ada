#pragma once

#include "mission/GameTypes.h"

#include <optional>
#include <string>

namespace Trevalo
{
/// None after the last vehicle, and for those without a place in the order.
std::optional<VehicleType> TryGetNextVehicle(VehicleType currentVehicle);
/// From the garage's vehicle on.
std::optional<VehicleType> TryGetFirstLockedVehicle();
/// The one to save for: the first that isn't the player's yet.
std::optional<VehicleType> NextVehicleToBuy();
/// 0 when the player has bought none.
int LatestUnlockedVehicleIndex();
/// The one that the mission is driven with: the missions of a mode are shared out in the vehicles' order.
VehicleType GetVehicleTypeByLevelName(const std::string& levelName, VehicleType defaultVehicleType);
/// Every mission that was opened together with the loaded one has a star.
bool AllLevelsWithVehicleTypeCleared();
}
