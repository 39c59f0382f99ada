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
    /// Which arrows a type of vehicle has, and where.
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
    engine::Color finishArrowColor; ///< also for waypoints that are stops
    float arrowLerpSpeed = 5;
    engine::Handle<engine::SceneObject> carCameraTransform; ///< defaults to the outside camera's
    float fadeDistance = 0;                                 ///< metres from its target where an arrow fades
    bool targetVehicleForArrowPitching = false;             ///< the tilt follows the vehicle's heading, not the arrow's
    bool offsetOnModel = false;
    bool onlyOne = false; ///< shows a single arrow: that of the route or guidance, else the one to the nearest target
    std::vector<ArrowOffset> arrowOffsets;
    int shown = -1; ///< index of the only arrow on the screen, where `onlyOne` is set; rewound, as the choice depends on the last one

    static void Describe(engine::Fields<WaypointArrow>& fields);

    /// Metres from the vehicle to the target of the first arrow; empty if there is no target, if the vehicle has reached it, or while work
    /// at a stop goes on.
    std::optional<float> TargetDistance() const;
    /// Metres to the first arrow's target, along the streets if the guidance leads there. Requires a target.
    float MetresToDrive() const { return MetresTo(Target(*FirstArrow())); }
    /// Metres from the vehicle to a place, measured in the same way.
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
    /// True if the arrow follows the way of the route or the guidance, instead of pointing straight at its target.
    bool IsLed(const ArrowTarget& arrow) const;
    /// The most important arrow; null without a target.
    const ArrowTarget* FirstArrow() const;
    /// The arrow's target. For the route's arrow that is the place chosen on the map, if any, until the player gets there.
    engine::Vector3 Target(const ArrowTarget& arrow) const;
    void Fade(ArrowTarget& arrow) const;
    void Turn(ArrowTarget& arrow);
    /// True if the guidance's arrows on the road lead to the target.
    static bool StreetsLeadTo(const engine::Vector3& target);
    engine::Vector3 WayTo(const engine::Vector3& target);

    ArrowOffset selectedArrowOffset;
    engine::Handle<engine::SceneObject> vehicle;
    std::vector<ArrowTarget> arrows; ///< kept from level to level
    std::size_t arrowsCount = 0;     ///< that this level needs
    bool hasWaypointArrow = false;   ///< the first arrow leads along the route
    bool arrowsHidden = true;
    bool hideFinishArrow = false;
    engine::Vector3 next;        ///< point to drive to next, on the way to the target
    engine::Vector3 nextLeadsTo; ///< target for which `next` was found
    float untilLook = 0;         ///< seconds until `next` is updated
};
}
