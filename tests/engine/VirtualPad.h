#pragma once

#include "engine/input/Pad.h"

#include <SDL.h>

#include <cmath>

namespace engine
{
/// A gamepad that the test controls. SDL takes it for a real one, plugged in as long as this object exists.
class VirtualPad
{
public:
    explicit VirtualPad(SDL_JoystickType type = SDL_JOYSTICK_TYPE_GAMECONTROLLER)
        : index(SDL_JoystickAttachVirtual(type, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0)), joystick(SDL_JoystickOpen(index)),
          id(SDL_JoystickInstanceID(joystick))
    {
        Push(SDL_CONTROLLER_AXIS_TRIGGERLEFT, 0);
        Push(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 0);
    }
    ~VirtualPad()
    {
        for (int i = 0; i < SDL_NumJoysticks(); ++i)
            if (SDL_JoystickGetDeviceInstanceID(i) == id)
                SDL_JoystickDetachVirtual(i);
        SDL_JoystickClose(joystick);
    }
    VirtualPad(const VirtualPad&) = delete;

    void Press(SDL_GameControllerButton button, bool down = true) { SDL_JoystickSetVirtualButton(joystick, button, down); }
    void Push(SDL_GameControllerAxis axis, float value)
    {
        const bool isTrigger = axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT || axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT; // at rest: −1
        SDL_JoystickSetVirtualAxis(joystick, axis, Sint16((isTrigger ? value * 2 - 1 : value) * 32767));
    }
    /// Sets the axes and buttons that are used for driving.
    void Hold(const Pad& pad)
    {
        const float x = pad.leftX == 0 ? 0 : std::copysign(0.12f + std::abs(pad.leftX) * 0.88f, pad.leftX); // past the dead zone
        Push(SDL_CONTROLLER_AXIS_LEFTX, x);
        Push(SDL_CONTROLLER_AXIS_TRIGGERLEFT, pad.leftTrigger);
        Push(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, pad.rightTrigger);
    }

private:
    int index;
    SDL_Joystick* joystick;
    SDL_JoystickID id;
};
}
