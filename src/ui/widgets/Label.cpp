/*
 * Formats a string, hands it to the TextSprite on the same object and, if asked, scales that down
 * to fit a box. SetText applies the display mode first and the number format second, then measures
 * the result.
 */
#include "Label.h"

#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<Label> registered;
}

void Describe(engine::Names<Label::TextFormat>& names)
{
    names.Add<Label::TextFormat::Default, Label::TextFormat::Time, Label::TextFormat::Currency, Label::TextFormat::Int,
              Label::TextFormat::Float, Label::TextFormat::IntCommaSeparated>();
}

void Label::Describe(engine::Fields<Label>& fields)
{
    fields.Add<&Label::textDisplayMode, &Label::textFormat, &Label::scaleToArea, &Label::limitBoxSize>();
}

void Label::OnCreate()
{
    if ((spriteFont = Get<engine::TextSprite>()))
        startScale = spriteFont->Scale();
}

engine::TextSprite& Label::SpriteFont()
{
    // Looked up on demand too, so that the text can be used before OnCreate has run.
    if (!spriteFont)
        spriteFont = Get<engine::TextSprite>();
    return *spriteFont;
}

const std::string& Label::Text() { return SpriteFont().Text(); }

std::string Label::FormatText(const std::string& text, TextFormat format)
{
    switch (format)
    {
    case TextFormat::Time:
        if (const auto seconds = engine::ParseFloat(text))
            return TextUtils::TimeFormater(*seconds);
        break;
    case TextFormat::Int:
        if (const auto number = engine::ParseInt(text))
            return std::to_string(*number);
        break;
    case TextFormat::Float:
        if (const auto number = engine::ParseFloat(text))
            return engine::ToText(*number, 2);
        break;
    case TextFormat::IntCommaSeparated:
        if (const auto number = engine::ParseInt(text))
            return engine::ToGroupedText(*number);
        break;
    // Default and Currency end up here, and their text passes through unchanged.
    default: break;
    }
    return text;
}

void Label::SetText(const std::string& text)
{
    engine::TextSprite& font = SpriteFont();
    font.SetText(FormatText(TextUtils::ApplyDisplayMode(text, textDisplayMode), textFormat));
    if (!scaleToArea)
        return;
    // Still at its default if OnCreate hasn't found the sprite, so the scale is taken now, before
    // any shrinking.
    if (startScale == engine::Vector2())
        startScale = font.Scale();
    // Measure at the starting scale, or the shrinking for an earlier text would carry over into
    // this one.
    font.SetScale(startScale);
    const engine::Rect size = font.LocalRect(); // not in the world, where a window is smaller on a narrow screen
    // The tighter side decides. In a box of 20 by 10, a text of 40 by 8 gives 0.5 and 1.25, so it
    // is halved. A fit of 1 or more leaves the starting scale, so text is never enlarged.
    const float fit = std::min(limitBoxSize.x / size.width, limitBoxSize.y / size.height);
    if (fit < 1)
        font.SetScale(startScale * fit);
}
}
