/*
 * Feeds InputSource from SDL. NextFrame calls Poll, which passes each waiting event to Handle,
 * then looks for a mouse press that SDL missed and reads the pads. Handle translates events into
 * calls such as Hold, PressMouse and TouchDown; the left mouse button also acts as finger 0, so
 * code for touches works with a mouse. Positions are flipped to count from the bottom. Window
 * events pause and resume the World.
 */
#include "SdlInput.h"

#include "engine/object/World.h"
#include "engine/render/Window.h"

#include <SDL.h>

#include <memory>

namespace engine
{
namespace
{
Key FromScancode(SDL_Scancode code)
{
    const auto within = [=](SDL_Scancode first, SDL_Scancode last) { return code >= first && code <= last; };
    // The ranges work because these codes are consecutive in SDL and, as this relies on, in Key:
    // the code for C is two after A's, so it gives Key::A + 2.
    if (within(SDL_SCANCODE_A, SDL_SCANCODE_Z))
        return Key(int(Key::A) + code - SDL_SCANCODE_A);
    // SDL puts 0 after 9, on the keypad too, so both zeros are handled in the switch.
    if (within(SDL_SCANCODE_1, SDL_SCANCODE_9))
        return Key(int(Key::Digit1) + code - SDL_SCANCODE_1);
    if (within(SDL_SCANCODE_F1, SDL_SCANCODE_F12))
        return Key(int(Key::F1) + code - SDL_SCANCODE_F1);
    if (within(SDL_SCANCODE_KP_1, SDL_SCANCODE_KP_9))
        return Key(int(Key::Keypad1) + code - SDL_SCANCODE_KP_1);
    switch (code)
    {
    case SDL_SCANCODE_0: return Key::Digit0;
    case SDL_SCANCODE_KP_0: return Key::Keypad0;
    case SDL_SCANCODE_UP: return Key::Up;
    case SDL_SCANCODE_DOWN: return Key::Down;
    case SDL_SCANCODE_LEFT: return Key::Left;
    case SDL_SCANCODE_RIGHT: return Key::Right;
    case SDL_SCANCODE_SPACE: return Key::Space;
    case SDL_SCANCODE_RETURN:
    case SDL_SCANCODE_KP_ENTER: return Key::Return;
    case SDL_SCANCODE_ESCAPE:
    case SDL_SCANCODE_AC_BACK: return Key::Escape;
    case SDL_SCANCODE_TAB: return Key::Tab;
    case SDL_SCANCODE_BACKSPACE: return Key::Backspace;
    case SDL_SCANCODE_DELETE: return Key::Delete;
    case SDL_SCANCODE_HOME: return Key::Home;
    case SDL_SCANCODE_END: return Key::End;
    case SDL_SCANCODE_PAGEUP: return Key::PageUp;
    case SDL_SCANCODE_PAGEDOWN: return Key::PageDown;
    case SDL_SCANCODE_MENU:
    case SDL_SCANCODE_APPLICATION: return Key::Menu;
    case SDL_SCANCODE_LSHIFT: return Key::LeftShift;
    case SDL_SCANCODE_RSHIFT: return Key::RightShift;
    case SDL_SCANCODE_LCTRL: return Key::LeftControl;
    case SDL_SCANCODE_RCTRL: return Key::RightControl;
    case SDL_SCANCODE_LALT: return Key::LeftAlt;
    case SDL_SCANCODE_RALT: return Key::RightAlt;
    // Hold ignores None, so unmapped keys do nothing.
    default: return Key::None;
    }
}

bool MeansFullScreen(const SDL_Keysym& key)
{
    return key.scancode == SDL_SCANCODE_F11 || (key.scancode == SDL_SCANCODE_RETURN && (key.mod & KMOD_ALT));
}

// Any further button counts as the middle one, which keeps the index within the three that
// InputSource stores.
int FromButton(Uint8 button) { return button == SDL_BUTTON_LEFT ? 0 : button == SDL_BUTTON_RIGHT ? 1 : 2; }
}

SdlInput::SdlInput(Window& window) : window(window)
{
    // Handle makes touches from the mouse itself. With SDL's own conversion in either direction,
    // one press would arrive twice.
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that focuses the window also presses what it hits
}

// SDL counts y from the top. In a window 600 high, 0 becomes 599 and 599 becomes 0.
Vector2 SdlInput::FromTop(float x, float y) const { return {x, float(window.Height()) - 1 - y}; }

bool SdlInput::HasTouchScreen() const
{
    for (int i = 0; i < SDL_GetNumTouchDevices(); ++i)
        if (SDL_GetTouchDeviceType(SDL_GetTouchDevice(i)) == SDL_TOUCH_DEVICE_DIRECT) // else it is a touchpad
            return true;
    return false;
}

std::string SdlInput::Clipboard() const
{
    // SDL allocates the text, and it must be released with SDL_free.
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : std::string();
}

/// SDL starts with text input switched on.
void SdlInput::SetTyping(bool value)
{
    if (value != bool(SDL_IsTextInputActive()))
        value ? SDL_StartTextInput() : SDL_StopTextInput();
}

void SdlInput::SetMouseConfined(bool value)
{
    // Keeps IsMouseConfined in step with the window.
    InputSource::SetMouseConfined(value);
    SDL_SetWindowMouseGrab(window.Sdl(), value ? SDL_TRUE : SDL_FALSE);
}

void SdlInput::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

// Events come first, so that FindHiddenPress sees SDL's current button state. The pads must be
// read before this returns, as NextFrame then turns them into keys.
void SdlInput::Poll()
{
    for (SDL_Event event; SDL_PollEvent(&event);)
        Handle(event);
    FindHiddenPress();
    pads.Read(NextPads());
}

/// Finds a press that SDL doesn't report, because it missed the last release over another program's window.
void SdlInput::FindHiddenPress()
{
    int x = 0, y = 0;
    // SDL believes that the left button is down, although the last frame didn't have it held.
    const bool isForgotten = !IsMouseHeld(0) && (SDL_GetMouseState(&x, &y) & SDL_BUTTON_LMASK);
    // The global state tells whether it really is down.
    const bool isDown = isForgotten && (SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK);
    // wasLetGo means that in the last poll SDL took a released button for pressed. If it is really
    // down now, this is a new press. An ordinary press doesn't get here, as wasLetGo is false
    // then.
    if (isDown && wasLetGo && SDL_GetMouseFocus() == window.Sdl())
    {
        PressMouse(0, true);
        TouchDown(FromTop(float(x), float(y)));
    }
    // A press over another window resets this, so dragging from there into ours doesn't count as a
    // press.
    wasLetGo = isForgotten && !isDown;
}

void SdlInput::Handle(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_KEYDOWN:
        // Holding the full-screen keys down sends repeats, which must not toggle again.
        if (!MeansFullScreen(event.key.keysym))
            Hold(FromScancode(event.key.keysym.scancode));
        else if (!event.key.repeat)
            window.ToggleFullScreen();
        break;
    case SDL_KEYUP: Release(FromScancode(event.key.keysym.scancode)); break;
    case SDL_TEXTINPUT: Type(event.text.text); break;
    case SDL_MOUSEMOTION:
        MoveMouse(FromTop(float(event.motion.x), float(event.motion.y)));
        // Has no effect unless the left button has put finger 0 down.
        TouchMove(FromTop(float(event.motion.x), float(event.motion.y)));
        break;
    case SDL_MOUSEWHEEL: TurnWheel(event.wheel.preciseY); break;
    case SDL_MOUSEBUTTONDOWN:
        // The click brings its own position, so it is right even without a motion event before it.
        MoveMouse(FromTop(float(event.button.x), float(event.button.y)));
        PressMouse(FromButton(event.button.button), true);
        if (event.button.button == SDL_BUTTON_LEFT)
            TouchDown(FromTop(float(event.button.x), float(event.button.y)));
        break;
    case SDL_MOUSEBUTTONUP:
        PressMouse(FromButton(event.button.button), false);
        if (event.button.button == SDL_BUTTON_LEFT)
            TouchUp();
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
    {
        // Maps SDL's ids to 1 to 1000, so 2003 becomes 4.
        const int finger = int(event.tfinger.fingerId % 1000) + 1; // 0 is the mouse
        // SDL gives finger positions as fractions of the window: 0.5 in a width of 800 is 400.
        const Vector2 at = FromTop(event.tfinger.x * float(window.Width()), event.tfinger.y * float(window.Height()));
        // A finger that goes up is first moved to its last position, since TouchMove no longer
        // finds it after TouchUp.
        event.type == SDL_FINGERDOWN ? TouchDown(at, finger) : TouchMove(at, finger);
        if (event.type == SDL_FINGERUP)
            TouchUp(finger);
        break;
    }
    // On losing the focus everything is released before the pause, so no key is still held on
    // return. When the mouse merely leaves the window, touches are cancelled but keys and mouse
    // buttons stay held.
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST || event.window.event == SDL_WINDOWEVENT_MINIMIZED)
        {
            ReleaseAll();
            World::Current().SetPaused(true);
        }
        else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
            World::Current().SetPaused(false);
        else if (event.window.event == SDL_WINDOWEVENT_LEAVE)
            CancelTouches();
        break;
    case SDL_QUIT: World::Current().Quit(); break;
    default: break;
    }
}
}
