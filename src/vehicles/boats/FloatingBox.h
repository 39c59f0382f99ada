#pragma once

#include "engine/math/Quaternion.h"
#include "engine/object/Fields.h"
#include "engine/object/State.h"

namespace Trevalo
{
/// The water around a floating body.
struct WaterState
{
    float level = 0;      ///< world height of its surface
    engine::Vector3 sway; ///< how far the waves shift the point of lift sideways
    float dragFactor = 8; ///< drag under water, relative to air
    engine::Vector3 gravity{0, -9.81f, 0};
};

/// Current pose and motion of a floating body.
struct FloatingPose
{
    engine::Vector3 position;
    engine::Quaternion rotation;
    engine::Vector3 velocity;
    float mass = 1;
};

/// A force on a body, and where it acts.
struct Push
{
    engine::Vector3 force;
    engine::Vector3 at;
};

/// Forces of the water on a body in one physics step.
struct WaterForces
{
    Push lift;
    Push drag;               ///< grows with the square of the speed
    engine::Vector3 central; ///< at the centre of mass: the push against sinking, and the drag that is linear in speed
};

/// A floating box, used for both loose objects and boats.
class FloatingBox
{
public:
    engine::Vector3 size;               ///< along its own axes
    float volume = 9000;                ///< lift when fully under water, per unit of gravity
    engine::Vector3 drag{6, 4, 0.2f};   ///< along its own axes
    float defaultUnderwaterPos = -0.5f; ///< height above the water below which it is pushed up while it sinks
    float underwaterForce = 0;          ///< strength of that push

    static void Describe(engine::Fields<FloatingBox>& fields);
    static void DescribeState(engine::StateFields<FloatingBox>& state) { state.Blended<&FloatingBox::underwaterForceTotal>(); }

    // Results of the last step.
    float waterLevel = 0;
    float distanceFromWaterLevel = 0; ///< of its origin, upwards
    float percentUnderWater = 0;      ///< 0 to 1
    float depth = 0;                  ///< half its height, as it is tilted now
    engine::Vector3 underwaterForceTotal;
    engine::Vector3 dragDirection; ///< its velocity along its own axes
    engine::Vector3 dragForces;    ///< along its own axes
    engine::Vector3 dragAttackPosition;

    WaterForces Step(const FloatingPose& pose, const WaterState& water, float dt);
};
}
