#pragma once

#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
struct DriverInput;

/// Buttons on the screen that drive a vehicle directly, bypassing PlayerInput, together with tilting the device.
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

    /// Reads the driver's input, and shows it on the buttons.
    DriverInput Read(int gear) const;
};
}
