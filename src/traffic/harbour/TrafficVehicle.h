#pragma once

#include "TrafficGroup.h"

namespace Trevalo::Traffic
{
/// What TrafficManager and TrafficRaycastManager need of a car.
class TrafficVehicle : public engine::Component
{
public:
    TrafficVehicleType VehicleType = TrafficVehicleType::Car0;
    engine::Handle<Traffic::TrafficPoint> TrafficPoint; ///< on which it was placed

    engine::Event<engine::SceneObject&, Traffic::TrafficPoint&> PathFinished;

    /// Puts it on this point, ready to drive.
    virtual void InitVehicle(DrivingDirection, Traffic::TrafficPoint& point) { TrafficPoint = &point; }
    /// Casts one ray ahead.
    virtual void UpdateRay() {}
};
}
