#pragma once

#include "RoadPoint.h"
#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// What a crossing knows of who drives over it.
class TrafficClientBase : public engine::Component
{
public:
    float frontStopOffset = 7; ///< metres that it keeps from where it must stop, counted from its middle

    Direction CarTurnDirection = Direction::Left; ///< at the crossing ahead
    bool Braking = false;                         ///< it will stop at the end of its lane
    engine::Vector3 CarPosition;
    bool WaitingOnCrossroad = false;
    bool OnCrossroad = false;
    float WaitingSince = 0; ///< game time

    static void Describe(engine::Fields<TrafficClientBase>& fields) { fields.Add<&TrafficClientBase::frontStopOffset>(); }

protected:
    void OnCreate() override { CarPosition = Position(); }
};
}
