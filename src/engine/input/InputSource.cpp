/*
 * Collects input as it arrives and hands it out frame by frame. Hold, Release, PressMouse, Type
 * and the like write to the next… fields and to `fingers`; NextFrame publishes these as `all` and
 * copies that to `seen`, which the queries for keys, mouse buttons, touches and text read. The
 * Take… functions remove things from `seen` alone, so Everything still shows them. Named axes and
 * buttons are looked up in the defined ones first, then Axis and IsButtonHeld try the name as a
 * raw pad input.
 */
#include "InputSource.h"

#include "engine/data/Services.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>
#include <utility>

namespace engine
{
InputSource& Input() { return *Services::Current().input; }

namespace
{
/// Takes a number from the front of the text; 0 when there is none.
int TakeNumber(std::string_view& text)
{
    int number = 0;
    const auto end = std::from_chars(text.data(), text.data() + text.size(), number).ptr;
    // If no number was found, `end` is the start of the text and nothing is removed.
    text.remove_prefix(end - text.data());
    return number;
}

bool TakeStart(std::string_view& text, std::string_view start)
{
    if (!text.starts_with(start))
        return false;
    text.remove_prefix(start.size());
    return true;
}

/// Reads "joystickAxis3" from the first pad, "2_X axis" or "2_3rd axis" from the second.
std::optional<float> RawAxis(std::string_view name, const std::vector<Pad>& pads)
{
    // An empty result means that the name has no such form; a missing pad or axis reads 0. Axes
    // count from 1 in names: "2_3rd axis" is pads[1].axes[2].
    int axis = 0;
    std::size_t pad = 0;
    if (TakeStart(name, "joystickAxis"))
        axis = TakeNumber(name);
    else if (!name.empty() && name[0] >= '1' && name[0] <= '9')
    {
        // A number too large for an int is taken as 0, and the −1 then wraps to a huge index that
        // fails the size check below.
        pad = TakeNumber(name) - 1;
        if (!TakeStart(name, "_"))
            return {};
        axis = name.starts_with("X") ? 1 : name.starts_with("Y") ? 2 : TakeNumber(name);
    }
    else
        return {};
    return pad < pads.size() && axis >= 1 && axis <= int(pads[pad].axes.size()) ? pads[pad].axes[axis - 1] : 0;
}

/// "joystick 1 button 0".
std::optional<bool> RawButton(std::string_view name, const std::vector<Pad>& pads)
{
    if (!TakeStart(name, "joystick "))
        return {};
    // Pads count from 1 and buttons from 0. "joystick 0" wraps to a huge index, which no pad has.
    const std::size_t pad = TakeNumber(name) - 1;
    if (!TakeStart(name, " button "))
        return {};
    const std::size_t button = TakeNumber(name);
    return pad < pads.size() && button < pads[pad].buttons.size() && pads[pad].buttons[button];
}
}

InputSource& InputSource::Hold(Key key)
{
    // Only a change counts as a press, so key repeat doesn't set nextDown again. None stands for
    // unmapped keys and is never held.
    if (key != Key::None && !nextHeld[int(key)])
        nextHeld[int(key)] = nextDown[int(key)] = true;
    return *this;
}

InputSource& InputSource::Release(Key key)
{
    // nextDown stays set, so a key pressed and released within one frame reports both.
    if (nextHeld[int(key)])
    {
        nextHeld[int(key)] = false;
        nextUp[int(key)] = true;
    }
    return *this;
}

void InputSource::PressMouse(int button, bool down)
{
    if (nextMouseHeld[button] == down)
        return;
    nextMouseHeld[button] = down;
    (down ? nextMouseDown : nextMouseUp)[button] = true;
}

void InputSource::ReleaseAll()
{
    // Goes through Release and PressMouse, so the next frame also reports that they went up.
    for (int key = 0; key < int(Key::Count); ++key)
        Release(Key(key));
    for (int button = 0; button < 3; ++button)
        PressMouse(button, false);
    CancelTouches();
}

InputSource::Finger* InputSource::Find(int id)
{
    // Skips lifted fingers: a new touch may reuse the id while the old one still waits to be
    // reported as ended. The pointer is valid only until `fingers` changes.
    const auto at = std::find_if(fingers.begin(), fingers.end(), [=](const Finger& f) { return f.id == id && !f.lifted; });
    return at == fingers.end() ? nullptr : &*at;
}

void InputSource::TouchDown(Vector2 position, int finger)
{
    if (!Find(finger))
        fingers.push_back({finger, position});
}

void InputSource::TouchMove(Vector2 position, int finger)
{
    if (Finger* found = Find(finger))
        found->position = position;
}

void InputSource::TouchUp(int finger)
{
    if (Finger* found = Find(finger))
        found->lifted = true;
}

void InputSource::CancelTouches()
{
    for (Finger& finger : fingers)
        finger.lifted = finger.cancelled = true;
}

void InputSource::UpdateTouches()
{
    // Last frame's touches are kept to tell Moved from Stationary.
    const std::vector<Touch> before = std::exchange(all.touches, {});
    for (Finger& finger : fingers)
    {
        // Without multi-touch only the oldest finger is reported.
        if (!multiTouch && &finger != &fingers.front())
            break;
        Touch touch{finger.id, TouchPhase::Began, finger.position};
        if (finger.told)
        {
            const auto last = std::find_if(before.begin(), before.end(), [&](const Touch& t) { return t.finger == finger.id; });
            const bool moved = last == before.end() || !(last->position == finger.position);
            // Cancelled is tested first, because CancelTouches sets `lifted` too.
            touch.phase = finger.cancelled ? TouchPhase::Cancelled
                          : finger.lifted  ? TouchPhase::Ended
                          : moved          ? TouchPhase::Moved
                                           : TouchPhase::Stationary;
        }
        all.touches.push_back(touch);
    }
    // A touch that began and ended between two frames begins in this one and ends in the next.
    std::erase_if(fingers, [&](Finger& finger) {
        // For a finger lifted before its first report, exchange gives false here, so it stays;
        // next frame it is reported as ended, exchange gives true and it is removed.
        const bool over = finger.lifted && std::exchange(finger.told, true);
        finger.told = true;
        return over;
    });
}

void InputSource::PressPadKeys()
{
    // A key is held while at least one pad holds it. Calling this each frame is fine, as Hold and
    // Release act on changes only.
    const auto press = [this](Key key, auto isHeldOn) { std::ranges::any_of(nextPads, isHeldOn) ? Hold(key) : Release(key); };
    // Relies on the pad keys following Key::PadA in the order of PadButton.
    for (int button = 0; button < int(PadButton::Count); ++button)
        press(Key(int(Key::PadA) + button), [=](const Pad& pad) { return pad.held[button]; });
    for (const auto& [key, way] : {std::pair{Key::PadUp, 1.0f}, {Key::PadDown, -1.0f}})
        IsDpadPushed(key, way) ? Hold(key) : Release(key);
}

/// Whether the d-pad is pressed up or down. Its left and right steer, so a thumb that slides up or down from there doesn't count.
bool InputSource::IsDpadPushed(Key key, float way) const
{
    // `pads` still has last frame's state here. A pad that wasn't there yet counts as at rest.
    const auto wasAtRest = [this](std::size_t pad) { return pad >= pads.size() || (pads[pad].dpadX == 0 && pads[pad].dpadY == 0); };
    // Once held, the key stays held while the pad points that way, even if it also goes sideways.
    // From dpadX = 1 straight to dpadY = 1 isn't a press; the pad must be at rest for a frame
    // first.
    for (std::size_t pad = 0; pad < nextPads.size(); ++pad)
        if (nextPads[pad].dpadY * way > 0 && (nextHeld[int(key)] || wasAtRest(pad)))
            return true;
    return false;
}

// The order matters: Poll fills nextPads, PressPadKeys compares them with the old `pads`, and only
// then are those replaced. `seen` is copied last, when the touches are up to date.
void InputSource::NextFrame()
{
    Poll();
    PressPadKeys();
    // What is held carries over to later frames, while the went-down and went-up bits are emptied
    // as they are handed out.
    all.held = nextHeld;
    all.wentDown = std::exchange(nextDown, {});
    all.wentUp = std::exchange(nextUp, {});
    all.mouseHeld = nextMouseHeld;
    all.mouseDown = std::exchange(nextMouseDown, {});
    all.mouseUp = std::exchange(nextMouseUp, {});
    mouseMove = nextMouse - mouse;
    mouse = nextMouse;
    all.wheel = std::exchange(nextWheel, 0.0f);
    all.typed = std::exchange(nextTyped, {});
    pads = nextPads;
    UpdateTouches();
    seen = all;
    // A taken key stays hidden up to and including the frame in which it goes up, so the game
    // doesn't see a lone release.
    takenKeys &= all.held | all.wentUp;
    HideTakenKeys();
}

void InputSource::HideTakenKeys()
{
    for (Keys* keys : {&seen.held, &seen.wentDown, &seen.wentUp})
        *keys &= ~takenKeys;
}

void InputSource::TakeKeyboard()
{
    // wentDown adds the keys that were already released again within this frame.
    takenKeys |= all.held | all.wentDown;
    // Pad keys stay visible to the game. This relies on their being the last ones in Key.
    for (int key = int(Key::PadA); key < int(Key::Count); ++key)
        takenKeys[key] = false;
    HideTakenKeys();
    seen.typed.clear();
}

void InputSource::TakeMouse()
{
    seen.mouseHeld = seen.mouseDown = seen.mouseUp = {};
    // Finger 0 is the mouse's own touch. Touches that began in earlier frames stay visible.
    std::erase_if(seen.touches, [](const Touch& touch) { return touch.finger == 0 || touch.phase == TouchPhase::Began; });
}

bool InputSource::AnyWentDown() const { return seen.wentDown.any() || seen.mouseDown.any(); }

bool InputSource::AnyOf(const std::vector<Key>& keys, const Keys& state) const
{
    return std::any_of(keys.begin(), keys.end(), [&](Key key) { return state[int(key)]; });
}

float InputSource::Axis(std::string_view name) const
{
    const auto at = axes.find(name);
    if (at == axes.end())
        return RawAxis(name, pads).value_or(0);
    const AxisKeys& axis = at->second;
    const Keys keys = seen.held | seen.wentDown; // includes keys that were released again within the frame
    float value = float(AnyOf(axis.positive, keys)) - float(AnyOf(axis.negative, keys));
    // The sticks count only if the keys give 0, which they also do when both directions are
    // pressed. The pad pushed furthest wins: of −0.2 and 0.6, the result is 0.6.
    if (value == 0 && axis.stick)
        for (const Pad& pad : pads)
            if (std::abs(pad.*axis.stick) > std::abs(value))
                value = pad.*axis.stick;
    return value;
}

float InputSource::KeyAxis(std::string_view name) const
{
    const auto at = axes.find(name);
    if (at == axes.end())
        return 0;
    // Pad buttons are keys too, so they are cleared here; sticks and raw axes are not read at all.
    Keys keys = seen.held | seen.wentDown;
    for (int key = int(Key::PadA); key < int(Key::Count); ++key)
        keys[key] = false;
    return float(AnyOf(at->second.positive, keys)) - float(AnyOf(at->second.negative, keys));
}

bool InputSource::IsButtonHeld(std::string_view name) const
{
    const auto at = buttons.find(name);
    return at == buttons.end() ? RawButton(name, pads).value_or(false) : AnyOf(at->second, seen.held);
}

bool InputSource::ButtonWentDown(std::string_view name) const
{
    const auto at = buttons.find(name);
    // Raw pad buttons aren't tried here, so an undefined name gives false.
    return at != buttons.end() && AnyOf(at->second, seen.wentDown);
}
}
