#pragma once

#include "RoadPoint.h"
#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// What a crossing needs to know of a car.
class TrafficClientBase : public engine::Component
{
public:
    float frontStopOffset = 7; ///< metres from the car's middle at which it stops before an obstacle or a line

    Direction CarTurnDirection = Direction::Left; ///< at the crossing ahead
    bool Braking = false;                         ///< it will stop at the end of its lane
    engine::Vector3 CarPosition;
    bool WaitingOnCrossroad = false;
    bool OnCrossroad = false;
    float WaitingSince = 0; ///< game time at which it began to wait

    static void Describe(engine::Fields<TrafficClientBase>& fields) { fields.Add<&TrafficClientBase::frontStopOffset>(); }

protected:
    void OnCreate() override { CarPosition = Position(); }
};
}
