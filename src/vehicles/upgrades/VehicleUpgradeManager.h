#pragma once

#include "VehicleUpgrades.h"
#include "base/records/DataManagers.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
struct UpgradeState
{
    std::string Name;
    float Level = 0;
    static void Describe(engine::Fields<UpgradeState>& fields);
};

/// The levels of a vehicle's upgrades, as they are saved.
struct UpgradesState
{
    std::vector<UpgradeState> states;
    static void Describe(engine::Fields<UpgradesState>& fields);
};

/// Loads the upgrades of a type of vehicle with the levels that the player has reached, and saves these.
class VehicleUpgradeManager
{
public:
    static VehicleUpgradeManager& Instance();
    static std::string CreateSettingsPath(VehicleType vehicleType);
    static std::string CreateStateFilePath(VehicleType vehicleType);

    std::shared_ptr<KeltoCarUpgrades> CurrentUpgrades; ///< loaded last

    /// Null, with a line in the log, if there is no such file.
    std::shared_ptr<KeltoCarUpgrades> LoadUpgrades(const std::string& path);
    std::shared_ptr<KeltoCarUpgrades> LoadUpgrades(VehicleType vehicleType);
    void LoadUpgradesState(VehicleType vehicleType, KeltoCarUpgrades& upgrades) const;
    void SaveUpgradesState(VehicleType vehicleType, KeltoCarUpgrades& upgrades) const;
    void ApplyUpgrade(Vehicle& vehicle, VehicleType vehicleType);

private:
    DataManagement::XMLResourcesDataManager upgradeManager;
    DataManagement::DocsDataManager upgradeStateManager;
};
}
