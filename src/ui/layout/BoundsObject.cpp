/*
 * Measures the box that a GUI element occupies, from its renderers, its hit box, other bounds
 * objects or fixed numbers, depending on the mode. CalculateBounds takes the raw box from Measure,
 * applies the margins and stores the result in boundsCalculated. Bounds and TransformOffset
 * measure first and then read that field, while TransformOffsetLast reads it as it stands.
 */
#include "BoundsObject.h"

#include "base/util/Util.h"
#include "engine/render/Renderer.h"
#include "engine/sprite/HitBox.h"

namespace Trevalo
{
namespace
{
const engine::Registered<BoundsObject> registered;
}

void Margin::Describe(engine::Fields<Margin>& fields)
{
    fields.Add<&Margin::marginTop, &Margin::marginBottom, &Margin::marginLeft, &Margin::marginRight>();
}

void Describe(engine::Names<BoundsCalculation>& names)
{
    names.Add<BoundsCalculation::AllRenderers, BoundsCalculation::MainRenderer, BoundsCalculation::SelectedRenderers,
              BoundsCalculation::MainCollider, BoundsCalculation::BoundsObjects, BoundsCalculation::BoundsRelative>();
}

void BoundsObject::Describe(engine::Fields<BoundsObject>& fields)
{
    fields.Add<&BoundsObject::boundsMode, &BoundsObject::renderers, &BoundsObject::boundsObjects, &BoundsObject::boundsCenter,
               &BoundsObject::boundsSize, &BoundsObject::margin>();
}

engine::Handle<engine::Renderer> BoundsObject::Renderer() const { return Get<engine::Renderer>(); }

engine::Handle<engine::HitBox> BoundsObject::Collider() const { return Get<engine::HitBox>(); }

bool BoundsObject::Measure(engine::Bounds& measured)
{
    switch (boundsMode)
    {
    case BoundsCalculation::AllRenderers: measured = Util::CalculateObjectBounds(Object()); return true;
    case BoundsCalculation::SelectedRenderers: measured = Util::CalculateObjectBounds(renderers); return true;
    case BoundsCalculation::MainRenderer:
        // The comma operator stores the box and then returns true.
        if (const auto renderer = Renderer())
            return measured = renderer->WorldBounds(), true;
        return false;
    case BoundsCalculation::MainCollider:
        if (const auto collider = Collider())
            return measured = collider->WorldBounds(), true;
        return false;
    case BoundsCalculation::BoundsObjects:
        // The first box replaces the default one, which would otherwise be merged into the result.
        // Each member measures itself again, so a group mustn't contain itself, even indirectly,
        // or the calls would never end. An empty list leaves the default box and still counts as
        // measured.
        for (std::size_t i = 0; i < boundsObjects.size(); ++i)
            i == 0 ? void(measured = boundsObjects[i]->Bounds()) : measured.Enclose(boundsObjects[i]->Bounds());
        return true;
    case BoundsCalculation::BoundsRelative:
        // Only the size follows the object's scale; the centre is an unscaled offset from its
        // position. A width of 2 at scale 3 gives 6, while an offset of 1 stays 1.
        measured = engine::Bounds::FromSize(boundsCenter + Position(), engine::Scale(boundsSize, Object().Scale()));
        return true;
    }
    // Reached only if the mode holds a number outside the enumeration.
    return false;
}

void BoundsObject::CalculateBounds()
{
    engine::Bounds measured;
    // The previous result stays in place if there is nothing to measure.
    if (!Measure(measured))
        return;
    boundsCalculated = engine::Bounds::FromSize(
        measured.center + engine::Vector3{(margin.marginLeft - margin.marginRight) / 2, (margin.marginTop - margin.marginBottom) / 2, 0},
        measured.Size() + engine::Vector3{margin.marginLeft + margin.marginRight, margin.marginTop + margin.marginBottom, 0});
}

engine::Bounds BoundsObject::Bounds()
{
    CalculateBounds();
    return boundsCalculated;
}

engine::Vector3 BoundsObject::TransformOffset()
{
    CalculateBounds();
    return TransformOffsetLast();
}

// Cheaper than TransformOffset, but relies on an earlier measurement.
engine::Vector3 BoundsObject::TransformOffsetLast() const
{
    const engine::Vector3 offset = Position() - boundsCalculated.center;
    // An empty box has no useful centre, so it gives no offset. Otherwise, an object at (5, 2)
    // with its box centred at (3, 2) gives (2, 0, 0).
    return boundsCalculated.IsEmpty() ? engine::Vector3() : engine::Vector3{offset.x, offset.y, 0};
}

void BoundsObject::Init()
{
    // Init is public and may be called before OnStart, which then does nothing more.
    if (isInitialized)
        return;
    isInitialized = true;
    CalculateBounds();
}
}
