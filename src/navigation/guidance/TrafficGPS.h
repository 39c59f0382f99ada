#pragma once

#include "RouteLine.h"
#include "engine/object/Component.h"
#include "traffic/town/TrafficQuadTree.h"

#include <memory>
#include <optional>

namespace Trevalo::Traffic_v2
{
class GPSMarker;

/// What the way to the target follows from. It goes back in time with the player.
struct Guidance
{
    /// A stretch of road between two neighbouring points, or over a crossing.
    struct Section
    {
        const TrafficPointData* from = nullptr;
        const TrafficPointData* to = nullptr;

        explicit operator bool() const { return from; }
        bool operator==(const Section&) const = default;
    };

    std::vector<engine::Vector3> wayOut; ///< of a yard, from where he was to the first street
    Section entry;                       ///< where he will reach that
    bool turnsRound = false;             ///< the way out is one to the street's other side: there, on, round and over
    Section closest;                     ///< where the player is; none before he has reached a street
    Lanes path;
    Section ownSide; ///< of its street, where the target is
    engine::Vector3 ownPosition;
    Section target; ///< there, or across the street, where he comes along
    engine::Vector3 targetPosition;
    std::vector<engine::Vector3> wayOn; ///< from there to what lies off the streets
    engine::Vector3 markedPosition;     ///< on the maps
    bool isPlayerDrivingUpstream = false;
    bool hasArrived = false; ///< at the target, or near it since

    bool operator==(const Guidance&) const = default;
};

/// Guides the player over the town's lanes to a target: knows where on the road the vehicle is, and finds the way anew when
/// it leaves it.
class TrafficGPS : public engine::Component, private Guidance
{
public:
    using Guidance::Section;

    engine::Event<> onPatchChanged; ///< there is another route, or none, or a part of it lies behind

    bool firstMatchEnds = false;
    float closestPointSearchDistance = 50;                     ///< metres around a place in which the road is looked for
    bool useTrafficPoints = false;                             ///< over the cars' lanes; else over those of its own
    int updatePlayerPositionRate = 3;                          ///< frames between looks at where the vehicle is
    std::vector<engine::Handle<GPSMarker>> destinationTargets; ///< on the maps

    static engine::Handle<TrafficGPS> Instance();
    static void Describe(engine::Fields<TrafficGPS>& fields);

    /// Without a section there is no target. The maps may mark another place; over `wayOn` one gets there from the street, from
    /// both of its sides.
    void SetTargetPoint(const Section& section, const engine::Vector3& position, std::optional<engine::Vector3> marked = {},
                        std::vector<engine::Vector3> wayOn = {});
    /// The player's own target, on a map. Who chooses the mission's has the whole way there again.
    void ChooseTarget(const engine::Vector3& place);
    /// What the maps marked before he chose another one; none while it is the target.
    std::optional<engine::Vector3> MissionsPlace() const;
    const Guidance& Current() const { return *this; }
    void PutBack(const Guidance& then);
    /// The nearest one to the place; `checkForLineWidth`: only if the place lies on its lane.
    Section FindClosestTrafficPoints(const engine::Vector3& position, bool checkForLineWidth) const;
    /// The nearest one from anywhere, far from all streets too, and its place beside there.
    std::pair<Section, engine::Vector3> FindStreet(const engine::Vector3& position) const { return FindLane(position, {}); }

    bool HasTarget() const { return bool(target); }
    const engine::Vector3& TargetPosition() const { return targetPosition; }
    const engine::Vector3& MarkedPosition() const { return markedPosition; }
    const RouteLine& Route() const { return route; }
    /// Metres that the vehicle has driven along the route.
    float Progress() const { return progress; }
    /// Metres along the route to where the vehicle is to turn round in the street; 0 when it isn't to.
    float TurnsRoundAt() const { return turnsRound && entry ? Distance(wayOut[0], wayOut[1]) : 0; }
    /// Metres along the route to where it leads on from beside the vehicle, which may turn round sooner, too.
    float LeadsOnFrom() const { return std::max(progress, 2 * TurnsRoundAt() - progress); }
    /// From the vehicle to the target, at the height of the map.
    std::vector<engine::Vector3> PathPoints() const;
    /// Counts the routes.
    int RouteVersion() const { return routeVersion; }
    bool IsPlayerOnCrossroad() const;
    /// The lane that the vehicle is on, or was last.
    engine::Handle<TrafficLineGroup> StartGroup() const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Way
    {
        Lanes lanes;
        Section start, end;
        engine::Vector3 goal; ///< beside its end
        float cost = INFINITY; ///< metres, and what turning round counts
    };

    struct Target
    {
        Section section;
        engine::Vector3 position, marked;
        std::vector<engine::Vector3> wayOn;
    };

    void HandleLevelLoaded();
    void BuildTrafficQuadTree();
    std::pair<Section, engine::Vector3> FindLane(const engine::Vector3& position, const engine::Vector3& against) const;
    void Advance(float along);
    bool FollowWayOn();
    bool HasPassed(const Section& section, const engine::Vector3& place) const;
    Lanes FindWayTo(const Section& end, const Section& start, bool hasPassed) const;
    Way FindWay(const Section& start, const engine::Vector3& place) const;
    float PriceOfTurning() const;
    bool DrivesOn() const;
    bool HasPassedTurningPlace() const;
    engine::Vector3 FindTurningPlace() const;
    void LeadBackIfShorter(Way& way, bool isTold);
    Way FindWayFromYard();
    std::vector<engine::Vector3> FindWayOut() const;
    void FollowWayOut();
    Section FindSectionOf(const engine::SceneObject& vehicle) const;
    void FindClosestTrafficPointsToPlayer();
    bool IsOnRoute(const Section& section) const;
    void FindRoute();
    void ShowRoute();
    void ShowMarks();

    Lanes lanes; ///< that it uses
    std::unique_ptr<TrafficQuadTree> trafficQuadTree;
    std::vector<engine::Vector3> crossings; ///< as (x, z), with the half width of each in y
    Target missions;                        ///< where the mission leads
    RouteLine route;
    float progress = 0;
    int routeVersion = 0;
    int currentFrame = 0;
    bool isOnWayOn = false;
    bool hadPassed = false; ///< where one turns off, when the route was found
};
}
