/*
 * Pure arithmetic for traffic paths: mapping between ranges, points on Bezier curves, their
 * length, and the nearest point on a line.
 */
#include "TrafficUtils.h"

#include "engine/math/Approach.h"

using engine::Vector3;

namespace Trevalo::TrafficUtils
{
float Range(float baseMin, float baseMax, float targetMin, float targetMax, float t)
{
    // Avoids dividing by zero. The base range must not be reversed, as std::clamp needs ordered
    // limits.
    if (baseMin == baseMax)
        baseMax += 0.001f;
    return engine::Lerp(targetMin, targetMax, (std::clamp(t, baseMin, baseMax) - baseMin) / (baseMax - baseMin));
}

Vector3 Bezier2(const Vector3& start, const Vector3& end, const Vector3& control, float time)
{
    const float left = 1 - time;
    return start * (left * left) + control * (2 * time * left) + end * (time * time);
}

Vector3 Bezier3(const Vector3& start, const Vector3& end, const Vector3& control1, const Vector3& control2, float time)
{
    // The cubic polynomial, multiplied out by powers of `time`.
    return (((-start + (control1 - control2) * 3 + end) * time + ((start + control2) * 3 - control1 * 6)) * time + (control1 - start) * 3) *
               time +
           start;
}

float Bezier2Length(const Vector3& start, const Vector3& end, const Vector3& control, float step)
{
    float length = 0;
    // The step must be above 0. A rest shorter than a step isn't counted: 0.4 measures the curve
    // up to 0.8.
    if (step <= 1)
        for (float t = 0; t <= 1 - step; t += step)
            length += Distance(Bezier2(start, end, control, t + step), Bezier2(start, end, control, t));
    return length;
}

Vector3 ClosestPointOnLine(const Vector3& p1, const Vector3& p2, const Vector3& p3)
{
    const Vector3 along = Normalized(p2 - p1);
    const Vector3 offset = p1 - p3;
    // For a line from (0,0,0) to (10,0,0) and `p3` at (3,4,0), the dot product is -3 and the
    // result (3,0,0).
    return p3 + offset - along * Dot(offset, along);
}
}
