#pragma once

#include "engine/object/Event.h"
#include "engine/object/Handle.h"
#include "engine/object/Living.h"
#include "engine/object/Routine.h"

#include <array>
#include <string_view>

namespace Trevalo
{
class GameManager;
class InputControll;
struct VehicleSteeringSettings;

/// The player's input, by name. Everything that drives asks here and never sees the controls. For each name, the control that was enabled
/// last answers; if there is none, or it is at rest, the keys do.
class PlayerInput : public engine::Living
{
public:
    enum class InputActions
    {
        GearUp = 0,
        GearDown = 1,
        Handbrake = 2,
        Engine = 3,
    };

    engine::Event<InputActions> ActionInputRegistered; ///< from the gear stick
    engine::Event<> InputSettingsLoaded;               ///< the steering of the loaded vehicle has been set up

    // Range of the slider for the current vehicle's steering sensitivity; the first value is its upper end.
    float minSteerSensitivity = 0.35f;
    float maxSteerSensitivity = 1.25f;
    float inputTimeout = 1.5f; ///< seconds after a level has loaded until IsEnabled

    PlayerInput();
    static PlayerInput& Instance();

    float Steer() const { return Read(steer); } ///< −1 left to 1 right
    float Throttle() const { return Read(throttle); }
    float Brakes() const { return Read(brakes); }
    float HandBrake() const { return Read(handBrake); }
    float CyclicUpDown() const { return Read(cyclicUpDown); }
    float CyclicLeftRight() const { return Read(cyclicLeftRight); }
    float TailRotor() const { return Read(tailRotor); }
    bool Engine() const { return false; } ///< no control starts the engine
    /// Whether the player is driving with keys right now.
    bool UsesKeys() const;

    /// While it is on, the values set below replace the player's input. They are kept when it is switched off.
    bool UseRemote() const { return useRemote; }
    void SetUseRemote(bool value) { useRemote = value; }
    void SetSteer(float value) { steer.remote = value; }
    void SetThrottle(float value) { throttle.remote = value; }
    void SetBrakes(float value) { brakes.remote = value; }

    // The control that answers for a name, or null.
    engine::Handle<InputControll> SteerControll() const { return steer.controll; }
    engine::Handle<InputControll> ThrottleControll() const { return throttle.controll; }
    engine::Handle<InputControll> BrakesControll() const { return brakes.controll; }
    engine::Handle<InputControll> HandBrakeControll() const { return handBrake.controll; }
    engine::Handle<InputControll> CyclicUpDownControll() const { return cyclicUpDown.controll; }
    engine::Handle<InputControll> CyclicLeftRightControll() const { return cyclicLeftRight.controll; }
    engine::Handle<InputControll> TailRotorControll() const { return tailRotor.controll; }

    // The value of that control, even while UseRemote is on; 0 without one.
    float GetDeviceSteerInput() const { return Device(steer); }
    float GetDeviceThrottleInput() const { return Device(throttle); }
    float GetDeviceBrakesInput() const { return Device(brakes); }
    float GetDeviceHandBrakeInput() const { return Device(handBrake); }
    float GetDeviceCyclicUpDownInput() const { return Device(cyclicUpDown); }
    float GetDeviceCyclicLeftRightInput() const { return Device(cyclicLeftRight); }
    float GetDeviceTailRotorInput() const { return Device(tailRotor); }

    /// Called by the controls themselves. A control takes over its name for good: disabling it doesn't give the name back.
    void RegisterControll(InputControll& controll);

    void GearUp() { ActionInputRegistered.Raise(InputActions::GearUp); }
    void GearDown() { ActionInputRegistered.Raise(InputActions::GearDown); }

    /// True shortly after the level has loaded. The input is available before that, too.
    bool IsEnabled() const { return isEnabled; }

    /// Whether left and right are swapped, as in a mirrored view.
    bool ReverseSteering() const { return reverseSteering; }
    void SetReverseSteering(bool value) { reverseSteering = value; }
    /// The side to which the vehicle must turn or lean, so that it follows the steering in the picture.
    float InWorld(float aside) const { return reverseSteering ? -aside : aside; }
    float SteerInWorld() const { return InWorld(Steer()); }

    // Settings of the current vehicle.
    bool ManualReverse() const;
    void SetManualReverse(bool value);
    float SteeringSensitivity() const { return steeringSensitivity; }
    void SetSteeringSensitivity(float value);

    void ApplySteeringSettings(VehicleSteeringSettings& settings);

private:
    struct NamedInput
    {
        std::string_view name;
        std::string_view axis; ///< of the keys
        engine::Handle<InputControll> controll = {};
        float remote = 0;
    };

    float Read(const NamedInput& input) const;
    static float Device(const NamedInput& input);
    void Attach();
    void HandleVehicleLoaded();
    void HandleLevelLoaded();
    engine::Routine EnableLater();

    NamedInput steer{"Steer", "Horizontal"};
    NamedInput throttle{"Throttle", "Throttle"};
    NamedInput brakes{"Brakes", "Brake"};
    NamedInput handBrake{"HandBrake", "Handbrake"};
    NamedInput cyclicUpDown{"CyclicUpDown", "CyclicUpDown"};
    NamedInput cyclicLeftRight{"CyclicLeftRight", "CyclicLeftRight"};
    NamedInput tailRotor{"TailRotor", "TailRotor"};
    const std::array<NamedInput*, 7> inputs{&steer, &throttle, &brakes, &handBrake, &cyclicUpDown, &cyclicLeftRight, &tailRotor};
    engine::Handle<GameManager> game; ///< the one that it listens to
    engine::RunningRoutine enabling;
    float steeringSensitivity = 0.8f;
    bool useRemote = false;
    bool isEnabled = false;
    bool reverseSteering = false;
};
}
