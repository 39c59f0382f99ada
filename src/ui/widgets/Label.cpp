#include "Label.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/sprite/TextSprite.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace Trevalo
{
namespace
{
const engine::Registered<Label> registered;
}

void Describe(engine::Names<TextDisplayMode>& names)
{
    names.Add("Default", TextDisplayMode::Default)
        .Add("Uppercase", TextDisplayMode::Uppercase)
        .Add("Lowercase", TextDisplayMode::Lowercase);
}

void Describe(engine::Names<Label::TextFormat>& names)
{
    names.Add("Default", Label::TextFormat::Default)
        .Add("Time", Label::TextFormat::Time)
        .Add("Currency", Label::TextFormat::Currency)
        .Add("Int", Label::TextFormat::Int)
        .Add("Float", Label::TextFormat::Float)
        .Add("IntCommaSeparated", Label::TextFormat::IntCommaSeparated);
}

std::string TextUtils::TimeFormater(float seconds)
{
    const long long milliseconds = std::llround(double(seconds) * 1000);
    const long long positive = std::abs(milliseconds);
    char text[32];
    std::snprintf(text, sizeof text, "%s%lld:%02lld.%02lld", milliseconds < 0 ? "-" : "", positive / 60000 % 60, positive / 1000 % 60,
                  positive % 1000 / 10);
    return text;
}

std::string TextUtils::ClockFormater(float seconds)
{
    const int whole = int(seconds);
    return std::to_string(whole / 60) + (whole % 60 < 10 ? ":0" : ":") + std::to_string(whole % 60);
}

std::string TextUtils::IntFormater(float value) { return engine::ToGroupedText(std::llrint(double(value))); }

std::string TextUtils::ApplyDisplayMode(const std::string& text, TextDisplayMode mode)
{
    return mode == TextDisplayMode::Uppercase ? engine::Upper(text) : mode == TextDisplayMode::Lowercase ? engine::Lower(text) : text;
}

void Label::Describe(engine::Fields<Label>& fields)
{
    fields.Add("textDisplayMode", &Label::textDisplayMode)
        .Add("textFormat", &Label::textFormat)
        .Add("scaleToArea", &Label::scaleToArea)
        .Add("limitBoxSize", &Label::limitBoxSize);
}

void Label::OnCreate()
{
    if ((spriteFont = Get<engine::TextSprite>()))
        startScale = spriteFont->Scale();
}

engine::TextSprite& Label::SpriteFont()
{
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
    if (startScale == engine::Vector2())
        startScale = font.Scale();
    font.SetScale(startScale);
    const engine::Vector3 size = font.WorldBounds().Size();
    const engine::Vector3& own = Object().LocalScale();
    const float fit = std::min(limitBoxSize.x / size.x * own.x, limitBoxSize.y / size.y * own.y);
    if (fit < 1)
        font.SetScale(startScale * fit);
}
}
