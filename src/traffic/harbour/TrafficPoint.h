#pragma once

#include "base/records/CurveData.h"
#include "mission/level/LevelElement.h"
#include "traffic/VehiclePools.h"

namespace Trevalo::Traffic
{
class TrafficGroup;
using Traffic_v2::TrafficVehicleType;

enum class VehicleSpawningMode
{
    RandomVehicle = 0,
    SpecificVehicle = 1,
};
void Describe(engine::Names<VehicleSpawningMode>& names);

/// Has no effect; kept for the scenery files.
enum class HandlesLock
{
    AxisX = 0,
    AxisY = 1,
    AxisZ = 2,
    None = 3,
    RecommendedPosition = 4,
};
void Describe(engine::Names<HandlesLock>& names);

/// A point of a chain, with the path to the next one. Belongs to the scenery; the mission decides whether cars appear on it.
class TrafficPoint : public Levels::NestedLevelElement
{
public:
    enum class TrafficPointType
    {
        RegularPoint = 0,
        OptionalSpawnPoint = 1,
        CertainSpawnPoint = 2,
    };
    enum class PathType
    {
        Line = 0,
        Curve = 1,
    };

    TrafficPointType pointType = TrafficPointType::RegularPoint;
    int index = -1; ///< position in the chain, from 0 without gaps
    int group = 0;  ///< the chain's id
    PathType pathType = PathType::Line;
    Traffic::VehicleSpawningMode vehicleSpawningMode = Traffic::VehicleSpawningMode::RandomVehicle;
    TrafficVehicleType trafficVehicleType = TrafficVehicleType::Car0; ///< for SpecificVehicle
    CurveData curveData;                                              ///< handles of the curve, relative to this point and to the next one
    bool symetricCurve = false;
    Traffic::HandlesLock handlesLock = Traffic::HandlesLock::RecommendedPosition;
    std::string elementGuid; ///< used by missions to refer to it

    // Set by the manager with every mission.
    engine::Handle<TrafficPoint> NextTrafficPoint;
    engine::Handle<TrafficPoint> PreviousTrafficPoint;
    engine::Handle<Traffic::TrafficGroup> TrafficGroup;
    float PathLength = 0; ///< metres to the next point

    static void Describe(engine::Fields<TrafficPoint>& fields);

    engine::Vector3 Center() const { return Position(); }
    /// A place on the path to the next point, t from 0 to 1.
    engine::Vector3 GetPathPoint(float t) const;
    std::vector<engine::Vector3> GetPathPoints(float interval) const;
    void InitPointParameters();

    /// The mission's settings for this point.
    std::shared_ptr<Levels::ElementParameters> GetLevelParameters() const;
    void SetLevelParameters(Levels::ElementParameters& parameters);
    /// Takes back what a mission has set.
    void ResetLevelParameters() { SetLevelParameters(*ofScenery); }

protected:
    void OnStart() override;
    void OnDestroy() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    float MeasureLength() const;

    std::shared_ptr<Levels::ElementParameters> ofScenery; ///< the settings without a mission
};
void Describe(engine::Names<TrafficPoint::TrafficPointType>& names);
void Describe(engine::Names<TrafficPoint::PathType>& names);
}
