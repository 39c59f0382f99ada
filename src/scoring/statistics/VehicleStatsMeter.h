#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Vehicle;
}

namespace Trevalo::Statistics
{
/// Measures how far the player's vehicle drives in a run, and counts its collisions. StatisticsManager adds one to each vehicle.
class VehicleStatsMeter : public engine::Component
{
public:
    float startDistance = 0; ///< metres driven before, for the notifications
    float startDistanceReverse = 0;
    float distanceNotificationThreshold = 0; ///< metres from one notification to the next; 0: none

    engine::Event<float> DistanceThresholdReached; ///< metres
    engine::Event<float> ReverseDistanceThresholdReached;
    engine::Event<const engine::Contact&> ObstacleCollision;

    static void Describe(engine::Fields<VehicleStatsMeter>& fields);

    float Distance() const { return forwards.driven; }
    float DistanceReverse() const { return backwards.driven; }
    int CollisionCount() const { return collisionCount; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    struct Way
    {
        float driven = 0;
        int lastSignaled = 0;
    };
    int StepOf(float distance) const;

    engine::Handle<Vehicle> vehicle;
    Way forwards;
    Way backwards;
    int collisionCount = 0;
};
}
