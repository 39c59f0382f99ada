/*
 * Sets the lower and upper limit of all six axes to 0, so that no movement or rotation is left.
 */
#include "FixedJoint.h"

#include <BulletDynamics/ConstraintSolver/btGeneric6DofSpring2Constraint.h>

namespace engine
{
namespace
{
const Registered<FixedJoint> registered;
}

void FixedJoint::Configure(btGeneric6DofSpring2Constraint& constraint) const
{
    for (int axis = 0; axis < 6; ++axis)
        constraint.setLimit(axis, 0, 0);
}
}
