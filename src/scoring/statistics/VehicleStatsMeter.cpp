/*
 * Adds up the distance driven forwards and backwards separately and raises an event when a total,
 * including the distance from before the run, enters a higher step of the threshold. OnStart has
 * to run before OnUpdate, since it finds the vehicle and sets the steps already reached.
 */
#include "VehicleStatsMeter.h"

#include "StatisticsManager.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo::Statistics
{
namespace
{
const Registered<VehicleStatsMeter> registered;
}

void VehicleStatsMeter::Describe(Fields<VehicleStatsMeter>& fields)
{
    fields.Add<&VehicleStatsMeter::startDistance, &VehicleStatsMeter::startDistanceReverse,
               &VehicleStatsMeter::distanceNotificationThreshold>();
}

int VehicleStatsMeter::StepOf(float distance) const
{
    return distanceNotificationThreshold > 0 ? int(distance / distanceNotificationThreshold) : 0;
}

void VehicleStatsMeter::OnStart()
{
    vehicle = Get<Vehicle>();
    // Steps from before the run count as signalled: with a start of 250 and a threshold of 100,
    // StepOf gives 2, so the first event comes at 300.
    forwards.lastSignaled = StepOf(startDistance);
    backwards.lastSignaled = StepOf(startDistanceReverse);
    On(vehicle->VehicleCollision, [this](const Contact& contact) {
        ++collisionCount;
        ObstacleCollision.Raise(contact);
    });
    StatisticsManager::Instance().RegisterCarMeter(*this);
}

void VehicleStatsMeter::OnUpdate()
{
    const bool isForwards = vehicle->DrivingDirection() >= 0;
    Way& way = isForwards ? forwards : backwards;
    way.driven += vehicle->Velocity() * GameTime().Delta();
    const float total = way.driven + (isForwards ? startDistance : startDistanceReverse);
    const int step = StepOf(total);
    if (step <= way.lastSignaled)
        return;
    way.lastSignaled = step;
    (isForwards ? DistanceThresholdReached : ReverseDistanceThresholdReached).Raise(total);
}
}
