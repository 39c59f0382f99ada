/*
 * Keeps a list of slots for the plugged-in joysticks and, on each Read, turns their SDL state into
 * Pad values. A read first refreshes SDL, then frees the slots of pads that have gone, then opens
 * new ones, and only then copies the state out, so the list is current before it is used. Pads
 * whose layout SDL knows give shaped sticks, triggers and named buttons; the rest give only raw
 * axes, raw buttons and one hat.
 */
#include "SdlPads.h"

#include "engine/math/Vector2.h"

#include <SDL.h>

#include <algorithm>

namespace engine
{
namespace
{
// Sint16 reaches −32768 but only +32767, so dividing by 32767 can fall just below −1 and is
// clamped there.
float Unit(Sint16 value) { return std::max(-1.0f, float(value) / 32767); }

/// Applies a round dead zone, since a released stick doesn't rest exactly in the middle.
Vector2 Stick(Sint16 x, Sint16 y)
{
    // SDL counts y downwards, so it is negated to make up positive. The rest zone maps to zero and
    // the remainder is stretched, so movement starts from 0 without a jump: a push of 0.56 gives
    // (0.56 − 0.12) / 0.88 = 0.5. Corners longer than 1 are cut to 1. The early return also avoids
    // dividing by a zero length.
    constexpr float rest = 0.12f;
    const Vector2 pushed{Unit(x), -Unit(y)};
    const float far = Length(pushed);
    return far <= rest ? Vector2() : pushed * ((std::min(far, 1.0f) - rest) / (1 - rest) / far);
}

/// Applies a dead zone, since a worn trigger doesn't return all the way. Even a little throttle keeps the brake from driving backwards.
float Trigger(Sint16 value)
{
    // Stretched like a stick: 0.525 gives 0.5, and a full pull still gives 1.
    constexpr float rest = 0.05f;
    return std::max(0.0f, (Unit(value) - rest) / (1 - rest));
}
}

SdlPads::SdlPads() { SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER); }

SdlPads::~SdlPads()
{
    // The devices must be closed while the subsystem is still running.
    for (Place& place : places)
        Close(place);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void SdlPads::Open(int index)
{
    // Device indices shift as pads come and go, but an instance id stays with its connection, so
    // it tells whether the pad already has a slot.
    const SDL_JoystickID id = SDL_JoystickGetDeviceInstanceID(index);
    if (std::ranges::any_of(places, [=](const Place& place) { return place.joystick && SDL_JoystickInstanceID(place.joystick) == id; }))
        return;
    SDL_GameController* known = SDL_IsGameController(index) ? SDL_GameControllerOpen(index) : nullptr;
    // A known pad's joystick belongs to its controller, which is why Close closes just the
    // controller in that case.
    SDL_Joystick* joystick = known ? SDL_GameControllerGetJoystick(known) : SDL_JoystickOpen(index);
    if (!joystick)
        return;
    // Reusing a free slot leaves the other pads' positions in the list unchanged.
    const auto free = std::ranges::find(places, nullptr, &Place::joystick);
    (free == places.end() ? places.emplace_back() : *free) = {joystick, known};
}

void SdlPads::Close(Place& place)
{
    if (place.known)
        SDL_GameControllerClose(place.known);
    else if (place.joystick)
        SDL_JoystickClose(place.joystick);
    // Clearing both pointers marks the slot as free and makes closing it again harmless.
    place = {};
}

void SdlPads::Read(std::vector<Pad>& pads)
{
    SDL_GameControllerUpdate();
    // Freed before the search for new pads, so a pad plugged in again can take its old slot in the
    // same call.
    for (Place& place : places)
        if (place.joystick && !SDL_JoystickGetAttached(place.joystick))
            Close(place);
    for (int index = 0; index < SDL_NumJoysticks(); ++index)
        Open(index);
    pads.clear();
    // Free slots yield a default Pad, so an index in the result is the slot's index.
    for (const Place& place : places)
        pads.push_back(place.joystick ? Read(place) : Pad());
}

Pad SdlPads::Read(const Place& place)
{
    Pad pad;
    const char* name = SDL_JoystickName(place.joystick);
    pad.name = name && *name ? name : "Gamepad";
    // Raw values without a dead zone. SDL returns 0 for axes and buttons that the device doesn't
    // have.
    for (int axis = 0; axis < int(pad.axes.size()); ++axis)
        pad.axes[axis] = Unit(SDL_JoystickGetAxis(place.joystick, axis));
    for (int button = 0; button < int(pad.buttons.size()); ++button)
        pad.buttons[button] = SDL_JoystickGetButton(place.joystick, button);
    pad.isUnknown = !place.known;
    if (pad.isUnknown)
    {
        const Uint8 hat = SDL_JoystickNumHats(place.joystick) > 0 ? SDL_JoystickGetHat(place.joystick, 0) : 0;
        // Opposite directions held together cancel out to 0.
        pad.dpadX = float(bool(hat & SDL_HAT_RIGHT)) - float(bool(hat & SDL_HAT_LEFT));
        pad.dpadY = float(bool(hat & SDL_HAT_UP)) - float(bool(hat & SDL_HAT_DOWN));
        return pad;
    }
    const auto axis = [&](SDL_GameControllerAxis which) { return SDL_GameControllerGetAxis(place.known, which); };
    const auto isHeld = [&](SDL_GameControllerButton which) { return bool(SDL_GameControllerGetButton(place.known, which)); };
    const Vector2 left = Stick(axis(SDL_CONTROLLER_AXIS_LEFTX), axis(SDL_CONTROLLER_AXIS_LEFTY));
    const Vector2 right = Stick(axis(SDL_CONTROLLER_AXIS_RIGHTX), axis(SDL_CONTROLLER_AXIS_RIGHTY));
    pad.leftX = left.x, pad.leftY = left.y, pad.rightX = right.x, pad.rightY = right.y;
    pad.leftTrigger = Trigger(axis(SDL_CONTROLLER_AXIS_TRIGGERLEFT));
    pad.rightTrigger = Trigger(axis(SDL_CONTROLLER_AXIS_TRIGGERRIGHT));
    pad.dpadX = float(isHeld(SDL_CONTROLLER_BUTTON_DPAD_RIGHT)) - float(isHeld(SDL_CONTROLLER_BUTTON_DPAD_LEFT));
    pad.dpadY = float(isHeld(SDL_CONTROLLER_BUTTON_DPAD_UP)) - float(isHeld(SDL_CONTROLLER_BUTTON_DPAD_DOWN));
    constexpr SDL_GameControllerButton buttons[]{SDL_CONTROLLER_BUTTON_A,
                                                 SDL_CONTROLLER_BUTTON_B,
                                                 SDL_CONTROLLER_BUTTON_X,
                                                 SDL_CONTROLLER_BUTTON_Y,
                                                 SDL_CONTROLLER_BUTTON_LEFTSHOULDER,
                                                 SDL_CONTROLLER_BUTTON_RIGHTSHOULDER,
                                                 SDL_CONTROLLER_BUTTON_BACK,
                                                 SDL_CONTROLLER_BUTTON_START,
                                                 SDL_CONTROLLER_BUTTON_LEFTSTICK,
                                                 SDL_CONTROLLER_BUTTON_RIGHTSTICK};
    // The table must follow the order of PadButton; this checks only that the lengths agree.
    static_assert(std::size(buttons) == std::size_t(PadButton::Count));
    for (std::size_t i = 0; i < std::size(buttons); ++i)
        pad.held[i] = isHeld(buttons[i]);
    return pad;
}
}
