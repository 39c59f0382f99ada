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
/// Knows the GUI camera and the screen's size in world units, and places objects at the screen's edges.
class PlacementManager : public engine::Living
{
public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;
    using Transform = engine::Handle<engine::SceneObject>;

    PlacementManager();
    static PlacementManager& Instance();
    /// The overlay's manager for objects on its layer, otherwise the game's.
    static PlacementManager& Of(const engine::SceneObject& object);

    engine::Event<> CameraLoaded; ///< a GUI camera has become available

    /// The touch dispatcher's camera, or else the main camera; null if there is neither.
    virtual engine::Handle<engine::Camera> Cam() const;
    /// The longer side of the screen, whichever way it is held.
    static int ScreenWidth();
    static int ScreenHeight();
    Vector2 ScreenWorldSize() const;

    /// Position at which an object with these bounds lies just inside or just outside the screen's edge, with the margin in between. An
    /// axis that the edge doesn't determine keeps the origin's value.
    Vector3 GetScreenEdgePosition(ScreenEdgePosition screenEdgePosition, Transform transform, const Vector3& originPosition,
                                  const engine::Bounds& bounds, Vector2 margin, bool localPosition, bool insideScreen) const;
    Vector3 SetScreenEdgePosition(ScreenEdgePosition screenEdgePosition, Transform transform, const engine::Bounds& bounds, Vector2 margin,
                                  bool localPosition) const;
    /// From the GUI camera's local space to world space.
    Vector3 TransformPoint(const Vector3& localPosition) const;
    static Vector2 GetRelativeDirection(ScreenEdgePosition screenEdgePosition);
    static ScreenEdgePosition GetOppositeEdge(ScreenEdgePosition edge);

private:
    void HandleInstanceLoaded() { CameraLoaded.Raise(); }
};
}
