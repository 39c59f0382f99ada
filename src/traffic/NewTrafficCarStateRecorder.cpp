/*
 * Rewinds a traffic car by handing the base recorder pairs of functions, one that reads a value
 * and one that puts it back. OnCreate finds the car below this object. ListValues then registers
 * its flags, its route and the poses of body and wheels, and leaves the road place to ListRoute if
 * the car has a wrapper for it. Once a rewind ends, StopRewind tells the traffic manager whether
 * the car is active, and has the car itself pick up driving from the restored values.
 */
#include "NewTrafficCarStateRecorder.h"

#include "traffic/harbour/RouteWrapperTrafficOld.h"
#include "traffic/town/RouteWrapper.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "traffic/town/TrafficCarVisualUpdate.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"
#include "traffic/town/TrafficManager.h"

using namespace engine;
using namespace Trevalo::Traffic_v2;
using Trevalo::Traffic::RouteWrapperTrafficOld;
using Trevalo::Traffic::TrafficPoint;

namespace Trevalo::GameStateRecording
{
namespace
{
const Registered<NewTrafficCarStateRecorder> registered;

using Way = std::vector<TrafficPointData>;

/// Compares only length and ends, since routes just lose points at the front and grow at the back.
bool AreSame(const Way& a, const Way& b)
{
    const auto same = [](const TrafficPointData& x, const TrafficPointData& y) { return x.pointId == y.pointId && x.lane == y.lane; };
    // Equal sizes mean that both are empty or neither is, so testing `a` alone keeps front() and
    // back() off an empty route.
    return a.size() == b.size() && (a.empty() || (same(a.front(), b.front()) && same(a.back(), b.back())));
}
}

void NewTrafficCarStateRecorder::OnCreate()
{
    // The car may be inactive in its pool at this moment, and a search of active objects alone
    // would miss it.
    car = FindBelow<TrafficCarBehaviour>(Including::Inactive);
    if (const Handle<RouteWrapperTrafficOld> chain = car->Get<RouteWrapperTrafficOld>())
        On(chain->onPathEnd, [this](SceneObject&, TrafficPoint&) { Jump(); }); // most cars then start again elsewhere
}

bool NewTrafficCarStateRecorder::IsThere() const { return car->Object().IsActive() && car->Initialized; }

void NewTrafficCarStateRecorder::ListValues()
{
    Changes([this] { return car->Object().IsActiveSelf(); }, [this](bool active) { car->Object().SetActive(active); });
    Changes<&TrafficCarBehaviour::Initialized, &TrafficCarBehaviour::WaitingOnCrossroad, &TrafficCarBehaviour::OnCrossroad,
            &TrafficCarBehaviour::Crashed, &TrafficCarBehaviour::Triggered, &TrafficCarBehaviour::LastDecisionIndex,
            &TrafficCarBehaviour::Braking, &TrafficCarBehaviour::CarTurnDirection, &TrafficCarBehaviour::CheckForSign,
            &TrafficCarBehaviour::Sign, &TrafficCarBehaviour::SignTime, &TrafficCarBehaviour::roadEndPos>(*car);
    // The lambda keeps its last copy of the route and hands out the same pointer until the route
    // differs, so moments with an unchanged route share one copy. It starts with an empty route
    // rather than null, because AreSame dereferences it.
    Changes(
        [this, last = std::make_shared<const Way>()]() mutable {
            if (!AreSame(*last, car->Route))
                last = std::make_shared<const Way>(car->Route);
            return last;
        },
        [this](const std::shared_ptr<const Way>& way) {
            car->Route = *way;
            // The chain starts again from the last point of the route. An empty route has no last
            // point, so the chain is then left as it is.
            if (const Handle<RouteWrapperTrafficOld> chain = car->Get<RouteWrapperTrafficOld>(); chain && !way->empty())
                chain->InitRoute(way->back());
        });
    if (const Handle<RouteWrapperTraffic_v2> wrapper = car->Get<RouteWrapperTraffic_v2>())
        ListRoute(wrapper);

    // Wheels turn and steer apart from the body, so each adds its own pose. They have to be added
    // before the state is moved into Frames.
    LiveState body(car->Object());
    if (const Handle<TrafficCarVisualUpdate> look = car->Get<TrafficCarVisualUpdate>())
        for (const Handle<SceneObject>& wheel : look->wheelTransforms)
            body.AddPose(*wheel);
    Frames(std::move(body));
}

void NewTrafficCarStateRecorder::ListRoute(const Handle<RouteWrapperTraffic_v2>& wrapper)
{
    Changes<&RouteWrapperTraffic_v2::currentGroupOnPath, &RouteWrapperTraffic_v2::nextCrossroadDirection,
            &RouteWrapperTraffic_v2::lastCrossing, &RouteWrapperTraffic_v2::StartingSpawnPoint,
            &RouteWrapperTraffic_v2::StartingTrafficRoute>(*wrapper);
    // Both lambdas hold the handle by value, since they are called long after the parameter is
    // gone.
    Changes([wrapper] { return wrapper->Place(); }, [wrapper](const RouteWrapperTraffic_v2::RoadPlace& place) { wrapper->PutBack(place); });
}

void NewTrafficCarStateRecorder::StopRewind(float time)
{
    // The base class goes first, and the active flag is read only after it has finished.
    IntervalFrameRecorder::StopRewind(time);
    const bool isActive = car->Object().IsActiveSelf();
    if (const Handle<TrafficManager> manager = TrafficManager::Instance())
        manager->UpdateVehicleStatus(*car, isActive);
    // The manager hears of inactive cars too, but only an active car that had been initialized
    // resumes its drive.
    if (isActive && car->Initialized)
        car->InitAfterTimeRewind();
}
}
