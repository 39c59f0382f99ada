#pragma once

#include "Joint.h"

namespace engine
{
/// Two bodies stay together as they are.
class FixedJoint : public Joint
{
private:
    void Configure(btGeneric6DofSpring2Constraint& constraint) const override;
};
}
