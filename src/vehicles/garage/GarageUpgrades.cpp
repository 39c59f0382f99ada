/*
 * Finds the upgrade files of a vehicle type and moves its recorded level up or down one step at a
 * time. A step that would leave the range from 0 to the record's maximum returns false and saves
 * nothing.
 */
#include "GarageUpgrades.h"

#include "GarageConfig.h"
#include "engine/data/Number.h"
#include "engine/data/ResourceStore.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const std::string resourcesBasePath = "KeltoCarSettingsUpgrades/";
const std::string filename = "upgradeLevel";
}

std::string GarageUpgrades::GetResourcesDirectoryPath(VehicleType type) { return resourcesBasePath + engine::NameOf(type); }

std::optional<std::string> GarageUpgrades::GetResourcesFilePath(VehicleType type, int level)
{
    // Level 0 is the vehicle without upgrades and has no file.
    if (level < 1)
        return std::nullopt;
    return GetResourcesDirectoryPath(type) + "/" + filename + engine::ToText(level, 2);
}

int GarageUpgrades::GetMaxUpgradeLevelForVehicle(VehicleType type)
{
    // The maximum is a count of files, not the highest number in their names, so levels must be
    // numbered from 1 without gaps: files for 1, 2 and 4 would give 3. Trailer files are left out,
    // as they would raise the count.
    return int(std::ranges::count_if(engine::Resources().Names(GetResourcesDirectoryPath(type)),
                                     [](const std::string& name) { return name.starts_with(filename) && !name.ends_with("_trailer"); }));
}

bool GarageUpgrades::UpgradeVehicle(VehicleType type)
{
    GarageConfigDataManager& garage = GarageConfigDataManager::Instance();
    const auto record = garage.Config().GetSerializableParameters(type);
    if (record->upgradeLevel >= record->maxUpgradeLevel)
        return false;
    ++record->upgradeLevel;
    garage.SaveGarageConfig();
    return true;
}

bool GarageUpgrades::DowngradeVehicle(VehicleType type)
{
    GarageConfigDataManager& garage = GarageConfigDataManager::Instance();
    const auto record = garage.Config().GetSerializableParameters(type);
    // Level 1 can still go down to 0, but 0 is the end.
    if (record->upgradeLevel < 1)
        return false;
    --record->upgradeLevel;
    garage.SaveGarageConfig();
    return true;
}
}
