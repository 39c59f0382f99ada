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

/// Pedal position. A dead zone allows steering without driving or braking, and the pedal is fully pressed well before the edge.
float Pressed(float way) { return std::clamp((way - 0.12f) / 0.5f, 0.0f, 1.0f); }

/// Finer near the middle, with a dead zone so that a knob grabbed slightly off-centre drives straight on.
float Steered(float way)
{
    constexpr float straight = 0.08f;
    const float aside = std::abs(way);
    return way * (1 + aside) / 2 * std::clamp(aside / straight - 1, 0.0f, 1.0f);
}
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
    steer->SetValue(Steered(value.x));
    throttle->SetValue(Pressed(value.y));
    brakes->SetValue(Pressed(-value.y));
}
}
