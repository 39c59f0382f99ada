#pragma once

#include "Key.h"
#include "Pad.h"
#include "Touch.h"
#include "engine/math/Vector3.h"

#include <bitset>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine
{
/// The inputs of a named axis: keys that push it to −1 or 1, else a stick or trigger of any pad.
struct AxisKeys
{
    std::vector<Key> positive = {};
    std::vector<Key> negative = {};
    float Pad::* stick = nullptr;
};

/// One frame's keys, mouse, touches and typed text; pads are kept apart.
struct InputState
{
    using Keys = std::bitset<int(Key::Count)>;

    Keys held, wentDown, wentUp;
    std::bitset<3> mouseHeld, mouseDown, mouseUp; ///< 0 left, 1 right, 2 middle
    float wheel = 0;
    std::string typed;
    std::vector<Touch> touches;
};

/// Keys, touches, mouse and pads as of this frame. The window feeds it, or a test, with the same calls: `input.Hold(Key::Up)`,
/// `input.TouchDown({100, 50})`. A press that is shorter than a frame still counts.
class InputSource
{
public:
    virtual ~InputSource() = default;

    bool IsHeld(Key key) const { return seen.held[int(key)]; }
    bool WentDown(Key key) const { return seen.wentDown[int(key)]; }
    bool WentUp(Key key) const { return seen.wentUp[int(key)]; }
    /// Any key, pad or mouse button.
    bool AnyWentDown() const;

    const std::vector<Touch>& Touches() const { return seen.touches; }
    virtual bool HasTouchScreen() const { return true; }
    bool MultiTouch() const { return multiTouch; }
    void SetMultiTouch(bool value) { multiTouch = value; }

    Vector2 MousePosition() const { return mouse; }
    Vector2 MouseMove() const { return mouseMove; } ///< pixels in this frame
    float MouseWheel() const { return seen.wheel; }
    bool IsMouseHeld(int button) const { return seen.mouseHeld[button]; } ///< 0 left, 1 right, 2 middle
    bool MouseWentDown(int button) const { return seen.mouseDown[button]; }

    /// Unsmoothed; 0 for an unknown name. "joystickAxis1" and "2_X axis" ("2_3rd axis") read a pad's raw axes.
    float Axis(std::string_view name) const;
    /// The same, but without the pads.
    float KeyAxis(std::string_view name) const;
    /// "joystick 1 button 0" reads a pad's raw button.
    bool IsButtonHeld(std::string_view name) const;
    bool ButtonWentDown(std::string_view name) const;
    void DefineAxis(std::string name, AxisKeys keys) { axes[std::move(name)] = std::move(keys); }
    void DefineButton(std::string name, std::vector<Key> keys) { buttons[std::move(name)] = std::move(keys); }

    const std::vector<Pad>& Pads() const { return pads; }
    Vector3 Acceleration() const { return {}; } ///< always 0: a desktop machine has no accelerometer
    const std::string& TypedText() const { return seen.typed; }

    /// Includes what the Take… functions hide.
    const InputState& Everything() const { return all; }
    /// For the GUI, to keep its input from the game: TakeMouse hides the mouse and new touches until the frame ends, TakeKeyboard hides the
    /// pressed keys until they are released.
    void TakeMouse();
    void TakeKeyboard();
    void TakeWheel() { seen.wheel = 0; }

    /// The text that was copied last, here or in another program.
    virtual std::string Clipboard() const { return copied; }
    virtual void SetClipboard(const std::string& text) { copied = text; }
    /// Whether the player is typing text. Only then may an input method, as for Chinese, intercept the keys.
    virtual void SetTyping(bool) {}
    /// Whether the mouse stays inside the window.
    bool IsMouseConfined() const { return mouseConfined; }
    virtual void SetMouseConfined(bool value) { mouseConfined = value; }

    InputSource& Hold(Key key);
    InputSource& Release(Key key);
    void TouchDown(Vector2 position, int finger = 0);
    void TouchMove(Vector2 position, int finger = 0);
    void TouchUp(int finger = 0);
    void CancelTouches();
    void MoveMouse(Vector2 position) { nextMouse = position; }
    void TurnWheel(float clicks) { nextWheel += clicks; }
    void PressMouse(int button, bool down);
    void Type(std::string_view text) { nextTyped += text; }
    /// The pads' state for the next frame, to be filled in.
    std::vector<Pad>& NextPads() { return nextPads; }
    /// Releases all keys, buttons and touches, as when the window loses the focus.
    void ReleaseAll();

    /// Reads the devices and begins a new frame.
    void NextFrame();

protected:
    virtual void Poll() {}

private:
    using Keys = InputState::Keys;
    struct Finger
    {
        int id;
        Vector2 position;
        bool told = false; ///< a frame has already reported that it began
        bool lifted = false;
        bool cancelled = false;
    };

    bool AnyOf(const std::vector<Key>& keys, const Keys& state) const;
    Finger* Find(int id);
    void UpdateTouches();
    void HideTakenKeys();
    void PressPadKeys();
    bool IsDpadPushed(Key key, float way) const;

    InputState all, seen;
    Keys takenKeys;
    Keys nextHeld, nextDown, nextUp;
    std::bitset<3> nextMouseHeld, nextMouseDown, nextMouseUp;
    Vector2 mouse, nextMouse, mouseMove;
    float nextWheel = 0;
    std::vector<Finger> fingers;
    std::vector<Pad> pads, nextPads;
    std::map<std::string, AxisKeys, std::less<>> axes;
    std::map<std::string, std::vector<Key>, std::less<>> buttons;
    std::string nextTyped, copied;
    bool multiTouch = true;
    bool mouseConfined = false;
};

/// The input of the program or test that runs.
InputSource& Input();
}
