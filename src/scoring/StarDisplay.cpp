/*
 * Writes a title and a star count into two text sprites and fades both together. The colours found
 * at creation serve every later fade, so OnCreate has to run before the opacity is changed.
 * Changing the count or its maximum rewrites the whole text.
 */
#include "StarDisplay.h"

#include "engine/data/Number.h"
#include "engine/math/Approach.h"
#include "engine/sprite/TextSprite.h"

namespace Trevalo
{
namespace
{
const engine::Registered<StarDisplay> registered;
}

void StarDisplay::Describe(engine::Fields<StarDisplay>& fields) { fields.Add<&StarDisplay::titleFont, &StarDisplay::starCountFont>(); }

void StarDisplay::OnCreate()
{
    if (titleFont)
        defaultTitleColors = {titleFont->BottomColor(), titleFont->Color()};
    defaultCountColors = {starCountFont->BottomColor(), starCountFont->Color()};
}

std::string StarDisplay::Title() const { return titleFont ? titleFont->Text() : ""; }

void StarDisplay::SetTitle(const std::string& value)
{
    if (titleFont)
        titleFont->SetText(value);
    // An empty title clears the text but leaves the object its last name.
    if (!value.empty())
        Object().SetName(value);
}

void StarDisplay::SetStarCount(int value)
{
    starCount = value;
    ShowCount();
}

void StarDisplay::SetStarMax(int value)
{
    starMax = value;
    ShowCount();
}

void StarDisplay::ShowCount() { starCountFont->SetText(engine::ToText(starCount) + "/" + engine::ToText(starMax)); }

void StarDisplay::SetOpacity(float value)
{
    opacity = engine::Clamp01(value);
    ShowColors(opacity);
}

void StarDisplay::ResetColor() { ShowColors(1); }

void StarDisplay::ShowColors(float share)
{
    // Setting 0.5 twice still gives half the opacity, since the stored colours are the base, not
    // the shown ones.
    const auto show = [share](engine::TextSprite& font, const Colors& colors) {
        font.SetBottomColor(SetOpacityPercentage(colors[0], share));
        font.SetColor(SetOpacityPercentage(colors[1], share));
    };
    if (titleFont)
        show(*titleFont, defaultTitleColors);
    show(*starCountFont, defaultCountColors);
}
}
