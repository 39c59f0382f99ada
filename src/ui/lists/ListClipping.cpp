/*
 * Clips a list's content in two independent ways. ListClipping polls the list and writes its
 * position and visible area to a set of materials. ListElementClipping adds a clip area to its
 * object and registers the sprite planes of each element the list announces.
 */
#include "ListClipping.h"

#include "ListElement.h"
#include "SlideList.h"
#include "engine/render/Material.h"
#include "engine/sprite/ClipArea.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/SpritePlane.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ListClipping> materials;
const Registered<ListElementClipping> elements;
}

void ListClipping::Describe(Fields<ListClipping>& fields)
{
    fields.Add<&ListClipping::elementMaterials, &ListClipping::list, &ListClipping::shaderPropertyName>();
}

void ListClipping::OnUpdate()
{
    const Vector3 at = list->Position();
    // A list at (3, 4) with a visible area of 20 by 10 gives (3, 4, 20, 10).
    const Vector4 currentVector{at.x, at.y, list->VisibleArea().x, list->VisibleArea().y};
    // Materials are written only after a change, so one that joins elementMaterials later waits
    // for the next change.
    if (currentVector == lastVector)
        return;
    lastVector = currentVector;
    for (const std::shared_ptr<Material>& material : elementMaterials)
        material->SetVector(PropertyId(shaderPropertyName), currentVector);
}

void Describe(Names<ListElementClipping::ClipArea>& names)
{
    names.Add<ListElementClipping::ClipArea::ListVisibleArea, ListElementClipping::ClipArea::ListCollider>();
}

void ListElementClipping::Describe(Fields<ListElementClipping>& fields)
{
    fields.Add<&ListElementClipping::list, &ListElementClipping::hideArea>();
}

void ListElementClipping::OnCreate()
{
    if (!list)
        list = Get<SlideList>();
    clipping = Object().Add<engine::ClipArea>();
    Fit();
    // The collider is measured only once, in the call above.
    if (hideArea == ClipArea::ListVisibleArea)
        On(list->ListVisibleAreaChanged, [this] { Fit(); });
    On(list->ElementAdded, [this](ListElement& element) {
        // Inactive planes are included so that they are already clipped when they get shown.
        for (const Handle<SpritePlane>& plane : element.FindAllBelow<SpritePlane>(Including::Inactive))
            clipping->AddPlane(plane);
    });
}

void ListElementClipping::Fit()
{
    const HitBox& box = list->BoxCol();
    const bool isCollider = hideArea == ClipArea::ListCollider;
    // A collider can lie off the object's centre, while the visible area is taken as centred on
    // it.
    clipping->offset = isCollider ? Vector2{box.center.x, box.center.y} : Vector2{};
    clipping->width = isCollider ? box.size.x : list->VisibleArea().x;
    clipping->height = isCollider ? box.size.y : list->VisibleArea().y;
}
}
