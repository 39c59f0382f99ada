// Rewind cars that follow chains of points, and the lights on their way. Only files in content/ use them.
#include "mission/recording/IntervalFrameRecorder.h"
#include "traffic/harbour/TrafficCarBehaviour.h"
#include "traffic/harbour/TrafficManager.h"

using namespace engine;
using namespace Trevalo::Traffic;

namespace Trevalo::GameStateRecording
{
namespace
{
/// Belongs on the car's parent, which stays active while the car itself is in its pool.
class TrafficCarStateRecorder : public IntervalFrameRecorder
{
public:
    void StopRewind(float time) override
    {
        IntervalFrameRecorder::StopRewind(time);
        if (const Handle<TrafficManager> manager = TrafficManager::Instance())
            manager->UpdateVehicleStatus(&car->Object(), IsThere());
        if (IsThere())
            car->CalculateWaypointsAfterRecording();
    }

protected:
    void OnCreate() override
    {
        car = FindBelow<TrafficCarBehaviour>(Including::Inactive);
        On(car->PathFinished, [this](SceneObject&, TrafficPoint&) { Jump(); }); // most cars then start again elsewhere
    }
    bool IsThere() const override { return car->Object().IsActiveSelf(); }
    void ListValues() override
    {
        Changes([this] { return car->Object().IsActiveSelf(); }, [this](bool active) { car->Object().SetActive(active); });
        Changes<&TrafficCarBehaviour::TrafficPoint, &TrafficCarBehaviour::carDirection, &TrafficCarBehaviour::analizedTrafficPoint,
                &TrafficCarBehaviour::crashed, &TrafficCarBehaviour::dontMove, &TrafficCarBehaviour::wasTriggered>(*car);
        LiveState state(car->Object());
        for (const Handle<SceneObject>& wheel : car->allWheelsTransform)
            state.AddPose(*wheel);
        Frames(std::move(state));
    }

private:
    Handle<TrafficCarBehaviour> car;
};

/// Rewinds only the lights. After the rewind, cars ask the crossroad again.
class CrossroadStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override { Frames(LiveState(Object())); }
};

const Registered<TrafficCarStateRecorder, CrossroadStateRecorder> registered;
}
}
