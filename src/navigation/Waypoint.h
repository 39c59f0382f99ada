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
    std::string waypointVisualPath = "templates/waypoints/waypoint"; ///< for Default, and what has no template of its own
    WaypointVisualType waypointVisualType = WaypointVisualType::Default;
    engine::Handle<engine::SceneObject> beacon; ///< leads there from afar while it is the next place; may be missing
    int Index = -1;                             ///< on the route, from 0
    int Group = 0;
    bool IsVisited = false; ///< written by the manager, and by who turns back time

    engine::Event<Waypoint&> WaypointVisited; ///< it says so itself; whether it counts, the manager decides

    static void Describe(engine::Fields<Waypoint>& fields);

    const engine::Handle<WaypointVisual>& Visual() const { return waypointVisualInstance; }
    /// 0 hides it, 1 shows it fully.
    virtual void SetActive(float visibility);
    virtual void VisitWaypoint() { WaypointVisited.Raise(*this); }
    virtual void OnBecameActive() {}
    bool IsActiveWaypoint() const;
    /// One has to stand there, instead of driving through. Like a goal it is yellow, and green while one stands right.
    virtual bool IsStop() const { return false; }
    /// At a stop, also while its turn hasn't come.
    virtual bool IsVehicleInside() const { return false; }
    /// Tells a driver who stands near it, but not well, which way to go; empty for all others.
    virtual std::string WayIn() const { return ""; }
    /// What the vehicle has stopped for goes on: it is to stay where it is.
    virtual bool IsBusy() const { return false; }

    void ResetObjectState() override;

protected:
    void OnStart() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
    virtual void SetupVisual();

    /// Puts it there, hidden.
    void PlaceVisual(engine::Handle<WaypointVisual> visual, const engine::Vector3& position);

private:
    engine::Handle<WaypointVisual> waypointVisualInstance;
};
}
