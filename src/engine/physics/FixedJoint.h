#pragma once

#include "Joint.h"

namespace engine
{
/// Locks two bodies together in their current relative pose.
class FixedJoint : public Joint
{
private:
    void Configure(btGeneric6DofSpring2Constraint& constraint) const override;
};
}
