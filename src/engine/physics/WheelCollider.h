#pragma once

#include "Hit.h"
#include "Pose.h"
#include "engine/object/Component.h"

#include <optional>

namespace engine
{
class Body;

/// A simple wheel on a spring, for cars that only have to look right: it casts a ray down from its object, carries the
/// nearest body above, drives, brakes and keeps it from sliding sideways.
class WheelCollider : public Component
{
public:
    static constexpr int updateOrder = 1000; ///< after whoever steers in the same step

    float motorTorque = 0; ///< newton metres; negative: backwards
    float brakeTorque = 0;
    float steerAngle = 0; ///< degrees, without a limit
    float radius = 0.35f;
    float suspensionDistance = 0.3f; ///< from the highest place of the wheel's centre, which is the object's, down
    float spring = 35000;            ///< newtons a metre
    float damper = 4500;
    float grip = 1; ///< the share of its load that it can pass on to the road

    static void Describe(Fields<WheelCollider>& fields);
    static void DescribeState(StateFields<WheelCollider>& state)
    {
        state.Blended<&WheelCollider::steerAngle, &WheelCollider::travel, &WheelCollider::spin>().Stepped<&WheelCollider::angle>();
    }

    /// Of the wheel's centre, to put its picture there.
    Pose WorldPose() const;
    /// None in the air.
    const std::optional<Hit>& Ground() const { return ground; }

protected:
    void OnPhysicsStep() override;

private:
    void Push(Body& body);

    std::optional<Hit> ground;
    float travel = 0; ///< how far the spring is pressed in, metres
    float spin = 0;   ///< radians per second
    float angle = 0;  ///< radians
};
}
