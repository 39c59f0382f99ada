#pragma once

#include "VehicleSettings.h"
#include "base/records/DataManagers.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
/// Knows how each vehicle is steered and seen, by difficulty.
class VehicleSettingsManager : public DataManagement::XMLResourcesDataManager
{
public:
    static constexpr const char* pathInResources = "VehicleSettings/";
    static constexpr const char* dataFileName = "VehicleSettings";
    static VehicleSettingsManager& Instance();

    /// Settings of the vehicle loaded last; null before the first.
    std::shared_ptr<VehicleSettingsData> CurrentVehicleSettings;

    /// With `loadBackup`, missing settings are replaced by those of the normal difficulty or, failing that, by defaults.
    std::shared_ptr<VehicleSettingsData> LoadVehicleSettings(GameDifficulty gameDifficulty, VehicleType vehicleType,
                                                             bool loadBackup = true);
    /// For vehicles without a VehicleType, such as aircraft, by name.
    std::shared_ptr<VehicleSettingsData> LoadVehicleSettings(GameDifficulty gameDifficulty, const std::string& vehicle,
                                                             bool loadBackup = true);
    static std::string CreateSettingsPath(GameDifficulty gameDifficulty, const std::string& vehicle);
};
}
