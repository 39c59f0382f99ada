#pragma once

#include "mission/GameTypes.h"

#include <optional>
#include <string>

namespace Trevalo
{
/// Better tuning for a vehicle, level by level. The texts lie in a folder for each type.
class GarageUpgrades
{
public:
    static std::string GetResourcesDirectoryPath(VehicleType type);
    /// None below level 1.
    static std::optional<std::string> GetResourcesFilePath(VehicleType type, int level);
    static int GetMaxUpgradeLevelForVehicle(VehicleType type);

    /// Tunes the player's vehicle, and its trailer, as that level has it.
    static void LoadUpgradedKeltoCarSettings(VehicleType type, int level);

    /// By one level; false when there is none.
    static bool UpgradeVehicle(VehicleType type);
    static bool DowngradeVehicle(VehicleType type);
};
}
