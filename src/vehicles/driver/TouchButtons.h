#pragma once

#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
struct DriverInput;

/// Pictures on the screen that drive a vehicle directly, past the input hub, together with tilting the device.
struct TouchButtons
{
    struct TouchButton
    {
        engine::Handle<engine::SpritePlane> texture; ///< may be missing
        float alphaButtonDown = 0.2f;
        float alphaButtonReleased = 0.3f;

        static void Describe(engine::Fields<TouchButton>& fields);

        /// Whether a finger is on it, or has come down on it in this frame.
        bool IsTouched(bool onlyNow) const;
    };
    TouchButton throttleButton;
    TouchButton brakeButton;
    TouchButton handbrakeButton;
    TouchButton gearUpButton;
    TouchButton gearDownButton;

    static void Describe(engine::Fields<TouchButtons>& fields);

    /// What the driver does, and the buttons show it.
    DriverInput Read(int gear) const;
};
}
