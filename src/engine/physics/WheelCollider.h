#pragma once

#include "Hit.h"
#include "Pose.h"
#include "engine/object/Component.h"

#include <optional>

namespace engine
{
class Body;

/// A simple raycast wheel with suspension, for cars that only have to look right. It carries, drives and brakes the nearest body on its
/// object or a parent, and keeps it from sliding sideways.
class WheelCollider : public Component
{
public:
    static constexpr int updateOrder = 1000; ///< after the components that steer it in the same step

    float motorTorque = 0; ///< newton metres; negative: backwards
    float brakeTorque = 0;
    float steerAngle = 0; ///< degrees, without a limit
    float radius = 0.35f;
    float suspensionDistance = 0.3f; ///< how far the wheel can drop below the object's position, its highest point
    float spring = 35000;            ///< newtons per metre
    float damper = 4500;
    float grip = 1; ///< largest force on the road, as a share of the wheel's load

    static void Describe(Fields<WheelCollider>& fields);
    static void DescribeState(StateFields<WheelCollider>& state)
    {
        state.Blended<&WheelCollider::steerAngle, &WheelCollider::travel, &WheelCollider::spin>().Stepped<&WheelCollider::angle>();
    }

    /// The pose of the wheel's centre, for the visible wheel.
    Pose WorldPose() const;
    /// Empty while the wheel is in the air.
    const std::optional<Hit>& Ground() const { return ground; }

protected:
    void OnPhysicsStep() override;

private:
    void Push(Body& body);

    std::optional<Hit> ground;
    float travel = 0; ///< how far the spring is compressed, in metres
    float spin = 0;   ///< radians per second
    float angle = 0;  ///< radians
};
}
