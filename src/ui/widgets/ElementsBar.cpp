/*
 * Shows a fraction by enabling the first sprites of a row. At start, unless `elements` is already
 * filled, it copies or destroys sprites to reach `elementCount` and spreads them over `bounds`.
 * SetValue then enables as many as ValueInt rounds to and raises ValueChange.
 */
#include "ElementsBar.h"

#include "engine/math/Approach.h"
#include "engine/sprite/SpritePlane.h"

#include <cmath>

namespace Trevalo
{
namespace
{
const engine::Registered<ElementsBar> registered;
}

void Describe(engine::Names<BarOrientation>& names) { names.Add<BarOrientation::LeftToRight, BarOrientation::RightToLeft>(); }

void ElementsBar::Area::Describe(engine::Fields<Area>& fields) { fields.Add<&Area::center, &Area::extents>(); }

void ElementsBar::Describe(engine::Fields<ElementsBar>& fields)
{
    fields.Add<&ElementsBar::orientation, &ElementsBar::elementCount, &ElementsBar::bounds, &ElementsBar::elements>();
}

void ElementsBar::OnStart()
{
    if (!elements.empty())
        return;
    MatchElementCount();
    PlaceElements();
}

void ElementsBar::MatchElementCount()
{
    const std::vector<engine::Handle<engine::SpritePlane>> existing = FindAllBelow<engine::SpritePlane>();
    // Needs at least one sprite below the bar to copy from. Surplus ones go from the front: with 5
    // present and 3 wanted, the first two are destroyed, at once, so that PlaceElements doesn't
    // collect them.
    for (int i = int(existing.size()); i < elementCount; ++i)
        FindBelow<engine::SpritePlane>()->Object().Copy({.parent = &Object()});
    for (int i = 0; i < int(existing.size()) - elementCount; ++i)
        existing[i]->Object().DestroyNow();
}

void ElementsBar::PlaceElements()
{
    elements = FindAllBelow<engine::SpritePlane>();
    const float direction = float(GetDirection());
    // Each element sits in the middle of an equal slice. For extents.x 2 and 4 elements the
    // offsets from the centre are -1.5, -0.5, 0.5 and 1.5, or the reverse from right to left.
    const float step = 2 * bounds.extents.x / float(elements.size()) * direction;
    engine::Vector3 place = Position() + bounds.center;
    place.x += step / 2 - bounds.extents.x * direction;
    for (const engine::Handle<engine::SpritePlane>& element : elements)
    {
        element->Object().SetPosition(place);
        place.x += step;
    }
}

void ElementsBar::SetValue(float value)
{
    val = engine::Clamp01(value);
    for (int i = 0; i < int(elements.size()); ++i)
        elements[i]->SetEnabled(i < ValueInt());
    ValueChange.Raise(val);
}

int ElementsBar::ValueInt() const { return int(std::nearbyint(val * float(elements.size()))); }

void ElementsBar::SetValueInt(int value) { SetValue(elements.empty() ? 0 : float(value) / float(elements.size())); }
}
