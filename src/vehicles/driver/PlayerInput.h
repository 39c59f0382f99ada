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

/// What the player does, by name. Everything that drives asks here and never sees the controls: of those that bear a name,
/// the one that was enabled last answers for it; where there is none, or it is at rest, the keys do.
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
    engine::Event<> InputSettingsLoaded;               ///< the vehicle that has loaded is set up for steering

    // Where the slider for the steering's sensitivity moves the current vehicle's; the first is its upper end.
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
    /// The player drives by keys at this moment.
    bool UsesKeys() const;

    /// While it is on, the values below are the answers, whatever the player does. They stay when it goes off.
    bool UseRemote() const { return useRemote; }
    void SetUseRemote(bool value) { useRemote = value; }
    void SetSteer(float value) { steer.remote = value; }
    void SetThrottle(float value) { throttle.remote = value; }
    void SetBrakes(float value) { brakes.remote = value; }

    // The control that answers for a name, if there is one.
    engine::Handle<InputControll> SteerControll() const { return steer.controll; }
    engine::Handle<InputControll> ThrottleControll() const { return throttle.controll; }
    engine::Handle<InputControll> BrakesControll() const { return brakes.controll; }
    engine::Handle<InputControll> HandBrakeControll() const { return handBrake.controll; }
    engine::Handle<InputControll> CyclicUpDownControll() const { return cyclicUpDown.controll; }
    engine::Handle<InputControll> CyclicLeftRightControll() const { return cyclicLeftRight.controll; }
    engine::Handle<InputControll> TailRotorControll() const { return tailRotor.controll; }

    // What that control says, also in remote use; 0 without one.
    float GetDeviceSteerInput() const { return Device(steer); }
    float GetDeviceThrottleInput() const { return Device(throttle); }
    float GetDeviceBrakesInput() const { return Device(brakes); }
    float GetDeviceHandBrakeInput() const { return Device(handBrake); }
    float GetDeviceCyclicUpDownInput() const { return Device(cyclicUpDown); }
    float GetDeviceCyclicLeftRightInput() const { return Device(cyclicLeftRight); }
    float GetDeviceTailRotorInput() const { return Device(tailRotor); }

    /// Controls do so themselves. It takes over its name for good: being disabled doesn't give it back.
    void RegisterControll(InputControll& controll);

    void GearUp() { ActionInputRegistered.Raise(InputActions::GearUp); }
    void GearDown() { ActionInputRegistered.Raise(InputActions::GearDown); }

    /// The level has been there for a moment. What the player does is told before that too.
    bool IsEnabled() const { return isEnabled; }

    /// Left and right have changed places, as in a mirrored view.
    bool ReverseSteering() const { return reverseSteering; }
    void SetReverseSteering(bool value) { reverseSteering = value; }
    /// To which side the vehicle turns or leans, so that it goes in the picture where the player steers.
    float InWorld(float aside) const { return reverseSteering ? -aside : aside; }
    float SteerInWorld() const { return InWorld(Steer()); }

    // Of the current vehicle.
    bool ManualReverse() const;
    void SetManualReverse(bool value);
    float SteeringSensitivity() const { return steeringSensitivity; }
    void SetSteeringSensitivity(float value);

    void ApplySteeringSettings(VehicleSteeringSettings& settings);

private:
    struct NamedInput
    {
        std::string_view name;
        std::string_view axis; ///< of keys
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
    engine::Handle<GameManager> game; ///< that it listens to
    engine::RunningRoutine enabling;
    float steeringSensitivity = 0.8f;
    bool useRemote = false;
    bool isEnabled = false;
    bool reverseSteering = false;
};
}
