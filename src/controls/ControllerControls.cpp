// Inputs for gamepads. They are invisible parts of the on-screen controls for keys.
#include "GearStick.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "vehicles/driver/InputControll.h"
#include "vehicles/driver/InputManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Base: 0 while there is no device.
class ControllerControll : public InputControll
{
protected:
    void OnUpdate() override
    {
        const IInputDevice* device = InputManager::ActiveDevice();
        SetValue(device ? Read(*device) : 0);
    }
    void OnDisable() override { SetValue(0); } // the controls that take over may lack this one
    virtual float Read(const IInputDevice& device) const = 0;

    static float Whole(float trigger, float button, float bumper) { return trigger != 0 ? trigger : float(button > 0 || bumper > 0); }
};

class ControllerThrottle : public ControllerControll
{
protected:
    float Read(const IInputDevice& device) const override { return Whole(device.RightTrigger(), device.Action1(), device.RightBumper()); }
};

class ControllerBrake : public ControllerControll
{
protected:
    float Read(const IInputDevice& device) const override { return Whole(device.LeftTrigger(), device.Action4(), device.LeftBumper()); }
};

class ControllerHandBrake : public ControllerControll
{
protected:
    float Read(const IInputDevice& device) const override { return device.Action2(); }
};

class ControllerSteer : public ControllerControll
{
protected:
    float Read(const IInputDevice& device) const override { return device.LeftStickX() != 0 ? device.LeftStickX() : device.DPadX(); }
};

/// A boat's helm. Keys turn it faster and faster, so that a tap corrects the course only slightly. When released, it springs back.
class ControllerHelm : public ControllerSteer
{
public:
    float speed = 4; ///< full deflections per second
    float speedBack = 16;

    static void Describe(Fields<ControllerHelm>& fields)
    {
        fields.Base<InputControll>().Add<&ControllerHelm::speed, &ControllerHelm::speedBack>();
    }

protected:
    void OnUpdate() override
    {
        ControllerSteer::OnUpdate();
        const float wanted = Input().KeyAxis("Horizontal");
        keys = MoveTowards(keys, wanted, (wanted * keys > 0 || keys == 0 ? speed : speedBack) * GameTime().Delta());
        if (Value() == 0)
            SetValue(keys * std::abs(keys));
    }

private:
    float keys = 0;
};

/// The up and down axis of an aircraft's stick; ControllerSteer is the other one.
class ControllerPitch : public ControllerControll
{
protected:
    float Read(const IInputDevice& device) const override { return device.LeftStickY() != 0 ? device.LeftStickY() : device.DPadY(); }
};

/// Shifts like a tap on the gear stick, as long as the brake also drives backwards.
class ControllerGearShiftWrapper : public Component
{
public:
    Handle<GearStick> gearStick;

    static void Describe(Fields<ControllerGearShiftWrapper>& fields) { fields.Add<&ControllerGearShiftWrapper::gearStick>(); }

protected:
    void OnUpdate() override
    {
        const IInputDevice* device = InputManager::ActiveDevice();
        if (device && gearStick && device->Action4WasPressed() && PlayerInput::Instance().ManualReverse())
            gearStick->Release();
    }
};

const Registered<ControllerThrottle, ControllerBrake, ControllerHandBrake, ControllerSteer, ControllerHelm, ControllerPitch,
                 ControllerGearShiftWrapper>
    registered;
}
}
