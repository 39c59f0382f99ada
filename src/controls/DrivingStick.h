#pragma once

#include "JoystickController.h"

namespace Trevalo
{
/// For who has but one hand on the controls, as with the mouse alone: ahead drives, back brakes, aside steers.
class DrivingStick : public JoystickController
{
protected:
    void OnCreate() override;
    void Publish(const engine::Vector2& value) override;

private:
    engine::Handle<AnalogInputHelper> steer, throttle, brakes;
};
}
