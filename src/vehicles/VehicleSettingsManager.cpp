/*
 * Loads a vehicle's settings from a resource whose path is built from the vehicle's name and the
 * difficulty. The result is both returned and kept as the current settings, so each load replaces
 * those of the previous vehicle.
 */
#include "VehicleSettingsManager.h"

#include "engine/data/Log.h"
#include "engine/object/World.h"

namespace Trevalo
{
VehicleSettingsManager& VehicleSettingsManager::Instance() { return engine::World::Current().Get<VehicleSettingsManager>(); }

std::string VehicleSettingsManager::CreateSettingsPath(GameDifficulty gameDifficulty, const std::string& vehicle)
{
    // A vehicle named "Tug" on a difficulty named "Normal" gives
    // "VehicleSettings/Tug_Normal_VehicleSettings".
    return pathInResources + vehicle + "_" + engine::NameOf(gameDifficulty) + "_" + dataFileName;
}

std::shared_ptr<VehicleSettingsData> VehicleSettingsManager::LoadVehicleSettings(GameDifficulty gameDifficulty, VehicleType vehicleType,
                                                                                 bool loadBackup)
{
    return LoadVehicleSettings(gameDifficulty, engine::NameOf(vehicleType), loadBackup);
}

std::shared_ptr<VehicleSettingsData> VehicleSettingsManager::LoadVehicleSettings(GameDifficulty gameDifficulty, const std::string& vehicle,
                                                                                 bool loadBackup)
{
    // Overwritten even when nothing is found: without loadBackup, a failed load leaves the current
    // settings null.
    CurrentVehicleSettings = LoadData<VehicleSettingsData>(CreateSettingsPath(gameDifficulty, vehicle));
    if (CurrentVehicleSettings || !loadBackup)
        return CurrentVehicleSettings;
    engine::Log().Info("LOADING NORMAL, SPECIFIC NOT FOUND");
    CurrentVehicleSettings = LoadData<VehicleSettingsData>(CreateSettingsPath(GameDifficulty::Normal, vehicle));
    // With loadBackup the caller thus gets settings in any case.
    if (!CurrentVehicleSettings)
        CurrentVehicleSettings = std::make_shared<VehicleSettingsData>();
    return CurrentVehicleSettings;
}
}
