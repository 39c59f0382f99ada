#pragma once

#include "engine/data/Random.h"
#include "engine/math/Vector3.h"

#include <utility>
#include <vector>

namespace Trevalo::TrafficUtils
{
/// In place. No entry stays where it was.
template <class T>
std::vector<T>& ShuffleList(std::vector<T>& list)
{
    for (int left = int(list.size()) - 1; left > 0; --left)
        std::swap(list[left], list[engine::Random().Int(0, left)]);
    return list;
}

/// Maps `t` from the base range to the target range.
float Range(float baseMin, float baseMax, float targetMin, float targetMax, float t);

engine::Vector3 Bezier2(const engine::Vector3& start, const engine::Vector3& end, const engine::Vector3& control, float time);
engine::Vector3 Bezier3(const engine::Vector3& start, const engine::Vector3& end, const engine::Vector3& control1,
                        const engine::Vector3& control2, float time);
/// As a sum of chords; 0 for a step above 1.
float Bezier2Length(const engine::Vector3& start, const engine::Vector3& end, const engine::Vector3& control, float step);
/// The point on the infinite line through `p1` and `p2` that is closest to `p3`.
engine::Vector3 ClosestPointOnLine(const engine::Vector3& p1, const engine::Vector3& p2, const engine::Vector3& p3);
}
