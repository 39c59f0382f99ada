#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
class Renderer;
class TextSprite;
}

namespace Trevalo
{
class WaypointArrow;

/// Shows the arrows of WaypointArrow on the HUD, with the camera's heading up, and beside them the distance.
class WaypointArrowPlate : public engine::Component
{
public:
    static constexpr int updateOrder = 100; ///< after the cameras and the arrows

    engine::Handle<WaypointArrow> arrows;
    engine::Handle<engine::Camera> eye;       ///< renders nothing but the arrows
    engine::Handle<engine::Renderer> picture; ///< shows what `eye` renders
    engine::Handle<engine::TextSprite> distance;
    engine::Handle<engine::SceneObject> back; ///< plate behind the arrows, shown with them

    static void Describe(engine::Fields<WaypointArrowPlate>& fields);

    /// "35 m", "1.2 km": in steps, so that it can be read while driving.
    static std::string DistanceText(float metres);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDisable() override;
};
}
