/*
 * Moves the elements of a list between a visible and an invisible layer. BeginMove puts them all
 * on the visible one, so that neighbours show while the list moves, and FocusChange then hides
 * what shouldn't show at rest.
 */
#include "SlideListElementHider.h"

#include "ListElement.h"
#include "SlideList.h"
#include "engine/scene/Layers.h"
#include "engine/sprite/HitBox.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SlideListElementHider> registered;
}

void Describe(Names<SlideListElementHider::HideArea>& names)
{
    names.Add<SlideListElementHider::HideArea::ListVisibleArea, SlideListElementHider::HideArea::ListCollider>();
}

void SlideListElementHider::Describe(Fields<SlideListElementHider>& fields)
{
    fields.Add<&SlideListElementHider::guiLayerVisible, &SlideListElementHider::guiLayerInvisible, &SlideListElementHider::hideArea,
               &SlideListElementHider::list, &SlideListElementHider::hideOutsideAreaOnly>();
}

void SlideListElementHider::OnCreate()
{
    if (!list)
        list = Get<SlideList>();
    visibleLayer = Layers::Current().Index(guiLayerVisible);
    invisibleLayer = Layers::Current().Index(guiLayerInvisible);
    const Vector3 box = list->BoxCol().size;
    // The size is read once here, so a later SetVisibleArea doesn't change what counts as inside.
    hideAreaSize = hideArea == HideArea::ListCollider ? Vector2{box.x, box.y} : list->VisibleArea();
    On(list->BeginMove, [this] {
        for (const Handle<ListElement>& element : list->Elements())
            element->Object().SetLayerBelow(visibleLayer);
    });
    On(list->FocusChange, &SlideListElementHider::HandleFocusChange);
}

bool SlideListElementHider::IsInArea(const ListElement& element) const
{
    const Vector3 away = element.Position() - list->Position();
    // Two centres may be apart by half of both sizes: with an area of 175 and an element of 50, by
    // up to 112.5. A partly visible element thus counts as inside.
    const Vector2 reach = (hideAreaSize + element.Size()) / 2;
    return list->alignment == Alignment::Horizontal ? std::abs(away.x) <= reach.x : std::abs(away.y) <= reach.y;
}

void SlideListElementHider::HandleFocusChange(ListElement& focused)
{
    // Without hideOutsideAreaOnly, the focused element isn't touched; it keeps the layer that it
    // got from BeginMove or when it was added.
    for (const Handle<ListElement>& element : list->Elements())
        if (hideOutsideAreaOnly)
            element->Object().SetLayerBelow(IsInArea(*element) ? visibleLayer : invisibleLayer);
        else if (element != &focused)
            element->Object().SetLayerBelow(invisibleLayer);
}
}
