/*
 * Keeps one arrangement of on-screen controls active, picked by setup, type and hand. Loaded input
 * settings choose the setup; devices that come and go and the public setters change the type or
 * the hand. These changes go through Show, which swaps the objects and raises ArrangementShown.
 * Until the first settings have loaded there is no current setup, and Show does nothing.
 */
#include "SteeringOptionsManager.h"

#include "GearStick.h"
#include "SteeringButtonsControll.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "ui/layout/HudLayers.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/driver/InputManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SteeringOptionsManager> registered;
}

void Describe(Names<SteeringHand>& names) { names.Add<SteeringHand::Right, SteeringHand::Left>(); }

void SteeringOptionsManager::SteeringType::Describe(Fields<SteeringType>& fields)
{
    fields.Add<&SteeringType::left, &SteeringType::right>();
}

void SteeringOptionsManager::SteeringType::Disable() const
{
    right->SetActive(false);
    left->SetActive(false);
}

void SteeringOptionsManager::SteeringSetup::Describe(Fields<SteeringSetup>& fields)
{
    fields.Add<&SteeringSetup::setupName, &SteeringSetup::defaultHand, &SteeringSetup::defaultType, &SteeringSetup::steeringTypes>();
}

void SteeringOptionsManager::Describe(Fields<SteeringOptionsManager>& fields) { fields.Add<&SteeringOptionsManager::steeringSetups>(); }

Handle<SteeringOptionsManager> SteeringOptionsManager::Instance() { return World::Current().Find<SteeringOptionsManager>(); }

void SteeringOptionsManager::OnCreate()
{
    On(PlayerInput::Instance().InputSettingsLoaded, &SteeringOptionsManager::HandleInputSettingsLoaded);
    On(InputManager::ActiveDeviceChanged, [this] { InputManager::ActiveDevice() ? HandleDeviceConnected() : HandleDeviceDisconnected(); });
    InputManager::Instance(); // starts watching the devices
}

Handle<SceneObject> SteeringOptionsManager::CurrentSteeringSetupObject() const
{
    return currentSetup ? currentSetup->steeringTypes[currentType].Of(currentHand) : Handle<SceneObject>();
}

bool SteeringOptionsManager::ShowsKeys() const
{
    // Compares the objects and not the indices, so another type that uses the same object counts
    // as well.
    return currentSetup && int(currentSetup->steeringTypes.size()) > deviceType &&
           CurrentSteeringSetupObject() == currentSetup->steeringTypes[deviceType].Of(currentHand);
}

const SteeringOptionsManager::SteeringSetup& SteeringOptionsManager::FindSetup(SteeringSetupName name) const
{
    // A name that no setup has falls back to the first setup, so the list must not be empty.
    const auto found = std::ranges::find(steeringSetups, name, &SteeringSetup::setupName);
    return found == steeringSetups.end() ? steeringSetups.front() : *found;
}

void SteeringOptionsManager::HandleInputSettingsLoaded()
{
    const VehicleSteeringSettings& settings = VehicleSettingsManager::Instance().CurrentVehicleSettings->SteeringSettings;
    ChangeGearBoxVisibility(!PlayerInput::Instance().ManualReverse());
    // Setups are compared by address. currentSetup points into steeringSetups, so that vector must
    // not grow or be reordered once a vehicle has loaded.
    if (const SteeringSetup& setup = FindSetup(settings.SteeringSetup); &setup != currentSetup)
    {
        // Show hides only objects of the current setup, so those of the previous one must be
        // switched off before currentSetup changes.
        DisableAllSetups();
        currentSetup = &setup;
        Show(currentHand, currentType);
        SteeringSetupSet.Raise();
    }
    SteeringSetupLoaded.Raise();
    // A device that became active before there was a setup was ignored, so its layout is applied
    // now.
    if (InputManager::ActiveDevice())
        HandleDeviceConnected();
}

void SteeringOptionsManager::HandleDeviceConnected()
{
    if (!currentSetup)
        return;
    // With deviceType 3, a setup needs at least four types; with fewer, the layout stays as it is.
    if (InputManager::ActiveDevice() && int(currentSetup->steeringTypes.size()) > deviceType)
        SetSteeringType(deviceType);
    else
        Log().Warning("Steering layout for MFi controller not defined");
}

void SteeringOptionsManager::HandleDeviceDisconnected()
{
    // Returns to the player's stored type; Show replaces an index that this setup lacks.
    if (currentSetup)
        SetSteeringType(PluginAgents::RemotePrefsAgent::GetInt(SteeringButtonsControll::Instance()->SteeringTypePrefKey()));
}

void SteeringOptionsManager::DisableAllSetups() const
{
    for (const SteeringSetup& setup : steeringSetups)
        for (const SteeringType& type : setup.steeringTypes)
            type.Disable();
}

void SteeringOptionsManager::ChangeGearBoxVisibility(bool visible)
{
    // Includes the sticks of hidden arrangements, so that they are right when their arrangement
    // appears.
    for (const Handle<GearStick>& stick : FindAllBelow<GearStick>(Including::Inactive))
        ShowInHud(stick->Object(), visible);
}

void SteeringOptionsManager::Show(SteeringHand hand, int type)
{
    if (!currentSetup)
        return;
    const std::vector<SteeringType>& types = currentSetup->steeringTypes;
    // In a setup of three types, type 4 becomes defaultType, which must itself be a valid index.
    if (type < 0 || type >= int(types.size()))
        type = currentSetup->defaultType;
    // After a change of setup, currentType may lie beyond the new list; everything is off by then,
    // so nothing needs hiding. Hiding must come before showing: if two types share an object, the
    // reverse order would leave it off.
    if (currentType < int(types.size()) && (hand != currentHand || type != currentType))
        types[currentType].SetSteeringTypeState(currentHand, false);
    currentHand = hand;
    currentType = type;
    types[type].SetSteeringTypeState(hand, true);
    ArrangementShown.Raise();
}
}
