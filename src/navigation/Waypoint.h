#pragma once

#include "mission/level/LevelElement.h"

namespace engine
{
class BoxCollider;
}

namespace Trevalo
{
class WaypointVisual;
}

namespace Trevalo::Waypoints
{
enum class WaypointVisualType
{
    Default = 0,
    Ring = 1,
    Letterbox = 2,
    Column = 3,
    Other = 4, ///< looks like Default
};
void Describe(engine::Names<WaypointVisualType>& names);

/// A place on a level's route, through which the player has to drive. Stands on the ground.
class Waypoint : public Levels::LevelElement
{
public:
    std::string waypointVisualPath = "templates/waypoints/waypoint"; ///< used for Default, and for types without a template of their own
    WaypointVisualType waypointVisualType = WaypointVisualType::Default;
    engine::Handle<engine::SceneObject> beacon; ///< seen from afar while this is the next waypoint; may be missing
    int Index = -1;                             ///< on the route, from 0
    int Group = 0;
    bool IsVisited = false; ///< set by the manager, and by the rewind

    engine::Event<Waypoint&> WaypointVisited; ///< raised at every visit; the manager decides whether it counts

    static void Describe(engine::Fields<Waypoint>& fields);

    const engine::Handle<WaypointVisual>& Visual() const { return waypointVisualInstance; }
    /// 0 hides it, 1 shows it fully.
    virtual void SetActive(float visibility);
    virtual void VisitWaypoint() { WaypointVisited.Raise(*this); }
    virtual void OnBecameActive() {}
    bool IsActiveWaypoint() const;
    /// True if the vehicle has to stop there instead of driving through. Like a goal, a stop is yellow, and green while the vehicle is well
    /// placed.
    virtual bool IsStop() const { return false; }
    /// For stops only; also true before this is the next waypoint.
    virtual bool IsVehicleInside() const { return false; }
    /// Directions for a vehicle that is near but not well placed; else empty.
    virtual std::string WayIn() const { return ""; }
    /// True while the work that the vehicle has stopped for goes on, and it has to stay.
    virtual bool IsBusy() const { return false; }
    /// Whether holding the brake should only brake, and not drive the vehicle out backwards. True already as it comes to a stop there.
    virtual bool KeepsVehicle() const { return IsBusy(); }

    void ResetObjectState() override;

protected:
    void OnStart() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
    virtual void SetupVisual();

    /// Attaches the visual at that position, hidden.
    void PlaceVisual(engine::Handle<WaypointVisual> visual, const engine::Vector3& position);

private:
    engine::Handle<WaypointVisual> waypointVisualInstance;
};
}
