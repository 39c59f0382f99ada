/*
 * Answers what the player wants by name, from three sources: remote values, the registered
 * control, then the keys. It also follows the current GameManager: a loaded vehicle sets up the
 * steering range and reverse mode, and a loaded level starts the delay before IsEnabled. Settings
 * of the vehicle are passed on to the player's vehicle, if there is one.
 */
#include "PlayerInput.h"

#include "InputControll.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "base/util/TaskletHost.h"
#include "engine/input/InputSource.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/wheeled/DrivingInput.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
PlayerInput::PlayerInput()
{
    DefineDrivingInput(Input());
    GameManager::InstanceInit.Add(this, &PlayerInput::Attach);
    // A GameManager may exist already, so it is looked for at once as well as on InstanceInit.
    Attach();
}

PlayerInput& PlayerInput::Instance() { return World::Current().Get<PlayerInput>(); }

void PlayerInput::Attach()
{
    const Handle<GameManager> current = GameManager::Instance();
    // Without this check, a second call for the same manager would subscribe the handlers twice.
    if (!current || current == game)
        return;
    game = current;
    game->VehicleLoaded.Add(this, &PlayerInput::HandleVehicleLoaded);
    game->LevelLoaded.Add(this, &PlayerInput::HandleLevelLoaded);
}

void PlayerInput::RegisterControll(InputControll& controll)
{
    // The last control to register under a name replaces the earlier one; a name that matches none
    // of the inputs changes nothing.
    for (NamedInput* input : inputs)
        if (input->name == controll.Name())
            input->controll = &controll;
}

float PlayerInput::Device(const NamedInput& input) { return input.controll ? input.controll->Value() : 0; }

float PlayerInput::Read(const NamedInput& input) const
{
    // Remote values win even when they are 0, so neither control nor keys can interfere.
    if (useRemote)
        return input.remote;
    const float value = Device(input);
    // Only exactly 0 counts as at rest: a control that reports 0.01 keeps the keys from being
    // read.
    return value != 0 ? value : Input().KeyAxis(input.axis);
}

bool PlayerInput::UsesKeys() const
{
    return std::ranges::any_of(inputs, [](const NamedInput* input) { return Input().KeyAxis(input->axis) != 0; });
}

bool PlayerInput::ManualReverse() const
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    return vehicle && vehicle->ManualReverse();
}

void PlayerInput::SetManualReverse(bool value)
{
    if (const Handle<Vehicle> vehicle = PlayersVehicle())
        vehicle->SetManualReverse(value);
}

void PlayerInput::SetSteeringSensitivity(float value)
{
    // Remembered even when there is no vehicle to receive it.
    steeringSensitivity = value;
    if (const Handle<Vehicle> vehicle = PlayersVehicle())
        vehicle->SetSteeringSensitivity(value);
}

void PlayerInput::ApplySteeringSettings(VehicleSteeringSettings& settings)
{
    // 0 stands for unset. The default is written into the caller's settings, as is the reverse
    // mode below.
    if (settings.SteerTimeDeviation == 0)
        settings.SteerTimeDeviation = 0.5f;
    if (const Handle<Vehicle> vehicle = PlayersVehicle())
    {
        const float sensitivity = vehicle->SteeringSensitivity();
        // The deviation is a share of the sensitivity: 0.8 with a deviation of 0.5 gives 0.4, and
        // so a range from 0.4 to 1.2. The ends are swapped for vehicles whose sensitivity turns
        // faster.
        const float deviation = settings.SteerTimeDeviation * sensitivity;
        minSteerSensitivity = sensitivity - deviation;
        maxSteerSensitivity = sensitivity + deviation;
        if (vehicle->SensitivityTurnsFaster())
            std::swap(minSteerSensitivity, maxSteerSensitivity);
    }
    if (const Handle<Vehicle> vehicle = PlayersVehicle(); vehicle && vehicle->Get<WheeledVehicle>()) // as chosen by the player
        settings.ManualReverse = PluginAgents::RemotePrefsAgent::GetInt(PrefNamesInt::ManualGearBox, settings.ManualReverse) != 0;
    SetManualReverse(settings.ManualReverse);
    // Raised last, so that listeners find the range and the reverse mode already set.
    InputSettingsLoaded.Raise();
}

void PlayerInput::HandleVehicleLoaded()
{
    ApplySteeringSettings(VehicleSettingsManager::Instance().CurrentVehicleSettings->SteeringSettings);
}

void PlayerInput::HandleLevelLoaded()
{
    isEnabled = false;
    // Ends the wait of an earlier load. Otherwise, with a timeout of 1.5 seconds and a second load
    // one second after the first, the input would be enabled after only half a second.
    enabling.Stop();
    enabling = TaskletHost::HostTasklet(EnableLater());
}

Routine PlayerInput::EnableLater()
{
    co_await GameSeconds(inputTimeout);
    isEnabled = true;
}
}
