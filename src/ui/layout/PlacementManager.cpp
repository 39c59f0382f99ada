/*
 * Computes where an object must be for its bounds to lie at an edge of the GUI camera's view, and
 * moves it there. An edge becomes a direction of -1, 0 or 1 per axis, and each axis is solved on
 * its own from the camera's position and visible half size. The overlay's manager replaces only
 * the choice of camera, so the same arithmetic serves both. Positions and sizes need a camera;
 * CameraLoaded tells waiting code when to ask again.
 */
#include "PlacementManager.h"

#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Layers.h"
#include "ui/input/DragObserver.h"

#include <algorithm>

namespace Trevalo
{
// OverlayPlacement inherits this, so its CameraLoaded follows the same event.
PlacementManager::PlacementManager() { DragObserver::InstanceLoaded.Add(this, &PlacementManager::HandleInstanceLoaded); }

PlacementManager& PlacementManager::Instance() { return engine::World::Current().Get<PlacementManager>(); }

namespace
{
/// The overlay has a camera of its own, and its own touches.
class OverlayPlacement : public PlacementManager
{
    engine::Handle<engine::Camera> Cam() const override
    {
        // Looked up on each call, so an observer that appears later is used from then on.
        const engine::Handle<DragObserverHXGUI> observer = engine::World::Current().Find<DragObserverHXGUI>();
        return observer ? observer->Cam : engine::Camera::Main();
    }
};
}

PlacementManager& PlacementManager::Of(const engine::SceneObject& object)
{
    // The layer is read on each call, so an object that changes layers also changes managers.
    if (object.Layer() == engine::Layers::Current().Index("Overlay"))
        return engine::World::Current().Get<OverlayPlacement>();
    return Instance();
}

engine::Handle<engine::Camera> PlacementManager::Cam() const
{
    const engine::Handle<DragObserver> observer = DragObserver::Instance();
    return observer ? observer->Cam : engine::Camera::Main();
}

// A screen of 1080 by 1920 gives 1920 here and 1080 as ScreenHeight().
int PlacementManager::ScreenWidth() { return std::max(engine::Screen::Current().width, engine::Screen::Current().height); }

int PlacementManager::ScreenHeight() { return std::min(engine::Screen::Current().width, engine::Screen::Current().height); }

namespace
{
engine::Vector2 VisibleHalf(const engine::Camera& camera)
{
    // The orthographic size is half the visible height: 60 at an aspect of 1.5 gives (90, 60).
    const float size = camera.orthographicSize;
    return {size * engine::Screen::Current().Aspect(), size};
}
}

engine::Vector2 PlacementManager::ScreenWorldSize() const { return VisibleHalf(*Cam()) * 2; }

engine::Vector3 PlacementManager::GetScreenEdgePosition(ScreenEdgePosition screenEdgePosition, Transform transform,
                                                        const Vector3& originPosition, const engine::Bounds& bounds, Vector2 margin,
                                                        bool localPosition, bool insideScreen) const
{
    const Vector2 direction = GetRelativeDirection(screenEdgePosition);
    const engine::Handle<engine::Camera> camera = Cam();
    const Vector2 half = VisibleHalf(*camera);
    // Local positions are measured from zero, which takes the parent to be centred on the camera.
    const Vector3 base = localPosition ? Vector3() : camera->Position();
    // Distance from the centre of the bounds to the object's position. Adding it makes the bounds,
    // not the pivot, meet the edge.
    const Vector3 pivot = transform->Position() - bounds.center;
    // Depth is never placed, so z stays that of the origin.
    Vector3 result = originPosition;
    // For the right edge with middle 0, reach 90, margin 5 and extent 10, inside gives 90 - 5 - 10
    // = 75 and outside 90 + 5 + 10 = 105, before the pivot offset. The left edge mirrors this to
    // -75 and -105.
    const auto place = [&](float& at, float toEdge, float middle, float reach, float away, float extent, float offset) {
        if (toEdge != 0)
            at = middle + toEdge * (insideScreen ? reach - away - extent : reach + away + extent) + offset;
    };
    place(result.x, direction.x, base.x, half.x, margin.x, bounds.extents.x, pivot.x);
    place(result.y, direction.y, base.y, half.y, margin.y, bounds.extents.y, pivot.y);
    return result;
}

engine::Vector3 PlacementManager::SetScreenEdgePosition(ScreenEdgePosition screenEdgePosition, Transform transform,
                                                        const engine::Bounds& bounds, Vector2 margin, bool localPosition) const
{
    // Must be in the same space as the result, because z and undetermined axes are copied from it.
    const Vector3 origin = localPosition ? transform->LocalPosition() : transform->Position();
    const Vector3 place = GetScreenEdgePosition(screenEdgePosition, transform, origin, bounds, margin, localPosition, true);
    localPosition ? transform->SetLocalPosition(place) : transform->SetPosition(place);
    return place;
}

engine::Vector3 PlacementManager::TransformPoint(const Vector3& localPosition) const { return Cam()->Object().PointToWorld(localPosition); }

engine::Vector2 PlacementManager::GetRelativeDirection(ScreenEdgePosition screenEdgePosition)
{
    using enum ScreenEdgePosition;
    switch (screenEdgePosition)
    {
    case TopLeft: return {-1, 1};
    case TopRight: return {1, 1};
    case BottomLeft: return {-1, -1};
    case BottomRight: return {1, -1};
    case Top: return {0, 1};
    case Bottom: return {0, -1};
    case Left: return {-1, 0};
    case Right: return {1, 0};
    // None and NoEdge give no direction, so placing with them leaves the object where it is.
    default: return {};
    }
}

ScreenEdgePosition PlacementManager::GetOppositeEdge(ScreenEdgePosition edge)
{
    using enum ScreenEdgePosition;
    switch (edge)
    {
    case TopLeft: return BottomRight;
    case TopRight: return BottomLeft;
    case BottomLeft: return TopRight;
    case BottomRight: return TopLeft;
    case Top: return Bottom;
    case Bottom: return Top;
    case Left: return Right;
    case Right: return Left;
    // None and NoEdge both end here, so None doesn't survive a round trip.
    default: return NoEdge;
    }
}
}
