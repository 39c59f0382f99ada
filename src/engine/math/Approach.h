#pragma once

#include "Vector3.h"

#include <algorithm>
#include <cmath>

namespace engine
{
constexpr float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }

template <class T>
constexpr T LerpUnclamped(const T& from, const T& to, float factor)
{
    return from + (to - from) * factor;
}

template <class T>
constexpr T Lerp(const T& from, const T& to, float factor)
{
    return LerpUnclamped(from, to, Clamp01(factor));
}

/// Where value lies between from and to, clamped to 0 to 1; 0 when both are the same.
constexpr float InverseLerp(float from, float to, float value) { return from == to ? 0 : Clamp01((value - from) / (to - from)); }

constexpr float MoveTowards(float from, float to, float step)
{
    return std::abs(to - from) <= step ? to : from + (to < from ? -step : step);
}

inline Vector3 MoveTowards(const Vector3& from, const Vector3& to, float step)
{
    const float distance = Distance(from, to);
    return distance <= step || distance == 0 ? to : from + (to - from) / distance * step;
}

/// Zero counts as positive.
constexpr float Sign(float value) { return value >= 0 ? 1.0f : -1.0f; }

/// The signed shortest turn from one angle to another, −180 to 180 degrees.
float DeltaAngle(float from, float to);

/// Along the shorter way round; the factor is clamped.
float LerpAngle(float from, float to, float factor);

/// An angle as 0 up to, but not including, 360 degrees.
float WrapAngle(float degrees);

/// Follows a target like a critically damped spring: no overshoot, no jump when the target does.
/// The caller keeps the velocity from call to call; smoothTime is about the time to arrive.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime, float maxSpeed = INFINITY);
Vector3 SmoothDamp(const Vector3& current, const Vector3& target, Vector3& velocity, float smoothTime, float deltaTime,
                   float maxSpeed = INFINITY);
float SmoothDampAngle(float current, float target, float& velocity, float smoothTime, float deltaTime, float maxSpeed = INFINITY);
}
