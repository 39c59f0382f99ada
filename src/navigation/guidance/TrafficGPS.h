#pragma once

#include "LaneRoute.h"
#include "RouteLine.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class Vehicle;
}

namespace Trevalo::Traffic_v2
{
class GPSMarker;

/// The state from which the route follows. A rewind restores it.
struct Guidance
{
    enum class Stage
    {
        OnTheWay,     ///< on the streets, or in a yard on the way to them
        TurningRound, ///< has to turn round in the street; way.toLane: here, ahead, half-way round, in the other lane
        OffStreets,   ///< between the streets and a goal off them
        Arrived,      ///< at the target, or not far from it since
    };

    Stage stage = Stage::OnTheWay;
    Goal missions; ///< the mission's target
    Goal goal;     ///< the current target: the mission's, or one that the player has chosen
    LaneRoute way; ///< to `goal`
    Spot closest;  ///< the vehicle's place when it last changed the route; has no section until the vehicle has reached a street

    bool operator==(const Guidance&) const = default;
};

/// Guides the player over the town's lanes to a target. Tracks the vehicle on the road, and finds a new route when it leaves the old one.
class TrafficGPS : public engine::Component, private Guidance
{
public:
    engine::Event<> onPatchChanged; ///< the route has changed, or there is none any more

    bool firstMatchEnds = false;
    float closestPointSearchDistance = 50;                     ///< metres around a place in which a lane is searched for
    bool useTrafficPoints = false;                             ///< true: uses the lanes of the traffic; false: those for the guidance alone
    int updatePlayerPositionRate = 3;                          ///< frames between updates of the vehicle's place on the road
    std::vector<engine::Handle<GPSMarker>> destinationTargets; ///< markers on the maps
    float arrival = 0;         ///< metres from the target at which the guidance ends, since the player can see what is left to do
    float departure = 0;       ///< metres from the target at which it starts again
    float leftGoal = 0;        ///< the same for a goal off the streets
    float calledBackAfter = 0; ///< metres past a turn-off after which the player is led back; before that they can still make the turn
    float turning = 0;         ///< cost of a U-turn in the street, in metres of detour; more for a long vehicle

    static engine::Handle<TrafficGPS> Instance();
    static void Describe(engine::Fields<TrafficGPS>& fields);

    /// An empty section clears the target. `marked` is the place on the maps, if it is another one. `fromLane` leads from the street to the
    /// target, and can be reached from both lanes.
    void SetTargetPoint(const Section& section, const engine::Vector3& position, std::optional<engine::Vector3> marked = {},
                        std::vector<engine::Vector3> fromLane = {});
    /// Guides the player to a place that they have chosen on a map. If it is the mission's target, that one is restored.
    void ChooseTarget(const engine::Vector3& place);
    /// The mission's target while the player has chosen another one; else empty.
    std::optional<engine::Vector3> MissionsPlace() const;
    /// The place that the player has chosen instead of the mission's target, until they get there.
    std::optional<engine::Vector3> ChosenPlace() const;
    const Guidance& Current() const { return *this; }
    void PutBack(const Guidance& then);
    /// The nearest section to the place; with `checkForLineWidth`, as for the vehicle, only if the place lies on its lane.
    Section FindClosestTrafficPoints(const engine::Vector3& position, bool checkForLineWidth) const;
    /// The nearest spot in a street, however far away.
    Spot FindStreet(const engine::Vector3& position) const { return streets.Nearest(position); }

    bool HasTarget() const { return bool(goal); }
    const engine::Vector3& TargetPosition() const { return way.end.place; }
    const engine::Vector3& MarkedPosition() const { return goal.marked; }
    const RouteLine& Route() const { return route; }
    /// Metres that the vehicle has driven along the route.
    float Progress() const { return progress; }
    /// Metres along the route to the place where the vehicle has to turn round; 0 if it doesn't have to.
    float TurnsRoundAt() const { return stage == Stage::TurningRound ? Distance(way.toLane[0], way.toLane[1]) : 0; }
    /// Metres along the route from which it leads on. Before a U-turn, that is the place beside the vehicle on the way back, since it may
    /// turn sooner.
    float LeadsOnFrom() const { return std::max(progress, 2 * TurnsRoundAt() - progress); }
    /// Metres to the marked place, for all displays: along the streets, but never less than the straight distance.
    float MetresToDrive() const;
    /// Metres along the streets to another place, plus the cost of U-turns. Infinite if there is no route.
    float PriceOfWayTo(const Goal& other) const;
    /// Places along the route, from the vehicle to the target, at the height of the map.
    std::vector<engine::Vector3> PathPoints() const;
    /// Increases with every new route.
    int RouteVersion() const { return routeVersion; }
    /// The lane that the vehicle is on, or was last.
    engine::Handle<TrafficLineGroup> StartGroup() const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void LeadTo(Goal next);
    void LeadAnew();
    Goal FromBothSides(Goal goal) const;
    LaneRoute FindRoute(const Spot& from, const Goal& to) const;
    std::vector<Start> StartsFromYard(const engine::Vector3& place) const;
    std::vector<engine::Vector3> FindPathToLane(const engine::Vector3& place) const;
    Start TurnRound(const Spot& from) const;
    float PriceOfTurning() const;
    void ShowRoute();
    void ShowMarks();

    const engine::Vector3& Destination() const { return goal.fromLane.empty() ? way.end.place : goal.marked; }
    Spot FindSpotOf(const Vehicle& vehicle) const;
    bool Follows(const Vehicle& vehicle, const Spot& here) const;
    void FindClosestTrafficPointsToPlayer();
    bool HasMissedCorner(const Spot& spot) const;
    bool HasStrayed() const;
    bool FollowOffStreet();

    Streets streets;
    RouteLine route;
    float progress = 0;
    bool wasPutBack = false; ///< the route follows in the next frame: a rewind moves the vehicle only after the guidance
    int routeVersion = 0;
    int currentFrame = 0;
    bool isRestart = false; ///< keeps the chosen goal, until the mission sets its own
};
}
