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

    /// Of the vehicle that was loaded last; none before.
    std::shared_ptr<VehicleSettingsData> CurrentVehicleSettings;

    /// With a backup: those of the normal difficulty, or plain ones, where there are none.
    std::shared_ptr<VehicleSettingsData> LoadVehicleSettings(GameDifficulty gameDifficulty, VehicleType vehicleType,
                                                             bool loadBackup = true);
    /// Of something that has no type: an aircraft, by name.
    std::shared_ptr<VehicleSettingsData> LoadVehicleSettings(GameDifficulty gameDifficulty, const std::string& vehicle,
                                                             bool loadBackup = true);
    static std::string CreateSettingsPath(GameDifficulty gameDifficulty, const std::string& vehicle);
};
}
