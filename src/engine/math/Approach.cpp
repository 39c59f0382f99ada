/*
 * Turns angles along the shorter way and eases values towards a target. The angle functions build
 * on WrapAngle, and the SmoothDamp variants share Damp, which works on numbers and vectors alike
 * and takes the speed limit as a function.
 */
#include "Approach.h"

#include <numbers>

namespace engine
{
float WrapAngle(float degrees)
{
    // fmod keeps the sign, so −30 stays −30 and needs a full turn added to become 330.
    const float angle = std::fmod(degrees, 360.0f);
    const float positive = angle < 0 ? angle + 360 : angle;
    return positive < 360 ? positive : 0; // a tiny negative angle rounds up to 360
}

float DeltaAngle(float from, float to)
{
    // From 350 to 10 the difference of −340 wraps to 20; from 10 to 350 it wraps to 340 and
    // becomes −20. Exactly half a turn stays +180.
    const float delta = WrapAngle(to - from);
    return delta > 180 ? delta - 360 : delta;
}

float LerpAngle(float from, float to, float factor) { return from + DeltaAngle(from, to) * Clamp01(factor); }

namespace
{
template <class T, class Limit>
T Damp(const T& current, T target, T& velocity, float smoothTime, float deltaTime, Limit limit)
{
    if (deltaTime <= 0)
        return current;
    smoothTime = std::max(0.0001f, smoothTime);
    const float omega = 2 / smoothTime;
    const float x = omega * deltaTime;
    // Approximates exp(−x) and stays between 0 and 1, so even a long frame can't make the spring
    // blow up.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const T goal = target;
    const T change = limit(current - target);
    // The spring chases a target no farther away than the limit; goal keeps the real one for the
    // overshoot test.
    target = current - change;
    const T push = (velocity + change * omega) * deltaTime;
    velocity = (velocity - push * omega) * decay;
    const T next = target + (change + push) * decay;
    bool passed;
    if constexpr (std::is_same_v<T, float>)
        passed = (goal - current > 0) == (next > goal);
    else
        passed = Dot(goal - current, next - goal) > 0;
    if (!passed)
        return next;
    velocity = T{};
    return goal;
}
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime, float maxSpeed)
{
    // At speed 10 and smoothTime 0.5, a target 20 away pulls as if it were 5 away.
    const float most = maxSpeed * std::max(0.0001f, smoothTime);
    return Damp(current, target, velocity, smoothTime, deltaTime, [=](float v) { return std::clamp(v, -most, most); });
}

Vector3 SmoothDamp(const Vector3& current, const Vector3& target, Vector3& velocity, float smoothTime, float deltaTime, float maxSpeed)
{
    const float most = maxSpeed * std::max(0.0001f, smoothTime);
    return Damp(current, target, velocity, smoothTime, deltaTime,
                [=](const Vector3& v) { return std::isinf(most) ? v : ClampLength(v, most); });
}

float SmoothDampAngle(float current, float target, float& velocity, float smoothTime, float deltaTime, float maxSpeed)
{
    // The result isn't wrapped: going from 350 to 10 heads for 370.
    return SmoothDamp(current, current + DeltaAngle(current, target), velocity, smoothTime, deltaTime, maxSpeed);
}
}
