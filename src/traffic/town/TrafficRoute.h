#pragma once

#include "engine/object/Component.h"
#include "mission/level/LevelElement.h"
#include "traffic/VehiclePools.h"

namespace Trevalo::Traffic_v2
{
class TrafficLineGroup;
struct TrafficPointData;

enum class SpawnType
{
    Certain = 0,  ///< gets its car with the level
    Optional = 1, ///< gets one while the player is near
};
void Describe(engine::Names<SpawnType>& names);

enum class PreferedVehicle
{
    Random = 0,
    Defined = 1,
};
void Describe(engine::Names<PreferedVehicle>& names);

/// Where a car appears on its route.
struct SpawnPoint
{
    int PointId = 0; ///< on the route's first lane
    Traffic_v2::SpawnType SpawnType = Traffic_v2::SpawnType::Certain;
    TrafficVehicleType VehicleType = TrafficVehicleType::Car0;
    Traffic_v2::PreferedVehicle PreferedVehicle = Traffic_v2::PreferedVehicle::Random;
    int RouteId = 0;                        ///< index of its route in the container
    const TrafficPointData* data = nullptr; ///< its lane's own point; null until the routes are resolved

    static void Describe(engine::Fields<SpawnPoint>& fields);
};

enum class RouteType
{
    Inteligent = 0, ///< cars choose their way at each crossing
    Predefined = 1, ///< they follow the list of lanes to its end
};
void Describe(engine::Names<RouteType>& names);

/// What becomes of a car at the end of a predefined route.
enum class RoadEndAction
{
    Despawn = 0,
    Stay = 1,
    Loop = 2, ///< it starts again where it first appeared
};
void Describe(engine::Names<RoadEndAction>& names);

struct TrafficRoute
{
    bool Triggered = false; ///< its cars wait until the player comes
    std::vector<std::string> GroupsGUIDS;
    std::vector<std::shared_ptr<SpawnPoint>> SpawnPoints;
    Traffic_v2::RouteType RouteType = Traffic_v2::RouteType::Inteligent;
    Traffic_v2::RoadEndAction RoadEndAction = Traffic_v2::RoadEndAction::Despawn;
    std::vector<engine::Handle<TrafficLineGroup>> groups; ///< the lanes with these GUIDs

    static void Describe(engine::Fields<TrafficRoute>& fields);

    bool IsOpen() const; ///< cars may begin on it
};

/// The traffic of a mission: its routes, and the lanes that it closes.
class TrafficRouteContainer : public engine::Component
{
public:
    std::vector<std::shared_ptr<TrafficRoute>> routes;
    std::vector<std::string> disabledGroups;

    static void Describe(engine::Fields<TrafficRouteContainer>& fields);

    /// Resolves the lanes of all routes among these, and closes those that the mission disables.
    void CacheRoutes(const std::vector<engine::Handle<TrafficLineGroup>>& groups);
    /// Closes those of these lanes that the mission disables, and opens all others.
    void CloseLanes(const std::vector<engine::Handle<TrafficLineGroup>>& groups) const;
    /// Null when there is none of that number.
    std::shared_ptr<TrafficRoute> Find(int routeId) const;
    /// Describes a fault of the traffic on this map; empty if there is none.
    std::string FindFault(const std::vector<engine::Handle<TrafficLineGroup>>& groups) const;
};

/// Keeps a container's routes in the file of the level.
class TrafficRouteSerializer : public Levels::LevelElement
{
public:
    engine::Handle<TrafficRouteContainer> routeContainer;

    static void Describe(engine::Fields<TrafficRouteSerializer>& fields);
    /// The one that was set, else that of the own object.
    engine::Handle<TrafficRouteContainer> RouteContainer() const;

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
    void ElementParametersLoaded() override;
};
}
