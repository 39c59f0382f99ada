#include "VehicleSettingsManager.h"

#include "engine/data/Log.h"
#include "engine/object/World.h"

namespace Trevalo
{
VehicleSettingsManager& VehicleSettingsManager::Instance() { return engine::World::Current().Get<VehicleSettingsManager>(); }

std::string VehicleSettingsManager::CreateSettingsPath(GameDifficulty gameDifficulty, VehicleType vehicleType)
{
    return pathInResources + engine::NameOf(vehicleType) + "_" + engine::NameOf(gameDifficulty) + "_" + dataFileName;
}

std::shared_ptr<VehicleSettingsData> VehicleSettingsManager::LoadVehicleSettings(GameDifficulty gameDifficulty, VehicleType vehicleType,
                                                                                 bool loadBackup)
{
    CurrentVehicleSettings = LoadData<VehicleSettingsData>(CreateSettingsPath(gameDifficulty, vehicleType));
    if (CurrentVehicleSettings || !loadBackup)
        return CurrentVehicleSettings;
    engine::Log().Info("LOADING NORMAL, SPECIFIC NOT FOUND");
    CurrentVehicleSettings = LoadData<VehicleSettingsData>(CreateSettingsPath(GameDifficulty::Normal, vehicleType));
    if (!CurrentVehicleSettings)
        CurrentVehicleSettings = std::make_shared<VehicleSettingsData>();
    return CurrentVehicleSettings;
}
}
