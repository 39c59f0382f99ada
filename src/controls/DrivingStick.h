#pragma once

#include "JoystickController.h"

namespace Trevalo
{
/// For driving with one hand, as with the mouse alone: up is the throttle, down the brake, sideways steers.
class DrivingStick : public JoystickController
{
protected:
    void OnCreate() override;
    void Publish(const engine::Vector2& value) override;

private:
    engine::Handle<AnalogInputHelper> steer, throttle, brakes;
};
}
