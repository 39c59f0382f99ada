/*
 * Collects what the game's OnGui callbacks draw as commands and pressable areas, and answers each
 * control at once from the pointer state found at the start of the frame. OnFrameBegin swaps the
 * areas, finds which one a press hits and takes input away from the game; OnGuiBegin empties the
 * commands; the controls fill both lists; OnGuiEnd sorts and paints. Presses are judged against
 * the areas of the last frame, so a new control can be pressed one frame after it first appears.
 */
#include "Gui.h"

#include "GuiContext.h"
#include "GuiPainter.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
// Areas that don't meet give a size of 0, never a negative one.
Rect Intersection(const Rect& a, const Rect& b)
{
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(std::min(a.Right(), b.Right()) - x, 0.0f), std::max(std::min(a.Top(), b.Top()) - y, 0.0f)};
}

bool Overlap(const Rect& a, const Rect& b)
{
    const Rect both = Intersection(a, b);
    return both.width > 0 && both.height > 0;
}

/// The first finger on a touch screen; it presses controls as the mouse does. Finger 0 is the mouse itself.
const Touch* FindFinger(const std::vector<Touch>& touches)
{
    const auto found = std::ranges::find_if(touches, [](const Touch& touch) { return touch.finger != 0; });
    return found == touches.end() ? nullptr : &*found;
}

Rect WholeScreen() { return {0, 0, float(Screen::Current().width), float(Screen::Current().height)}; }
}

Gui::Gui() : context(std::make_unique<GuiContext>()) {}
Gui::~Gui() = default;

Gui& Gui::Current() { return World::Current().Get<Gui>(); }

/// Runs before the game's callbacks, which must not see input that belongs to a control.
void Gui::OnFrameBegin()
{
    lastControls = std::exchange(controls, {});
    const InputState& input = Input().Everything();
    const Touch* finger = FindFinger(input.touches);
    const Vector2 at = finger ? finger->position : Input().MousePosition();
    pointer = {at.x, float(Screen::Current().height) - 1 - at.y};
    released = finger ? finger->phase == TouchPhase::Ended : input.mouseUp[0];
    // On release `held` stays true for this frame, since Button needs it together with `released`;
    // the next frame clears it. A cancelled touch clears it at once, so no button fires.
    if (!released && (finger ? finger->phase == TouchPhase::Cancelled : !input.mouseHeld[0]))
        held = false;
    // TextField has to confirm the focus in each frame; a field that is no longer drawn loses it
    // here.
    if (!std::exchange(focusIsSeen, false))
        focus.clear();
    if (finger ? finger->phase == TouchPhase::Began : input.mouseDown[0])
    {
        pressedAt = pointer;
        const Control* front = nullptr;
        // The lowest depth wins. At equal depth a text field beats an area recorded before it,
        // such as the scroll list around it; otherwise the first one stays.
        for (const Control& control : lastControls)
            if (control.at.Contains(pointer) &&
                (!front || control.depth < front->depth || (control.depth == front->depth && !control.field.empty())))
                front = &control;
        held = front;
        if (const std::string pressed = front ? front->field : std::string(); pressed != focus)
        {
            focus = pressed;
            wasEdited = false;
        }
        if (held)
            Input().TakeMouse();
    }
    Input().SetTyping(!focus.empty());
    if (std::exchange(keepsKeyboard, false) || !focus.empty())
        Input().TakeKeyboard();
    if (std::ranges::any_of(lastControls, [&](const Control& control) { return control.at.Contains(pointer); }))
        Input().TakeWheel();
}

void Gui::OnGuiBegin()
{
    commands.clear();
    depth = 0;
}

void Gui::OnGuiEnd()
{
    // The lowest depth last: it is painted over the others.
    std::ranges::stable_sort(commands, std::greater<>(), &Command::depth);
    if (!commands.empty())
        context->Begin();
    if (context->HasWindow())
        PaintGui(commands);
    context->End();
}

Rect Gui::OnScreen(const Rect& at) const { return {at.x + offset.x, at.y + offset.y, at.width, at.height}; }

void Gui::Add(const Rect& at, std::string_view text, const GuiStyle& style, bool pressed)
{
    commands.push_back({OnScreen(at), std::string(text), style, pressed, depth, clip.value_or(WholeScreen())});
}

/// Whether a press at this point hits this control, not one in front of it.
bool Gui::IsInFront(const Rect& seen, Vector2 point) const
{
    return seen.Contains(point) &&
           std::ranges::none_of(lastControls, [&](const Control& other) { return other.depth < depth && other.at.Contains(point); });
}

bool Gui::Button(const Rect& at, std::string_view text, const GuiStyle& style)
{
    const Rect seen = Seen(at);
    // The press must have begun on the visible part and the pointer must still be there; sliding
    // off and releasing elsewhere cancels the click.
    const bool inside = IsPressed(seen) && seen.Contains(pointer);
    Add(at, text, style, inside);
    AddControl(seen);
    return inside && released;
}

float Gui::HeldButton(const Rect& at, std::string_view text, const GuiStyle& style)
{
    Button(at, text, style);
    // Button has just added the last command, whose `pressed` tells whether it is held. A frame of
    // 0.05 s gives 3.
    return commands.back().pressed ? GameTime().RealDelta() * 60 : 0;
}

bool Gui::Toggle(const Rect& at, bool value, std::string_view text, const GuiStyle& style)
{
    const float side = std::min(at.height, float(style.fontSize) * 1.4f);
    const Rect box{at.x, at.y + (at.height - side) / 2, side, side};
    GuiStyle mark = skin->button;
    mark.fontSize = style.fontSize;
    const Rect seen = Seen(at);
    const bool inside = IsPressed(seen) && seen.Contains(pointer);
    Add(box, value ? "x" : "", mark, inside);
    AddControl(seen);
    GuiStyle beside = style;
    beside.alignment = Anchor::MiddleLeft;
    Add({at.x + side, at.y, at.width - side, at.height}, text, beside);
    return value != (inside && released);
}

float Gui::HorizontalSlider(const Rect& at, float value, float left, float right)
{
    const float thumb = at.height;
    const float way = at.width - thumb;
    const Rect seen = Seen(at);
    const bool isPressed = IsPressed(seen);
    // Puts the middle of the thumb under the pointer. For an area 120 wide and 20 high, `way` is
    // 100, and a pointer 60 from the left gives (60 - 10) / 100, half the range.
    if (isPressed)
        value = left + (right - left) * std::clamp((pointer.x - OnScreen(at).x - thumb / 2) / way, 0.0f, 1.0f);
    Add(at, {}, skin->box);
    AddControl(seen);
    const float share = right == left ? 0 : std::clamp((value - left) / (right - left), 0.0f, 1.0f);
    Add({at.x + way * share, at.y, thumb, at.height}, {}, skin->button, isPressed);
    return value;
}

Rect Gui::Drag(Rect at)
{
    // A press on another control of the same depth, such as a button inside the area, doesn't
    // drag. The caller has to pass the returned rectangle next time: otherwise the moved area
    // recorded here counts as such another control and stops the drag.
    const bool isFree = std::ranges::none_of(
        lastControls, [&](const Control& other) { return other.depth == depth && other.at != at && other.at.Contains(pressedAt); });
    if (IsPressed(at) && isFree)
    {
        at.x += pointer.x - pressedAt.x;
        at.y += pointer.y - pressedAt.y;
        pressedAt = pointer;
    }
    AddControl(at);
    return at;
}

std::string Gui::TextField(const Rect& at, std::string text, const GuiStyle& style, std::string_view name)
{
    const Rect seen = Seen(at);
    std::string id(name);
    // A field at (10, 20) with depth 0 is called "10 20 0"; if it moves, its name changes and the
    // focus is lost.
    if (id.empty())
        id = std::to_string(int(at.x)) + " " + std::to_string(int(at.y)) + " " + std::to_string(depth);
    AddControl(seen, id);
    const bool isCovered =
        std::ranges::any_of(lastControls, [&](const Control& other) { return other.depth < depth && Overlap(other.at, seen); });
    const bool hasFocus = focus == id && !isCovered;
    // ImGui draws the text itself while the field has the focus.
    Add(at, hasFocus ? "" : text, style);
    if (!hasFocus && (isCovered || !seen.Contains(pointer)))
        return text;
    // Under the pointer the field already exists for ImGui, with invisible text, so that it can take a press.
    const ImVec4 color = hasFocus ? ImVec4(style.textColor.r, style.textColor.g, style.textColor.b, 1) : ImVec4(0, 0, 0, 0);
    const bool isEdited = context->Edit(OnScreen(at), seen, id, text, float(style.fontSize), color);
    if (hasFocus)
    {
        // ImGui activates the field only some time after the press, so the focus holds until then.
        // Once it has been active, the first frame in which it isn't lets the focus go.
        focusIsSeen = isEdited || !wasEdited;
        wasEdited = wasEdited || isEdited;
    }
    return text;
}

Rect Gui::Seen(const Rect& at) const { return clip ? Intersection(OnScreen(at), *clip) : OnScreen(at); }

bool Gui::IsSeen(const Rect& at) const { return Overlap(OnScreen(at), clip.value_or(WholeScreen())); }

float Gui::BeginScroll(const Rect& at, float listHeight, float position, const Scrollbar& bar)
{
    constexpr float wheelStep = 90;
    const float furthest = std::max(listHeight - at.height, 0.0f);
    const Rect track{at.Right() - bar.width, at.y, bar.width, at.height};
    const float seenShare = std::min(at.height / std::max(listHeight, 1.0f), 1.0f);
    const float thumb = std::min(bar.thumbHeight > 0 ? bar.thumbHeight : std::max(at.height * seenShare, 20.0f), at.height);
    const float way = at.height - thumb;
    const bool isPressed = IsPressed(track);
    // A list 800 high seen through 200 has a `furthest` of 600, a proportional thumb of 50 and a
    // `way` of 150; a pointer 100 below the track's top gives 600 * (100 - 25) / 150 = 300.
    if (isPressed && way > 0)
        position = furthest * (pointer.y - track.y - thumb / 2) / way;
    else if (IsInFront(at, pointer))
        position -= Input().Everything().wheel * wheelStep;
    position = std::clamp(position, 0.0f, furthest);
    Add(track, {}, skin->box);
    AddControl(at);
    if (furthest > 0)
        Add({track.x, track.y + way * position / furthest, track.width, thumb}, {}, skin->button, isPressed);
    // Set only after the bar is added, which would otherwise be clipped and shifted itself. There
    // is one clip and one offset, so lists can't be nested.
    clip = Rect{at.x, at.y, at.width - bar.width, at.height};
    offset = {at.x, at.y - std::round(position)};
    return position;
}

void Gui::EndScroll()
{
    clip.reset();
    offset = {};
}

float Gui::TextHeight(std::string_view text, float width, const GuiStyle& style)
{
    // Measuring needs ImGui's frame, which may not have begun yet.
    context->Begin();
    return GuiTextHeight(text, width, style);
}

// Adds an area without a command, so it blocks presses but paints nothing.
void Gui::Cover(const Rect& at) { AddControl(at); }
}
