/*
 * Translates a ball joint's settings into a Bullet constraint: OwnPlace and OtherAnchor say where
 * it attaches, Configure sets its limits.
 */
#include "CharacterJoint.h"

#include "engine/object/GameClock.h"

#include <BulletDynamics/ConstraintSolver/btGeneric6DofSpring2Constraint.h>

#include <algorithm>
#include <numbers>

namespace engine
{
namespace
{
const Registered<CharacterJoint> registered;
}

void CharacterJoint::Set(const Settings& value)
{
    settings = value;
    Change();
}

Pose CharacterJoint::OwnPlace() const
{
    const Vector3 forward = Cross(settings.axis, settings.swingAxis);
    // The second cross product squares up a slanted swing axis. Parallel axes give a zero
    // `forward`, so only the twist axis is then aligned.
    const Quaternion turn = SquaredLength(forward) > 1e-6f ? Quaternion::Look(forward, Cross(forward, settings.axis))
                                                           : Quaternion::FromTo(Vector3::Right(), settings.axis);
    return {settings.anchor, turn};
}

Vector3 CharacterJoint::OtherAnchor(const Vector3& now) const
{
    // An automatic anchor is also stored, so Now() reports the one in use.
    return settings.autoConfigureConnectedAnchor ? settings.connectedAnchor = now : settings.connectedAnchor;
}

void CharacterJoint::Configure(btGeneric6DofSpring2Constraint& constraint) const
{
    constexpr float radians = std::numbers::pi_v<float> / 180;
    // Equal limits lock the three linear axes, leaving only rotation.
    for (int i = 0; i < 3; ++i)
        constraint.setLimit(i, 0, 0);
    const auto limit = [&](int axis, float low, float high, float bounciness, const JointLimitSpring& spring) {
        // Negating also swaps the ends: -20 to 70 degrees becomes -70 to 20.
        constraint.setLimit(axis, -high * radians, -low * radians); // Bullet's angles have the opposite sign
        constraint.setBounce(axis, bounciness);
        // Softness is the inverse of this: step 0.02, spring 100 and damper 3 give 5, so 0.2. Zero
        // means a hard limit.
        const float firmness = GameClock::Step() * spring.spring + spring.damper;
        constraint.setParam(BT_CONSTRAINT_STOP_CFM, firmness > 0 ? 1 / firmness : 0, axis);
    };
    // An axis takes a single bounciness, so the larger one counts.
    limit(3, settings.lowTwistLimit.limit, settings.highTwistLimit.limit,
          std::max(settings.lowTwistLimit.bounciness, settings.highTwistLimit.bounciness), settings.twistLimitSpring);
    limit(4, -settings.swing1Limit.limit, settings.swing1Limit.limit, settings.swing1Limit.bounciness, settings.swingLimitSpring);
    limit(5, -settings.swing2Limit.limit, settings.swing2Limit.limit, settings.swing2Limit.bounciness, settings.swingLimitSpring);
}
}
