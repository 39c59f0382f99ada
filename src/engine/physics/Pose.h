/*
 * Rigid transforms that turn first and then move, for changing between local and outer
 * coordinates.
 */
#pragma once

#include "engine/math/Quaternion.h"

namespace engine
{
/// Position and rotation, without scale.
struct Pose
{
    Vector3 position;
    Quaternion rotation;

    constexpr Vector3 Point(const Vector3& local) const { return position + rotation * local; }
    constexpr Vector3 ToLocal(const Vector3& point) const { return engine::Inverse(rotation) * (point - position); }
    // The right-hand pose applies first: (a * b).Point(p) equals a.Point(b.Point(p)).
    constexpr Pose operator*(const Pose& o) const { return {Point(o.position), rotation * o.rotation}; }
    constexpr bool operator==(const Pose&) const = default;
};

constexpr Pose Inverse(const Pose& pose)
{
    const Quaternion back = Inverse(pose.rotation);
    // Solves point = position + rotation * local for local, hence the position turned back and
    // negated.
    return {back * -pose.position, back};
}
}
