#pragma once

#include "ScreenEdgePosition.h"
#include "engine/math/Bounds.h"
#include "engine/math/Vector2.h"
#include "engine/object/Event.h"
#include "engine/object/Handle.h"

namespace engine
{
class Camera;
class SceneObject;
}

namespace Trevalo
{
/// Knows the GUI camera and the screen's size in world units, and where a thing must stand to touch the screen's edge.
class PlacementManager : public engine::Living
{
public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;
    using Transform = engine::Handle<engine::SceneObject>;

    PlacementManager();
    static PlacementManager& Instance();
    /// That of the overlay for what stands on its layer.
    static PlacementManager& Of(const engine::SceneObject& object);

    engine::Event<> CameraLoaded; ///< a GUI camera is there, or a new one

    /// That of the touch dispatcher, else the main camera; none when there is neither.
    virtual engine::Handle<engine::Camera> Cam() const;
    /// The longer side of the screen, whichever way it is held.
    static int ScreenWidth();
    static int ScreenHeight();
    Vector2 ScreenWorldSize() const;

    /// Where an object with these bounds touches the edge from inside, or waits just beyond it. The margin keeps it away
    /// from the edge. On the axis that the edge leaves free it keeps the origin.
    Vector3 GetScreenEdgePosition(ScreenEdgePosition screenEdgePosition, Transform transform, const Vector3& originPosition,
                                  const engine::Bounds& bounds, Vector2 margin, bool localPosition, bool insideScreen) const;
    Vector3 SetScreenEdgePosition(ScreenEdgePosition screenEdgePosition, Transform transform, const engine::Bounds& bounds, Vector2 margin,
                                  bool localPosition) const;
    /// From the GUI camera's own space.
    Vector3 TransformPoint(const Vector3& localPosition) const;
    static Vector2 GetRelativeDirection(ScreenEdgePosition screenEdgePosition);
    static ScreenEdgePosition GetOppositeEdge(ScreenEdgePosition edge);

private:
    void HandleInstanceLoaded() { CameraLoaded.Raise(); }
};
}
