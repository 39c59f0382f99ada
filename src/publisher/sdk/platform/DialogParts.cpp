/*
 * Draws the parts of a dialog: panel, title, message and buttons. Look turns sizes given as
 * fractions of the screen's height into a style, and Fitting reduces its letters to suit the text.
 * Panel dims the whole screen, so it has to be called before the other parts of the same dialog.
 */
#include "DialogParts.h"

#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "publisher/common/support/HXUtils.h"

using engine::Gui;
using TXSDK::Utils::HXUtils;

namespace DialogParts
{
namespace
{
/// Letters and corners scale with the screen.
engine::GuiStyle Look(float size, std::shared_ptr<engine::Texture> background = nullptr, engine::Color text = engine::Color::Hex(0xF4F8FB))
{
    // On a screen 1080 high, a size of 0.03 gives letters of 32, as the fraction is cut off.
    const float height = float(engine::Screen::Current().height);
    return {.background = std::move(background), .textColor = text, .fontSize = int(size * height), .rounding = 0.014f * height};
}

std::shared_ptr<engine::Texture> Plain(unsigned rgb, float opacity = 1)
{
    return HXUtils::CreateColorTexture(engine::Color::Hex(rgb), opacity);
}
}

engine::Rect At(float x, float y, float width, float height) { return HXUtils::MakeRect(x, y, width, height, true); }

void Panel(const engine::Rect& at)
{
    // The textures are made on the first call and reused, so drawing again creates no new ones.
    static const auto navy = Plain(0x14273A), dimming = Plain(0x0D1B29, 0.78f);
    const engine::Rect screen = At(0, 0, 1, 1);
    Gui::Current().Label(screen, "", {.background = dimming});
    Gui::Current().Cover(screen);
    Gui::Current().Label(at, "", Look(0, navy));
}

/// Shrinks the letters until the text fits.
engine::GuiStyle Fitting(engine::GuiStyle style, const std::string& text, float width, float height)
{
    // Wrapping is set before measuring, because the height depends on it.
    style.wordWrap = true;
    // Stops at 10 even if the text still doesn't fit; a style that starts there or below keeps its
    // size.
    while (style.fontSize > 10 && Gui::Current().TextHeight(text, width, style) > height)
        --style.fontSize;
    return style;
}

float LineHeight(const engine::GuiStyle& style) { return Gui::Current().TextHeight("", 1, style); }

void Title(const engine::Rect& at, const std::string& text, float size)
{
    const std::string bold = "<b>" + text + "</b>";
    const engine::GuiStyle style = Look(size);
    // Allows at least the height of one line, so a low rectangle alone doesn't shrink a title that
    // fits on one line.
    Gui::Current().Label(at, bold, Fitting(style, bold, at.width, std::max(at.height, LineHeight(style))));
}

void Message(const engine::Rect& at, const std::string& text, float size)
{
    // Text may be up to 10 higher than the rectangle before it shrinks.
    Gui::Current().Label(at, text, Fitting(Look(size, nullptr, engine::Color::Hex(0xA9BDCF)), text, at.width, at.height + 10));
}

bool Button(const engine::Rect& at, const std::string& text, bool isPrimary, float size)
{
    static const auto yellow = Plain(0xFFC51F), brown = Plain(0xB97A00), steel = Plain(0x2B4A66), night = Plain(0x0D1B29);
    // On a screen 1000 high the darker layer lies 7 lower than the face. It is drawn first, so
    // that only its lower edge shows.
    const float lip = 0.007f * float(engine::Screen::Current().height);
    Gui::Current().Label({at.x, at.y + lip, at.width, at.height}, "", Look(0, isPrimary ? brown : night));
    engine::GuiStyle face = isPrimary ? Look(size, yellow, engine::Color::Hex(0x0D1B29)) : Look(size, steel);
    face.onBackground = isPrimary ? brown : night;
    const std::string bold = "<b>" + text + "</b>";
    // The limit is one line at full size, whatever the button's height, so a label that wraps is
    // made smaller.
    return Gui::Current().Button(at, bold, Fitting(face, bold, at.width, LineHeight(face)));
}
}
