/*
 * Decides whether a car may drive onto a crossroad or has to wait, and keeps it listed until
 * RemoveCar. TrafficCrossroadCollider takes the request and passes it to the plain queue or,
 * through TrafficLightCrossroadHelper, to the lights. On the plain kind, a departure lets the next
 * car in.
 */
#include "TrafficCrossroad.h"

#include "TrafficCarBehaviour.h"
#include "TrafficLightCrossroad.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
const Registered<TrafficCrossroad, TrafficLightCrossroadHelper, TrafficCrossroadCollider> registered;
}

void TrafficCrossroad::RemoveCar(TrafficCarBehaviour& car)
{
    const auto found = std::ranges::find(carsOnCrossroad, &car);
    if (found == carsOnCrossroad.end())
        return;
    carsOnCrossroad.erase(found);
    // Whoever is at the front after the erase is told to go; those behind keep waiting.
    if (!carsOnCrossroad.empty())
        carsOnCrossroad.front()->EnterOnCrossway();
}

bool TrafficLightCrossroadHelper::CanEnterOnCrossroads(TrafficCarBehaviour& car, DirectionOnCrossroad direction)
{
    return trafficLights->Ask(car, pathNo, direction);
}

void TrafficCrossroadCollider::OnCreate()
{
    crossroad = Get<TrafficCrossroad>();
    crossroadHelper = Get<TrafficLightCrossroadHelper>();
    // Without a TrafficCrossroad the collider counts as trafficLight and relies on its helper.
    type = crossroad ? Type::basic : Type::trafficLight;
}

bool TrafficCrossroadCollider::CanEnterOnCrossroads(TrafficCarBehaviour& car, DirectionOnCrossroad direction)
{
    if (type == Type::trafficLight)
        return crossroadHelper->CanEnterOnCrossroads(car, direction);
    // Read before AddCar, as the car's own entry would make the queue non-empty: the first car
    // gets true, a second false.
    const bool isFree = crossroad->IsEmpty();
    crossroad->AddCar(car);
    return isFree;
}

void TrafficCrossroadCollider::RemoveCar(TrafficCarBehaviour& car)
{
    if (type == Type::basic)
        crossroad->RemoveCar(car);
    else
        crossroadHelper->trafficLights->RemoveCarInfo(car);
}

std::vector<Handle<TrafficCrossroadCollider>> TrafficCrossroadCollider::GetExitingCrossColliderList()
{
    if (type == Type::basic)
        return {this};
    // With lights, a car may leave by each entry but the one it came in by.
    std::vector<Handle<TrafficCrossroadCollider>> others;
    for (const Handle<TrafficLightCrossroadHelper>& entry : crossroadHelper->trafficLights->crossroadHelpers)
        if (entry != crossroadHelper)
            others.push_back(entry->Get<TrafficCrossroadCollider>());
    return others;
}
}
