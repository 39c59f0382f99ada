/*
 * Keeps upgrades in two files per vehicle type: settings say what a level brings, and a state file
 * holds the levels reached. Loading by type reads the settings first and then overlays the saved
 * levels, so ApplyUpgrade works on the merged result.
 */
#include "VehicleUpgradeManager.h"

#include "engine/data/Log.h"
#include "engine/object/World.h"

using namespace engine;

namespace Trevalo
{
void UpgradeState::Describe(Fields<UpgradeState>& fields) { fields.Add<&UpgradeState::Name, &UpgradeState::Level>(); }
void UpgradesState::Describe(Fields<UpgradesState>& fields) { fields.Add<&UpgradesState::states>(); }

VehicleUpgradeManager& VehicleUpgradeManager::Instance() { return World::Current().Get<VehicleUpgradeManager>(); }

std::string VehicleUpgradeManager::CreateSettingsPath(VehicleType vehicleType)
{
    return "VehicleUpgrades/" + NameOf(vehicleType) + "_UpgradesConfig";
}

std::string VehicleUpgradeManager::CreateStateFilePath(VehicleType vehicleType) { return "VehicleUpgradeState/" + NameOf(vehicleType); }

std::shared_ptr<KeltoCarUpgrades> VehicleUpgradeManager::LoadUpgrades(const std::string& path)
{
    // Replaces CurrentUpgrades even when loading fails, so it is null after a miss. Saved levels
    // are not read here; only the overload for a vehicle type adds them.
    CurrentUpgrades = upgradeManager.LoadData<KeltoCarUpgrades>(path);
    if (!CurrentUpgrades)
        Log().Info("Settings not found at " + path);
    return CurrentUpgrades;
}

std::shared_ptr<KeltoCarUpgrades> VehicleUpgradeManager::LoadUpgrades(VehicleType vehicleType)
{
    const std::shared_ptr<KeltoCarUpgrades> upgrades = LoadUpgrades(CreateSettingsPath(vehicleType));
    if (upgrades)
        LoadUpgradesState(vehicleType, *upgrades);
    return upgrades;
}

void VehicleUpgradeManager::LoadUpgradesState(VehicleType vehicleType, KeltoCarUpgrades& upgrades) const
{
    const std::shared_ptr<UpgradesState> saved = upgradeStateManager.LoadData<UpgradesState>(CreateStateFilePath(vehicleType));
    if (!saved)
        return;
    // Matches by name: saved names without an upgrade are ignored, and an upgrade without a saved
    // entry keeps the level from its settings. Levels are set directly, so LevelChanged is not
    // raised.
    for (const UpgradeState& state : saved->states)
        for (VehicleUpgrade* upgrade : upgrades.Upgrades())
            if (upgrade->Name == state.Name)
                upgrade->Level = state.Level;
}

void VehicleUpgradeManager::SaveUpgradesState(VehicleType vehicleType, KeltoCarUpgrades& upgrades) const
{
    UpgradesState state;
    // Only name and level are stored; the size of each increase stays in the settings.
    for (const VehicleUpgrade* upgrade : upgrades.Upgrades())
        state.states.push_back({upgrade->Name, upgrade->Level});
    upgradeStateManager.SaveData(CreateStateFilePath(vehicleType), state);
}

void VehicleUpgradeManager::ApplyUpgrade(Vehicle& vehicle, VehicleType vehicleType)
{
    if (const std::shared_ptr<KeltoCarUpgrades> upgrades = LoadUpgrades(vehicleType))
        upgrades->ApplyUpgrades(vehicle);
}
}
