/*
 * Makes a scenery point one link of a traffic chain: it gives places along the path to the next
 * point, measures that path and exchanges its settings with level data. The chain's own data
 * passes through ExchangeParameters, a mission's changes through SetLevelParameters, and OnStart
 * keeps a snapshot with which they can be undone. The path functions follow NextTrafficPoint, so
 * that link has to be set before InitPointParameters stores the length.
 */
#include "TrafficPoint.h"

#include "TrafficGroup.h"
#include "TrafficManager.h"
#include "traffic/TrafficUtils.h"

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
const Registered<TrafficPoint> registered;
}

void Describe(Names<VehicleSpawningMode>& names) { names.Add<VehicleSpawningMode::RandomVehicle, VehicleSpawningMode::SpecificVehicle>(); }
void Describe(Names<HandlesLock>& names)
{
    using enum HandlesLock;
    names.Add<AxisX, AxisY, AxisZ, None, RecommendedPosition>();
}
void Describe(Names<TrafficPoint::TrafficPointType>& names)
{
    using enum TrafficPoint::TrafficPointType;
    names.Add<RegularPoint, OptionalSpawnPoint, CertainSpawnPoint>();
}
void Describe(Names<TrafficPoint::PathType>& names) { names.Add<TrafficPoint::PathType::Line, TrafficPoint::PathType::Curve>(); }

void TrafficPoint::Describe(Fields<TrafficPoint>& fields)
{
    fields.Add<&TrafficPoint::pointType, &TrafficPoint::index, &TrafficPoint::group, &TrafficPoint::pathType,
               &TrafficPoint::vehicleSpawningMode, &TrafficPoint::trafficVehicleType, &TrafficPoint::curveData,
               &TrafficPoint::symetricCurve, &TrafficPoint::handlesLock, &TrafficPoint::elementGuid>();
}

void TrafficPoint::OnStart()
{
    // Taken before the point registers, so it holds the settings as they stand at the start.
    // ResetLevelParameters dereferences it and can't be called earlier.
    ofScenery = GetLevelParameters();
    NowOrOnce(bool(TrafficManager::Instance()), TrafficManager::InstanceLoaded,
              [this] { TrafficManager::Instance()->RegisterPoint(*this); });
}

void TrafficPoint::OnDestroy()
{
    // The manager may be gone before its points, and then there is no list to leave.
    if (const Handle<TrafficManager> manager = TrafficManager::Instance())
        manager->RemovePoint(*this);
    NestedLevelElement::OnDestroy();
}

void TrafficPoint::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    // The copy starts from the present handles, so an exchange that leaves it alone writes the
    // same handles back.
    CurveData::Serializable handles = curveData.GetSerializable();
    exchange.Required("index", index)
        .Required("group", group)
        .Required("path", pathType)
        .Optional("curveData", handles)
        .Required("symetricCurve", symetricCurve)
        .Optional("GUID", elementGuid)
        .Optional("handlesLock", handlesLock);
    curveData.SetFromSerializable(handles);
}

Vector3 TrafficPoint::GetPathPoint(float t) const
{
    if (!NextTrafficPoint)
        return Center();
    const Vector3 end = NextTrafficPoint->Center();
    return pathType == PathType::Curve ? TrafficUtils::Bezier3(Center(), end, Center() + curveData.p1, end + curveData.p2, t)
                                       : LerpUnclamped(Center(), end, t);
}

std::vector<Vector3> TrafficPoint::GetPathPoints(float interval) const
{
    // For 0.033 this is int(30.3) = 30, which gives 31 points, both ends included, 1/30 apart. The
    // interval must lie above 0 and not exceed 1, because last is a divisor below.
    const int last = int(1 / interval);
    std::vector<Vector3> points;
    for (int i = 0; i <= last; ++i)
        points.push_back(GetPathPoint(float(i) / float(last)));
    return points;
}

float TrafficPoint::MeasureLength() const
{
    if (!NextTrafficPoint)
        return 0;
    if (pathType == PathType::Line)
        return Distance(Center(), NextTrafficPoint->Center());
    // 30 chords stand for the curve, so the sum falls slightly short of its true length.
    const std::vector<Vector3> points = GetPathPoints(0.033f);
    float length = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
        length += Distance(points[i - 1], points[i]);
    return length;
}

void TrafficPoint::InitPointParameters() { PathLength = MeasureLength(); }

std::shared_ptr<Levels::ElementParameters> TrafficPoint::GetLevelParameters() const
{
    auto parameters = std::make_shared<Levels::ElementParameters>();
    (*parameters)["pointType"] = pointType;
    (*parameters)["vehicleSpawningMode"] = vehicleSpawningMode;
    (*parameters)["trafficVehicleType"] = trafficVehicleType;
    return parameters;
}

void TrafficPoint::SetLevelParameters(Levels::ElementParameters& parameters)
{
    Levels::ParameterExchange exchange(parameters, Levels::ParameterExchange::Direction::Load);
    bool isSpawnPoint = false; // of older files
    // The old flag counts where pointType is missing. If it is absent or false, the point keeps
    // the type it has.
    if (parameters.find("pointType") == parameters.end())
        exchange.Optional("isSpawnPoint", isSpawnPoint);
    if (isSpawnPoint)
        pointType = TrafficPointType::OptionalSpawnPoint;
    exchange.Optional("pointType", pointType)
        .Optional("vehicleSpawningMode", vehicleSpawningMode)
        .Optional("trafficVehicleType", trafficVehicleType);
}
}
