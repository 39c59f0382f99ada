#pragma once

#include "mission/recording/IntervalFrameRecorder.h"

namespace Trevalo::Traffic_v2
{
class TrafficCarBehaviour;
class RouteWrapperTraffic_v2;
}

namespace Trevalo::GameStateRecording
{
/// Rewinds a traffic car: its place on the road, its route and its turn at a crossing, or that it wasn't there. Belongs on the car's
/// parent, which stays active while the car itself is in its pool.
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
