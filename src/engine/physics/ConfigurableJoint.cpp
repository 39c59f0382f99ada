/*
 * Translates limits and drives for three directions of movement and three of rotation into a
 * Bullet constraint. The anchor setters store their value and call Change, and Configure fills in
 * the constraint from the current fields.
 */
#include "ConfigurableJoint.h"

#include <BulletDynamics/ConstraintSolver/btGeneric6DofSpring2Constraint.h>

#include <numbers>

namespace engine
{
namespace
{
const Registered<ConfigurableJoint> registered;
}

void JointLimit::Describe(Fields<JointLimit>& fields) { fields.Add<&JointLimit::low, &JointLimit::high>(); }

void JointDrive::Describe(Fields<JointDrive>& fields) { fields.Add<&JointDrive::spring, &JointDrive::damper>(); }

void ConfigurableJoint::Describe(Fields<ConfigurableJoint>& fields)
{
    fields.Base<Joint>()
        .Add("anchor", &ConfigurableJoint::Anchor, &ConfigurableJoint::SetAnchor)
        .Add("connectedAnchor", &ConfigurableJoint::ConnectedAnchor, &ConfigurableJoint::SetConnectedAnchor)
        .Add<&ConfigurableJoint::automaticAnchor>() // after connectedAnchor, whose setter clears it
        .Add<&ConfigurableJoint::axis, &ConfigurableJoint::moveX, &ConfigurableJoint::moveY, &ConfigurableJoint::moveZ,
             &ConfigurableJoint::turnX, &ConfigurableJoint::turnY, &ConfigurableJoint::turnZ, &ConfigurableJoint::moveDrive,
             &ConfigurableJoint::turnDrive>();
}

void ConfigurableJoint::SetAnchor(const Vector3& value)
{
    anchor = value;
    Change();
}

void ConfigurableJoint::SetConnectedAnchor(const Vector3& value)
{
    connectedAnchor = value;
    // An anchor set by hand must not be replaced by a computed one.
    automaticAnchor = false;
    Change();
}

void ConfigurableJoint::Configure(btGeneric6DofSpring2Constraint& constraint) const
{
    constexpr float radians = std::numbers::pi_v<float> / 180;
    // In Bullet's axis order: 0 to 2 move, 3 to 5 turn. The loop's tests of `i < 3` rely on it.
    const JointLimit* limits[] = {&moveX, &moveY, &moveZ, &turnX, &turnY, &turnZ};
    for (int i = 0; i < 6; ++i)
    {
        // Distances pass unchanged. Negated angles swap their ends, so -10 to 30 degrees becomes
        // -30 to 10, in radians.
        if (i < 3)
            constraint.setLimit(i, limits[i]->low, limits[i]->high);
        else // Bullet's angles have the opposite sign
            constraint.setLimit(i, -limits[i]->high * radians, -limits[i]->low * radians);
        const JointDrive& drive = i < 3 ? moveDrive : turnDrive;
        // A damper alone also needs the spring enabled, to slow the motion without pulling it
        // back.
        constraint.enableSpring(i, drive.spring > 0 || drive.damper > 0);
        constraint.setStiffness(i, drive.spring);
        constraint.setDamping(i, drive.damper);
        // The drive pulls towards 0 on every axis, even where the limits don't lie evenly around
        // it.
        constraint.setEquilibriumPoint(i, 0);
    }
}
}
