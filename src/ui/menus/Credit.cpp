/*
 * Builds a block of text from a title and one copied line per person, stacked downwards. SetData
 * destroys the copies of the previous call before it makes new ones, and Bounds covers the current
 * lines with the title.
 */
#include "Credit.h"

#include "base/util/Util.h"
#include "engine/sprite/TextSprite.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Credit> registered;
}

void CreditData::Describe(Fields<CreditData>& fields) { fields.Add<&CreditData::title, &CreditData::people>(); }

void Credit::Describe(Fields<Credit>& fields) { fields.Add<&Credit::title, &Credit::person, &Credit::lineSpacing, &Credit::data>(); }

void Credit::OnCreate()
{
    if (!data.title.empty())
        SetData(data);
}

void Credit::SetData(CreditData value)
{
    data = std::move(value);
    // The title heads the lines too, but it is reused and must survive.
    for (const Text& line : lines)
        if (line && line != title)
            line->Object().Destroy();
    title->SetText(data.title);
    lines = {title};
    for (const std::string& name : data.people)
    {
        const Text line = person->Object().Copy({.parent = &Object(), .active = true})->Get<TextSprite>();
        line->SetText(name);
        const Text above = lines.back();
        // The text must be set before this, as it decides the bounds. With a spacing of 2 and
        // extents of 5 and 4, the two positions are 11 apart.
        const float away = lineSpacing + above->WorldBounds().extents.y + line->WorldBounds().extents.y;
        line->Object().SetPosition(above->Position() - Vector3::Up() * away);
        lines.push_back(line);
    }
}

Bounds Credit::Bounds() const { return Util::CalculateObjectBounds({lines.begin(), lines.end()}); }
}
