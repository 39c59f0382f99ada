/*
 * Finds a vehicle's tuning files by type and level, applies them, and moves the saved upgrade
 * level up or down. The garage record limits the steps, and its maximum comes from counting the
 * files here. Changing the level and applying its tuning are separate: UpgradeVehicle and
 * DowngradeVehicle only change and save the record.
 */
#include "GarageUpgrades.h"

#include "GarageConfig.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/ResourceStore.h"
#include "vehicles/SettingsLoader.h"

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
    if (level < 1)
        return std::nullopt;
    return GetResourcesDirectoryPath(type) + "/" + filename + engine::ToText(level, 2);
}

int GarageUpgrades::GetMaxUpgradeLevelForVehicle(VehicleType type)
{
    // A trailer's file belongs to the same level as its car's, so it isn't counted: three car
    // files and two trailer files give 3. The count equals the highest level only if the files are
    // numbered from 1 without gaps.
    return int(std::ranges::count_if(engine::Resources().Names(GetResourcesDirectoryPath(type)),
                                     [](const std::string& name) { return name.starts_with(filename) && !name.ends_with("_trailer"); }));
}

void GarageUpgrades::LoadUpgradedKeltoCarSettings(VehicleType type, int level)
{
    const std::optional<std::string> path = GetResourcesFilePath(type, level);
    // Level 0 means no upgrade and leaves the settings as they are.
    if (!path)
        return;
    const auto read = [](const std::string& file) { return engine::Resources().Load<std::string>(file); };
    // The trailer's file is optional and an empty text stands in for it, but without the car's
    // file nothing is applied.
    const std::shared_ptr<std::string> car = read(*path), trailer = read(*path + "_trailer");
    if (!car)
        return engine::Log().Warning("GarageUpgrade: trying to load settings at path \"" + *path + "\" - file is missing");
    SettingsLoader::LoadCar(*car, trailer ? *trailer : std::string());
}

bool GarageUpgrades::UpgradeVehicle(VehicleType type)
{
    GarageConfigDataManager& garage = GarageConfigDataManager::Instance();
    const auto record = garage.Config().GetSerializableParameters(type);
    if (record->upgradeLevel >= record->maxUpgradeLevel)
        return false;
    // The record is shared with the garage's configuration, so the save below includes this step.
    ++record->upgradeLevel;
    garage.SaveGarageConfig();
    return true;
}

bool GarageUpgrades::DowngradeVehicle(VehicleType type)
{
    GarageConfigDataManager& garage = GarageConfigDataManager::Instance();
    const auto record = garage.Config().GetSerializableParameters(type);
    if (record->upgradeLevel < 1)
        return false;
    --record->upgradeLevel;
    garage.SaveGarageConfig();
    return true;
}
}
