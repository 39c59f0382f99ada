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

/// Shows the arrows that ride with the vehicle on the HUD, as one sees them from behind: up is straight ahead. Beside them
/// stands how far it is.
class WaypointArrowPlate : public engine::Component
{
public:
    static constexpr int updateOrder = 100; ///< after the cameras and the arrows

    engine::Handle<WaypointArrow> arrows;
    engine::Handle<engine::Camera> eye;       ///< sees nothing but them
    engine::Handle<engine::Renderer> picture; ///< shows what it sees
    engine::Handle<engine::TextSprite> distance;
    engine::Handle<engine::SceneObject> back; ///< what they stand on, there as long as they are

    static void Describe(engine::Fields<WaypointArrowPlate>& fields);

    /// "35 m", "1.2 km": in steps, so that it can be read while driving.
    static std::string DistanceText(float metres);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;
};
}
