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

/// What the way to the target follows from. It goes back in time with the player.
struct Guidance
{
    enum class Stage
    {
        OnTheWay,     ///< in the streets, or in a yard, from where he is led to them
        TurningRound, ///< in the street, to get back to a corner: there, on, round and over
        OffStreets,   ///< between them and a goal that lies off them
        Arrived,      ///< at the target, or near it since
    };

    Stage stage = Stage::OnTheWay;
    Goal missions; ///< where the mission leads
    Goal goal;     ///< the same, or what the player has chosen
    LaneRoute way; ///< there
    Spot closest;  ///< where the player was when that last changed his way; no section before he has reached a street

    bool operator==(const Guidance&) const = default;
};

/// Guides the player over the town's lanes to a target: knows where on the road the vehicle is, and finds the way anew when
/// it leaves it.
class TrafficGPS : public engine::Component, private Guidance
{
public:
    engine::Event<> onPatchChanged; ///< there is another route, or none

    bool firstMatchEnds = false;
    float closestPointSearchDistance = 50;                     ///< metres around a place in which the road is looked for
    bool useTrafficPoints = false;                             ///< over the cars' lanes; else over those of its own
    int updatePlayerPositionRate = 3;                          ///< frames between looks at where the vehicle is
    std::vector<engine::Handle<GPSMarker>> destinationTargets; ///< on the maps
    float arrival = 0;         ///< metres from the target; there the player sees for himself what is left to do
    float departure = 0;       ///< metres from it where he has left it, and is led there again
    float leftGoal = 0;        ///< likewise, from a goal off the streets
    float calledBackAfter = 0; ///< metres beyond where he was to turn off the street; nearer it he still can
    float turning = 0;         ///< metres of a detour for which nobody would turn round in the street; a long vehicle takes more

    static engine::Handle<TrafficGPS> Instance();
    static void Describe(engine::Fields<TrafficGPS>& fields);

    /// Without a section there is no target. The maps may mark another place; over `fromLane` one gets there from the street, from
    /// both of its sides.
    void SetTargetPoint(const Section& section, const engine::Vector3& position, std::optional<engine::Vector3> marked = {},
                        std::vector<engine::Vector3> fromLane = {});
    /// The player's own target, on a map. Who chooses the mission's has the whole way there again.
    void ChooseTarget(const engine::Vector3& place);
    /// What the maps marked before he chose another one; none while it is the target.
    std::optional<engine::Vector3> MissionsPlace() const;
    /// The place that he chose in its stead, until he is there.
    std::optional<engine::Vector3> ChosenPlace() const;
    const Guidance& Current() const { return *this; }
    void PutBack(const Guidance& then);
    /// The nearest one to the place; `checkForLineWidth`: to the vehicle's, only if that lies on its lane.
    Section FindClosestTrafficPoints(const engine::Vector3& position, bool checkForLineWidth) const;
    /// The nearest one from anywhere, far from all streets too, and its place beside there.
    Spot FindStreet(const engine::Vector3& position) const { return streets.Nearest(position); }

    bool HasTarget() const { return bool(goal); }
    const engine::Vector3& TargetPosition() const { return way.end.place; }
    const engine::Vector3& MarkedPosition() const { return goal.marked; }
    const RouteLine& Route() const { return route; }
    /// Metres that the vehicle has driven along the route.
    float Progress() const { return progress; }
    /// Metres along the route to where the vehicle is to turn round in the street; 0 when it isn't to.
    float TurnsRoundAt() const { return stage == Stage::TurningRound ? Distance(way.toLane[0], way.toLane[1]) : 0; }
    /// Metres along the route to where it leads on from beside the vehicle, which may turn round sooner, too.
    float LeadsOnFrom() const { return std::max(progress, 2 * TurnsRoundAt() - progress); }
    /// To the marked place, as every display says it: over the streets, and never less than straight there.
    float MetresToDrive() const;
    /// Metres over the streets to another place, and what it takes to turn round in them. Infinite when nothing leads there.
    float PriceOfWayTo(const Goal& other) const;
    /// From the vehicle to the target, at the height of the map.
    std::vector<engine::Vector3> PathPoints() const;
    /// Counts the routes.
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
    int routeVersion = 0;
    int currentFrame = 0;
};
}
