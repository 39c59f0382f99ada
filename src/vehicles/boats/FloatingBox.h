#pragma once

#include "engine/math/Quaternion.h"
#include "engine/object/Fields.h"
#include "engine/object/State.h"

namespace Trevalo
{
/// How the water is where something floats.
struct WaterState
{
    float level = 0;      ///< world height of its surface
    engine::Vector3 sway; ///< how far the waves move what lifts a thing, sideways
    float dragFactor = 8; ///< under water, over that in the air
    engine::Vector3 gravity{0, -9.81f, 0};
};

/// What floats, at this moment.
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

/// What water does to a body in one physics step.
struct WaterForces
{
    Push lift;
    Push drag;               ///< grows with the square of the speed
    engine::Vector3 central; ///< at the centre of mass: against sinking, and the drag that grows with the speed alone
};

/// A box that floats: loose things and boats go by the same rules.
class FloatingBox
{
public:
    engine::Vector3 size;               ///< along its own axes
    float volume = 9000;                ///< lift when wholly under water, for each unit of gravity
    engine::Vector3 drag{6, 4, 0.2f};   ///< along its own axes
    float defaultUnderwaterPos = -0.5f; ///< so far above the water, or deeper, it is pushed up when it sinks
    float underwaterForce = 0;          ///< how strongly

    static void Describe(engine::Fields<FloatingBox>& fields);
    static void DescribeState(engine::StateFields<FloatingBox>& state) { state.Blended<&FloatingBox::underwaterForceTotal>(); }

    // Of the last step.
    float waterLevel = 0;
    float distanceFromWaterLevel = 0; ///< of its origin, up
    float percentUnderWater = 0;      ///< 0 to 1
    float depth = 0;                  ///< of half the box, as it leans
    engine::Vector3 underwaterForceTotal;
    engine::Vector3 dragDirection; ///< its velocity along its own axes
    engine::Vector3 dragForces;    ///< along its own axes
    engine::Vector3 dragAttackPosition;

    WaterForces Step(const FloatingPose& pose, const WaterState& water, float dt);
};
}
