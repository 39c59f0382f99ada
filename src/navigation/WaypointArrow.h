#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"
#include "mission/GameTypes.h"

#include <optional>

namespace engine
{
class Renderer;
class Template;
}

namespace Trevalo
{
class PointOfInterest;
namespace Waypoints
{
class Waypoint;
}

/// Arrows that ride with the vehicle: one to the next waypoint or, when the route is done, to the goal, and one to each
/// point of interest.
class WaypointArrow : public engine::Component
{
public:
    /// Where the arrows ride on a kind of vehicle, and which it has.
    struct ArrowOffset
    {
        VehicleType car = VehicleType::None;
        engine::Vector3 offset;
        float arrowPitch = 0; ///< degrees that an arrow tilts when the camera looks along it
        bool disableArrows = false;
        bool disableWaypointArrow = false;
        bool disablePOIArrows = false;
        bool disableFinishArrow = false;

        static void Describe(engine::Fields<ArrowOffset>& fields);
    };

    std::shared_ptr<engine::Template> arrow;
    engine::Color waypointArrowColor;
    engine::Color poiArrowColor;
    engine::Color finishArrowColor; ///< also of places on the route where one stops
    float arrowLerpSpeed = 5;
    engine::Handle<engine::SceneObject> carCameraTransform; ///< without one: that of the outside camera
    float fadeDistance = 0;                                 ///< metres from its target where an arrow fades
    bool targetVehicleForArrowPitching = false;             ///< the tilt follows the vehicle's heading, not the arrow's
    bool offsetOnModel = false;
    bool onlyOne = false; ///< where there is room for no more: that to where the way leads, else the nearest one
    std::vector<ArrowOffset> arrowOffsets;

    static void Describe(engine::Fields<WaypointArrow>& fields);

    /// Metres from the vehicle to the nearest target that an arrow shows; none when there is nowhere to go, or one is there or has
    /// stopped to help.
    std::optional<float> TargetDistance() const;
    /// The same by the streets, where the arrows on the road lead there.
    float MetresToDrive() const { return MetresTo(Target(*FirstArrow())); }
    /// From the vehicle, counted in the same way.
    static float MetresTo(const engine::Vector3& place);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct ArrowTarget
    {
        engine::Handle<engine::SceneObject> modelTransform;
        engine::Handle<engine::Renderer> modelRenderer;
        engine::Vector3 targetPosition;
        engine::Color arrowColor;
        bool isVisited = false;
    };

    void HandleLevelLoaded();
    void HandleWaypointVisited(bool isVisited);
    void HandlePOIVisited(const PointOfInterest& point);
    void Init();
    const engine::Color& ColorTo(const Waypoints::Waypoint& next) const;
    void AddArrow(const engine::Vector3& target, const engine::Color& color);
    void HideArrows(bool hide);
    /// To the route or goal, or to what the streets lead to: it shows the way there, not the place.
    bool IsLed(const ArrowTarget& arrow) const;
    /// The one to show where there is room for no more. None when there is nowhere to go.
    const ArrowTarget* FirstArrow() const;
    /// The route's arrow leads to the place that the player has chosen on the map, until he is there.
    engine::Vector3 Target(const ArrowTarget& arrow) const;
    void Fade(ArrowTarget& arrow) const;
    void Turn(ArrowTarget& arrow);
    /// The arrows on the road do.
    static bool StreetsLeadTo(const engine::Vector3& target);
    engine::Vector3 WayTo(const engine::Vector3& target);

    ArrowOffset selectedArrowOffset;
    engine::Handle<engine::SceneObject> vehicle;
    std::vector<ArrowTarget> arrows; ///< kept from level to level
    std::size_t arrowsCount = 0;     ///< that this level needs
    bool hasWaypointArrow = false;   ///< the first one
    bool arrowsHidden = true;
    bool hideFinishArrow = false;
    engine::Vector3 next;        ///< on the way to the route's next place
    engine::Vector3 nextLeadsTo; ///< which that was
    float untilLook = 0;         ///< seconds
};
}
