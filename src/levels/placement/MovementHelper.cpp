/*
 * Computes the height at which an object rests on the road, and puts it there. Snap keeps the
 * object's local x and z and takes y from the virtual CalculateGroundOffset, so that subclasses
 * can measure by a collider or by the renderers below them. The measurements start from the height
 * of the Road; without a road, the object's present height is the answer.
 */
#include "MovementHelper.h"

#include "engine/data/Log.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Renderer.h"

#include <cmath>

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
const Registered<Road, MovementHelper, FixedHeightMovementHelper, ChildColliderMovementHelper, ColliderMovementHelper,
                 ColliderSphereMovementHelper, ChildRendererMovementHelper>
    registered;

float RoadHeight(float without)
{
    const Handle<Road> road = Road::Instance();
    return road ? road->Object().Position().y : without;
}
}

void MovementHelper::Describe(Fields<MovementHelper>& fields)
{
    fields.Add<&MovementHelper::rendererAnchorOffset, &MovementHelper::gridSizeLocal>();
}

float MovementHelper::Round(float value, float step) { return step == 0 ? 0 : std::nearbyint(value / step) * step; }

void MovementHelper::Snap()
{
    const Vector3 position = Object().LocalPosition();
    Object().SetLocalPosition({position.x, CalculateGroundOffset(), position.z});
}

float MovementHelper::CalculateGroundOffset()
{
    Log().Info("CALC");
    const Handle<Renderer> seen = Get<Renderer>();
    if (!Road::Instance())
        return Object().LocalPosition().y;
    // With the road at 2, a half height of 0.5 and an anchor offset of 0.1, the result is 2.6.
    return RoadHeight(0) + (seen ? seen->WorldBounds().extents.y + rendererAnchorOffset.y : 0);
}

float ChildColliderMovementHelper::CalculateGroundOffset() { return RoadHeight(Object().Position().y); }

float ColliderMovementHelper::CalculateGroundOffset()
{
    const Handle<BoxCollider> box = Get<BoxCollider>();
    if (!box || !Road::Instance())
        return Object().Position().y;
    return RoadHeight(0) + box->Size().y * 0.5f * Object().LocalScale().y - box->Center().y;
}

float ColliderSphereMovementHelper::CalculateGroundOffset()
{
    const Handle<SphereCollider> sphere = Get<SphereCollider>();
    if (!sphere || !Road::Instance())
        return Object().Position().y;
    return RoadHeight(0) + sphere->Radius() * 0.5f * Object().LocalScale().y - sphere->Center().y;
}

float ChildRendererMovementHelper::CalculateGroundOffset()
{
    const Bounds seen = CalculateBounds();
    if (seen.IsEmpty() || !Road::Instance())
        return Object().Position().y;
    // Adds the distance from the object's origin down to the lower edge of its renderers. With the
    // road at 2, the origin at 5 and a box centred at 6 that reaches 1.5 each way, the edge is at
    // 4.5 and the result is 2.5.
    return RoadHeight(0) + Object().Position().y - seen.center.y + seen.extents.y;
}

Bounds ChildRendererMovementHelper::CalculateBounds() const
{
    Bounds all;
    // The first box replaces the empty one. Without renderers the result stays empty, which tells
    // the caller to keep the height.
    for (const Handle<Renderer>& renderer : Object().FindAllBelow<Renderer>())
        all.IsEmpty() ? void(all = renderer->WorldBounds()) : all.Enclose(renderer->WorldBounds());
    return all;
}
}
