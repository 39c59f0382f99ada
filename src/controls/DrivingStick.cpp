#include "DrivingStick.h"

#include "AnalogInputHelper.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<DrivingStick> registered;

/// Of the pedal: who steers with a straight hand neither drives nor brakes, and nobody has to reach the very edge.
float Pressed(float way) { return std::clamp((way - 0.12f) / 0.5f, 0.0f, 1.0f); }
}

void DrivingStick::OnCreate()
{
    JoystickController::OnCreate();
    for (const auto& [control, name] : {std::pair{&steer, "Steer"}, {&throttle, "Throttle"}, {&brakes, "Brakes"}})
    {
        *control = Object().Add<AnalogInputHelper>();
        (*control)->SetName(name);
    }
}

void DrivingStick::Publish(const Vector2& value)
{
    steer->SetValue(value.x * (1 + std::abs(value.x)) / 2); // finer near the middle
    throttle->SetValue(Pressed(value.y));
    brakes->SetValue(Pressed(-value.y));
}
}
