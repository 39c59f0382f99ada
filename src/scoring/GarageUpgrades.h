#pragma once

#include "mission/GameTypes.h"

#include <optional>
#include <string>

namespace Trevalo
{
/// Upgrades of a vehicle in levels, each with its own tuning file. Every vehicle type has a folder for these.
class GarageUpgrades
{
public:
    static std::string GetResourcesDirectoryPath(VehicleType type);
    /// None below level 1.
    static std::optional<std::string> GetResourcesFilePath(VehicleType type, int level);
    static int GetMaxUpgradeLevelForVehicle(VehicleType type);

    /// Applies the tuning of that upgrade level to the player's vehicle and its trailer.
    static void LoadUpgradedKeltoCarSettings(VehicleType type, int level);

    /// Changes the upgrade by one level; false when there is no further one.
    static bool UpgradeVehicle(VehicleType type);
    static bool DowngradeVehicle(VehicleType type);
};
}
