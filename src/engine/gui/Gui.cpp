#include "Gui.h"

#include "GuiPainter.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"

#include <algorithm>

namespace engine
{
Gui& Gui::Current() { return World::Current().Get<Gui>(); }

void Gui::SetSkin(std::shared_ptr<GuiSkin> value)
{
    static const std::shared_ptr<GuiSkin> usual = GuiSkin::Default();
    skin = value ? std::move(value) : usual;
}

void Gui::OnGuiBegin()
{
    commands.clear();
    lastControls = std::exchange(controls, {});
    depth = 0;
    const Vector2 mouse = Input().MousePosition();
    pointer = {mouse.x, float(Screen::Current().height) - 1 - mouse.y};
    if (Input().MouseWentDown(0))
    {
        pressedAt = pointer;
        held = std::ranges::any_of(lastControls, [&](const Command& control) { return control.at.Contains(pointer); });
        focus = {};
    }
}

void Gui::OnGuiEnd()
{
    if (!Input().IsMouseHeld(0))
        held = false;
    // The lowest depth last: it is painted over the others.
    std::ranges::stable_sort(commands, std::greater<>(), &Command::depth);
    PaintGui(commands);
}

void Gui::Add(const Rect& at, std::string_view text, const GuiStyle& style, bool pressed)
{
    commands.push_back({at, std::string(text), style, pressed, depth});
}

/// Whether a press here is this control's, not that of one above it.
bool Gui::IsInFront(const Rect& at) const
{
    return at.Contains(pressedAt) && std::ranges::none_of(lastControls, [&](const Command& other) {
               return other.depth < depth && other.at.Contains(pressedAt);
           });
}

bool Gui::Button(const Rect& at, std::string_view text, const GuiStyle& style)
{
    const bool inside = held && IsInFront(at) && at.Contains(pointer);
    Add(at, text, style, inside);
    controls.push_back(commands.back());
    return inside && Input().MouseWentUp(0);
}

bool Gui::Toggle(const Rect& at, bool value, std::string_view text)
{
    const Rect box{at.x, at.y, at.height, at.height};
    const bool changes = Button(box, value ? "x" : "");
    GuiStyle beside = skin->label;
    beside.alignment = Anchor::MiddleLeft;
    Add({at.x + at.height, at.y, at.width - at.height, at.height}, text, beside);
    return value != changes;
}

float Gui::HorizontalSlider(const Rect& at, float value, float left, float right)
{
    const float thumb = at.height;
    const float way = at.width - thumb;
    if (held && IsInFront(at))
        value = left + (right - left) * std::clamp((pointer.x - at.x - thumb / 2) / way, 0.0f, 1.0f);
    Add(at, {}, skin->box);
    controls.push_back(commands.back());
    const float share = right == left ? 0 : std::clamp((value - left) / (right - left), 0.0f, 1.0f);
    Add({at.x + way * share, at.y, thumb, at.height}, {}, skin->button, held && IsInFront(at));
    return value;
}

Rect Gui::Drag(Rect at)
{
    if (held && IsInFront(at))
    {
        at.x += pointer.x - pressedAt.x;
        at.y += pointer.y - pressedAt.y;
        pressedAt = pointer;
    }
    controls.push_back({.at = at, .depth = depth});
    return at;
}

std::string Gui::TextField(const Rect& at, std::string text)
{
    if (Input().MouseWentDown(0) && IsInFront(at))
        focus = at;
    if (focus == at)
    {
        if (Input().WentDown(Key::Backspace))
        {
            while (!text.empty() && (text.back() & 0xc0) == 0x80)
                text.pop_back();
            if (!text.empty())
                text.pop_back();
        }
        text += Input().TypedText();
    }
    Add(at, focus == at ? text + "|" : text, skin->textField);
    controls.push_back(commands.back());
    return text;
}
}
