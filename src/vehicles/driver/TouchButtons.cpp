/*
 * Turns touches and the tilt of the device into a DriverInput. Read asks each button in turn, and
 * asking also sets the button's transparency, so reading the input is what keeps the picture up to
 * date.
 */
#include "TouchButtons.h"

#include "engine/input/InputSource.h"
#include "engine/render/Camera.h"
#include "engine/sprite/SpritePlane.h"
#include "ui/layout/PlacementManager.h"
#include "vehicles/wheeled/CarController.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
void TouchButtons::TouchButton::Describe(Fields<TouchButton>& fields)
{
    fields.Add<&TouchButton::texture, &TouchButton::alphaButtonDown, &TouchButton::alphaButtonReleased>();
}

void TouchButtons::Describe(Fields<TouchButtons>& fields)
{
    fields.Add<&TouchButtons::throttleButton, &TouchButtons::brakeButton, &TouchButtons::handbrakeButton, &TouchButtons::gearUpButton,
               &TouchButtons::gearDownButton>();
}

bool TouchButtons::TouchButton::IsTouched(bool onlyNow) const
{
    // A button without a picture has no area to touch and reads as released.
    if (!texture)
        return false;
    const Handle<Camera> camera = PlacementManager::Instance().Cam();
    const bool touched = std::ranges::any_of(Input().Touches(), [&](const Touch& touch) {
        const Vector3 place = camera->ScreenToWorld({touch.position.x, touch.position.y, 0});
        const Vector3 away = place - texture->WorldBounds().center;
        const Vector3 extents = texture->WorldBounds().extents;
        // A held button counts in all phases that come before Ended, which relies on the order of
        // TouchPhase; a tap counts only in the frame in which it began.
        const bool counts = onlyNow ? touch.phase == TouchPhase::Began : touch.phase < TouchPhase::Ended;
        // Extents are half sizes: a centre at 2 with an extent of 0.5 covers 1.5 to 2.5, edges
        // included. Depth is ignored.
        return counts && std::abs(away.x) <= extents.x && std::abs(away.y) <= extents.y;
    });
    texture->SetAlpha(touched ? alphaButtonDown : alphaButtonReleased);
    return touched;
}

// The pedals are either 0 or 1. Gear buttons shift once per touch: from gear 3, up gives 4, and
// both together leave 3.
DriverInput TouchButtons::Read(int gear) const
{
    return {.throttle = float(throttleButton.IsTouched(false)),
            .brake = float(brakeButton.IsTouched(false)),
            .steer = std::clamp(-Input().Acceleration().y, -1.0f, 1.0f),
            .handbrake = float(handbrakeButton.IsTouched(false)),
            .targetGear = gear + int(gearUpButton.IsTouched(true)) - int(gearDownButton.IsTouched(true))};
}
}
