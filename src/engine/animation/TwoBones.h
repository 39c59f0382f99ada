#pragma once

#include "engine/math/Quaternion.h"

namespace engine
{
/// Two bones of an arm or a leg, from the shoulder or hip to the wrist or ankle.
struct TwoBones
{
    Vector3 root;
    Vector3 joint; ///< elbow or knee
    Vector3 end;
};

/// Moves the end to the target, or as near as the bones reach, and the joint to the side that `bend` points to.
TwoBones Reach(const TwoBones& bones, const Vector3& target, const Vector3& bend);

/// The rotation that takes a bone, with the side to which its joint bends, from one direction to another.
Quaternion TurnOfBone(const Vector3& from, const Vector3& bendFrom, const Vector3& to, const Vector3& bendTo);
}
