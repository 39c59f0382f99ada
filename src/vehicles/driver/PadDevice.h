#pragma once

#include "InputManager.h"
#include "engine/input/Pad.h"

namespace Trevalo
{
/// A gamepad. A button that was pressed in a menu counts for driving only after it has been released.
class PadDevice : public IInputDevice
{
public:
    using Button = engine::PadButton;

    /// Once a frame.
    void Read(const engine::Pad& next);
    /// Whether the player is using it now.
    bool IsUsed() const;
    bool IsHeld(Button button) const { return pad.IsHeld(button); }
    bool WasPressed(Button button) const { return pad.IsHeld(button) && !before.IsHeld(button); }
    /// From the d-pad or, if that is at rest, from the left stick: −1, 0 or 1 on each axis.
    engine::Vector2 Direction() const;

    std::string Name() const override { return pad.name; }
    float LeftStickX() const override { return pad.leftX; }
    float LeftStickY() const override { return pad.leftY; }
    float LeftStickButton() const override { return Drives(Button::LeftStick); }
    float RightStickX() const override { return Axis(pad.rightX, pad.rightY); }
    float RightStickY() const override { return Axis(pad.rightY, pad.rightX); }
    float RightStickButton() const override { return Drives(Button::RightStick); }
    float DPadX() const override { return isDpadLocked ? 0 : pad.dpadX; }
    float DPadY() const override { return isDpadLocked ? 0 : pad.dpadY; }
    float Action1() const override { return Drives(Button::A); }
    float Action2() const override { return Drives(Button::B); }
    float Action3() const override { return Drives(Button::X); }
    float Action4() const override { return Drives(Button::Y); }
    bool Action1WasPressed() const override { return WasPressed(Button::A); }
    bool Action2WasPressed() const override { return WasPressed(Button::B); }
    bool Action3WasPressed() const override { return WasPressed(Button::X); }
    bool Action4WasPressed() const override { return WasPressed(Button::Y); }
    float LeftTrigger() const override { return pad.leftTrigger; }
    float RightTrigger() const override { return pad.rightTrigger; }
    float LeftBumper() const override { return Drives(Button::LeftBumper); }
    float RightBumper() const override { return Drives(Button::RightBumper); }
    float Command() const override { return pad.IsHeld(Button::Start); }
    bool CommandWasPressed() const override { return WasPressed(Button::Start); }
    void SetProfileState(ProfileState state) override { profile = state; }

private:
    static float Axis(float value, float other) { return value == 0 && other != 0 ? 1e-6f : value; }
    float Drives(Button button) const { return pad.IsHeld(button) && !locked[std::size_t(button)]; }

    engine::Pad pad, before;
    decltype(engine::Pad::held) locked; ///< pressed in a menu, and held since
    bool isDpadLocked = false;
    ProfileState profile = ProfileState::Menu;
};
}
