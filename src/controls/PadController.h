#pragma once

#include "engine/input/Pad.h"
#include "engine/object/Component.h"

namespace Trevalo
{
enum class ControllerButtons
{
    LAS_BUTTON = 0, ///< the left stick, pressed in
    RAS_BUTTON = 1,
    BUTX = 2,
    BUTY = 3,
    BUTA = 4,
    BUTB = 5,
    UP = 6,
    DOWN = 7,
    LEFT = 8,
    RIGHT = 9,
    LEFTTOP = 10,
    RIGHTTOP = 11,
    PAUSE = 12,
};

enum class ControllerAnalogs
{
    LEFTX = 0,
    LEFTY = 1,
    RIGHTX = 2,
    RIGHTY = 3,
    LEFTTRIGGER = 4,
    RIGHTTRIGGER = 5,
};

/// Reads the first four gamepads, and shows on the screen what each of them reports, mapped and raw.
class PadController : public engine::Component
{
public:
    static constexpr int mMAXCONTROLLERS = 4;
    static constexpr const char* mVersion = "0.03";

    int PadCount() const { return mActivePadCount; }
    /// Whether there is a mapping for this gamepad.
    bool KnownPad(int id) const;

    // Of one gamepad; false and 0 if it isn't connected.
    bool isDown(int id, ControllerButtons button) const;
    bool isPressed(int id, ControllerButtons button) const; ///< since the last frame
    float getAnalog(int id, ControllerAnalogs analog) const;
    // Of any gamepad; analogue values are added up.
    bool isDown(ControllerButtons button) const;
    bool isPressed(ControllerButtons button) const;
    float getAnalog(ControllerAnalogs analog) const;

    std::string Overlay() const;

protected:
    void OnUpdate() override;
    void OnGui() override;

private:
    using Packets = std::array<engine::Pad, mMAXCONTROLLERS>;

    bool Has(int id) const { return id >= 0 && id < mMAXCONTROLLERS; }

    Packets mPadData, mPadDataOld;
    int mActivePadCount = 0;
};
}
