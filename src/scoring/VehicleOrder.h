#pragma once

#include "mission/GameTypes.h"

#include <optional>

namespace Trevalo
{
/// None after the last vehicle, and for those without a place in the order.
std::optional<VehicleType> TryGetNextVehicle(VehicleType currentVehicle);
/// From the garage's vehicle on.
std::optional<VehicleType> TryGetFirstLockedVehicle();
/// 0 when the player has bought none.
int LatestUnlockedVehicleIndex();
/// Every mission that was opened together with the loaded one has a star.
bool AllLevelsWithVehicleTypeCleared();
}
