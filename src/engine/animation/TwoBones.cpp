/*
 * Solves a two-bone limb with the law of cosines and works out the rotation that goes with a
 * bone's new direction.
 */
#include "TwoBones.h"

#include <algorithm>
#include <cmath>

namespace engine
{
TwoBones Reach(const TwoBones& bones, const Vector3& target, const Vector3& bend)
{
    const float upper = Distance(bones.root, bones.joint), lower = Distance(bones.joint, bones.end);
    const Vector3 way = target - bones.root;
    // Kept just short of fully stretched or folded, so that the joint still has a side to bend to.
    const float distance = std::clamp(Length(way), std::abs(upper - lower) + 0.001f, (upper + lower) * 0.999f);
    const Vector3 along = Length(way) > 0 ? Normalized(way) : Normalized(bones.end - bones.root);
    const Vector3 side = Normalized(ProjectOnPlane(bend, along));
    // Bones of 0.4 and 0.3 at a distance of 0.5 give 0.32 here and a height of 0.24.
    const float foot = (distance * distance + upper * upper - lower * lower) / (2 * distance); // of the joint, along the line to the target
    const float height = std::sqrt(std::max(upper * upper - foot * foot, 0.0f));
    return {bones.root, bones.root + along * foot + side * height, bones.root + along * distance};
}

Quaternion TurnOfBone(const Vector3& from, const Vector3& bendFrom, const Vector3& to, const Vector3& bendTo)
{
    // Undoes the old orientation first, then applies the new one.
    return Quaternion::Look(to, bendTo) * Inverse(Quaternion::Look(from, bendFrom));
}
}
