#pragma once

#include "mission/recording/IntervalFrameRecorder.h"

namespace Trevalo::Traffic_v2
{
class TrafficCarBehaviour;
class RouteWrapperTraffic_v2;
}

namespace Trevalo::GameStateRecording
{
/// Takes a car of the traffic back: on the road where it was, with its way and its place at a crossing, or off it. Stands on
/// the object around the car, which stays while the car itself is in its pool.
class NewTrafficCarStateRecorder : public IntervalFrameRecorder
{
public:
    void StopRewind(float time) override;

protected:
    void OnCreate() override;
    void ListValues() override;
    bool IsThere() const override;

private:
    void ListRoute(const engine::Handle<Traffic_v2::RouteWrapperTraffic_v2>& wrapper);

    engine::Handle<Traffic_v2::TrafficCarBehaviour> car;
};
}
