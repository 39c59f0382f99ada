/*
 * Keeps a damage value for each vehicle type in the preferences. Init subscribes to the current
 * mission; the value is loaded when a new vehicle appears and saved when the game finishes or
 * restarts or the pause menu opens.
 */
#include "VehicleDamageManager.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "engine/physics/Contact.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;
using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
PrefKey KeyOf(VehicleType type) { return "VehicleDamageState_" + NameOf(type); }
VehicleType CurrentType() { return Settings::GameSettings::Instance().levelSettings.VehicleType(); }
}

VehicleDamageManager& VehicleDamageManager::Instance() { return World::Current().Get<VehicleDamageManager>(); }

float VehicleDamageManager::GetVehicleDamage(VehicleType vehicleType) { return RemotePrefsAgent::GetFloat(KeyOf(vehicleType), 0); }
void VehicleDamageManager::SaveVehicleDamage(float damage, VehicleType vehicleType)
{
    RemotePrefsAgent::SetFloat(KeyOf(vehicleType), damage);
}
void VehicleDamageManager::SaveCurrentVehicleDamage() const { SaveVehicleDamage(currentVehicleDamage, CurrentType()); }

// Cuts off the fraction after the clamp: 4 gives 10, 37.8 gives 37 and 250 gives 100.
int VehicleDamageManager::PenaltyFor(float speed) { return int(std::clamp(speed, 10.0f, 100.0f)); }

void VehicleDamageManager::Init()
{
    const Handle<GameManager> now = GameManager::Instance();
    if (!now)
        return;
    // Init may run again in the same mission; a second subscription would handle each event twice.
    if (now != game)
    {
        game = now;
        game->VehicleLoaded.AddOwned(Life(), [this] { HandleVehicleLoaded(); });
        game->GameFinished.AddOwned(Life(), [this] { SaveCurrentVehicleDamage(); });
        game->GameRestart.AddOwned(Life(), [this] { SaveCurrentVehicleDamage(); });
    }
    // This subscription has a flag of its own, since a new mission must not add another.
    if (!std::exchange(followsMenus, true))
        MenuManager::Instance().MenuOpened.AddOwned(Life(), [this](MenuWindow& menu) {
            if (menu.Object().Name() == "PauseMenu" && game)
                SaveCurrentVehicleDamage();
        });
    // The vehicle may have loaded before the subscription above, too early for its event to be
    // heard.
    if (game->Vehicle)
        HandleVehicleLoaded();
}

void VehicleDamageManager::HandleVehicleLoaded()
{
    // The same vehicle can arrive both from Init and from VehicleLoaded, but needs one
    // subscription.
    if (vehicle == game->Vehicle)
        return;
    vehicle = game->Vehicle;
    currentVehicleDamage = GetVehicleDamage(CurrentType());
    vehicle->VehicleCollision.AddOwned(Life(), [](const Contact& collision) {
        Log().Info("collision penalty " + std::to_string(PenaltyFor(Length(collision.relativeVelocity))));
    });
}
}
