#pragma once

#include "TrafficGroup.h"

namespace Trevalo::Traffic
{
/// What the manager and the rays' scheduler know of a car.
class TrafficVehicle : public engine::Component
{
public:
    TrafficVehicleType VehicleType = TrafficVehicleType::Car0;
    engine::Handle<Traffic::TrafficPoint> TrafficPoint; ///< on which it was placed

    engine::Event<engine::SceneObject&, Traffic::TrafficPoint&> PathFinished;

    /// Puts it on this point, ready to drive.
    virtual void InitVehicle(DrivingDirection, Traffic::TrafficPoint& point) { TrafficPoint = &point; }
    /// One look ahead.
    virtual void UpdateRay() {}
};
}
