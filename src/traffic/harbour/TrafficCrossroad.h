#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo::Traffic
{
class TrafficCarBehaviour;
class TrafficLightCrossroad;

/// Where a car wants to go.
enum class DirectionOnCrossroad
{
    straight = 0,
    left = 1,
    right = 2,
};

/// Lets one car at a time pass, in the order in which they came.
class TrafficCrossroad : public Levels::NestedLevelElement
{
public:
    std::vector<engine::Handle<TrafficCarBehaviour>> carsOnCrossroad; ///< the one that drives, then those that wait

    bool IsEmpty() const { return carsOnCrossroad.empty(); }
    void AddCar(TrafficCarBehaviour& car) { carsOnCrossroad.push_back(&car); }
    void RemoveCar(TrafficCarBehaviour& car);

    void ResetObjectState() override { carsOnCrossroad.clear(); }
};

/// One of the entries to a crossroad with lights. Faces the arriving cars.
class TrafficLightCrossroadHelper : public engine::Component
{
public:
    engine::Handle<TrafficLightCrossroad> trafficLights;
    int pathNo = -1; ///< 1 or 2; entries with the same number have green together

    static void Describe(engine::Fields<TrafficLightCrossroadHelper>& fields) { fields.Add<&TrafficLightCrossroadHelper::pathNo>(); }
    bool CanEnterOnCrossroads(TrafficCarBehaviour& car, DirectionOnCrossroad direction);
};

/// The collider before a crossroad of either kind that the cars' rays hit.
class TrafficCrossroadCollider : public engine::Component
{
public:
    enum class Type
    {
        basic = 0,
        trafficLight = 1,
    };
    engine::Handle<TrafficCrossroad> crossroad;
    engine::Handle<TrafficLightCrossroadHelper> crossroadHelper;
    Type type = Type::basic;

    /// Registers the car. True if it may drive on, else it has to wait.
    bool CanEnterOnCrossroads(TrafficCarBehaviour& car, DirectionOnCrossroad direction);
    void RemoveCar(TrafficCarBehaviour& car);
    /// Exits for a car that came in here.
    std::vector<engine::Handle<TrafficCrossroadCollider>> GetExitingCrossColliderList();

protected:
    void OnCreate() override;
};
}
