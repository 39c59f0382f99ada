/*
 * Places an object at a screen edge as soon as a GUI camera is available and again on later screen
 * size changes. The bounds come from the hit box or are calculated for the object, and
 * PlacementManager does the arithmetic and moves the object.
 */
#include "CorneredElement.h"

#include "PlacementManager.h"
#include "ScreenChangeHandler.h"
#include "base/util/Util.h"
#include "engine/sprite/HitBox.h"

namespace Trevalo
{
namespace
{
const engine::Registered<CorneredElement> registered;
}

void CorneredElement::Describe(engine::Fields<CorneredElement>& fields)
{
    fields.Add<&CorneredElement::screenEdgePosition, &CorneredElement::margin, &CorneredElement::placeByCollider,
               &CorneredElement::setLocalPosition>();
}

void CorneredElement::OnStart()
{
    PlacementManager& placement = PlacementManager::Of(Object());
    NowOrOnce(bool(placement.Cam()), placement.CameraLoaded, [this] { PlaceOnEdge(); });
    On(ScreenChangeHandler::ScreenSizeChangedForAnimation, &CorneredElement::PlaceOnEdge);
}

void CorneredElement::PlaceOnEdge()
{
    const engine::Handle<engine::HitBox> box = Get<engine::HitBox>();
    const engine::Bounds bounds = placeByCollider && box ? box->WorldBounds() : Util::CalculateObjectBounds(Object());
    PlacementManager::Of(Object()).SetScreenEdgePosition(screenEdgePosition, &Object(), bounds, margin, setLocalPosition);
    wasPlaced = true;
    // Raised after every placement, so listeners hear it again when the screen changes.
    ElementPlaced.Raise();
}
}
