/*
 * Creates rotations from angles, axes or directions, reads them back as angles and blends between
 * them. Look and FromTo cover each other's special cases by way of FromAxes and AngleAxis, and
 * RotateTowards rests on Angle and Slerp, which falls back to Nlerp for close rotations. Results
 * are meant to be unit quaternions, which Inverse and the product with a vector depend on.
 */
#include "Quaternion.h"

#include "Approach.h"

#include <numbers>

namespace engine
{
namespace
{
constexpr float radians = std::numbers::pi_v<float> / 180;

/// From three unit vectors at right angles.
Quaternion FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward)
{
    // The trace equals 4w² − 1. Each branch divides by a component known to be large, since a
    // small one would magnify rounding errors. A half turn about y has trace −1 and takes the
    // third branch: s is 4 and the result is (0, 1, 0, 0).
    const float trace = right.x + up.y + forward.z;
    Quaternion q;
    if (trace > 0)
    {
        const float s = 2 * std::sqrt(trace + 1);
        q = {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, s / 4};
    }
    else if (right.x > up.y && right.x > forward.z)
    {
        const float s = 2 * std::sqrt(1 + right.x - up.y - forward.z);
        q = {s / 4, (up.x + right.y) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    }
    else if (up.y > forward.z)
    {
        const float s = 2 * std::sqrt(1 + up.y - right.x - forward.z);
        q = {(up.x + right.y) / s, s / 4, (forward.y + up.z) / s, (forward.x - right.z) / s};
    }
    else
    {
        const float s = 2 * std::sqrt(1 + forward.z - right.x - up.y);
        q = {(forward.x + right.z) / s, (forward.y + up.z) / s, s / 4, (right.y - up.x) / s};
    }
    return Normalized(q);
}
}

Quaternion Quaternion::Euler(const Vector3& degrees)
{
    const Vector3 half = degrees * (radians / 2);
    const Quaternion aboutX{std::sin(half.x), 0, 0, std::cos(half.x)};
    const Quaternion aboutY{0, std::sin(half.y), 0, std::cos(half.y)};
    const Quaternion aboutZ{0, 0, std::sin(half.z), std::cos(half.z)};
    // The rightmost factor acts first.
    return aboutY * aboutX * aboutZ;
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis)
{
    const float half = degrees * radians / 2;
    const Vector3 v = Normalized(axis) * std::sin(half);
    // A zero axis gives no rotation, rather than a quaternion that isn't of length 1.
    return v == Vector3{} ? Quaternion{} : Quaternion{v.x, v.y, v.z, std::cos(half)};
}

Quaternion Quaternion::Look(const Vector3& forward, const Vector3& up)
{
    const Vector3 z = Normalized(forward);
    if (z == Vector3{})
        return {};
    // Up needs neither unit length nor a right angle to forward; the second cross product below
    // gives the true up.
    const Vector3 x = Normalized(Cross(up, z));
    // Forward is parallel to up, or up is zero, so no sideways direction can be found and the roll
    // is left to FromTo.
    if (x == Vector3{})
        return FromTo(Vector3::Forward(), z);
    return FromAxes(x, Cross(z, x), z);
}

Quaternion Quaternion::FromTo(const Vector3& from, const Vector3& to)
{
    const Vector3 a = Normalized(from);
    const Vector3 b = Normalized(to);
    const float dot = Dot(a, b);
    // Here both the cross product and 1 + dot nearly vanish. The axis crossed with a is chosen so
    // that it isn't close to parallel to it.
    if (dot < -0.999999f) // opposite: any axis at right angles will do
        return AngleAxis(180, std::abs(a.x) < 0.9f ? Cross(a, Vector3::Right()) : Cross(a, Vector3::Up()));
    const Vector3 c = Cross(a, b);
    // This is the half-angle quaternion times 2cos(half), which normalizing removes. At 90 degrees
    // the vector part has length 1 and w is 1, so both become 0.707. A zero vector as input gives
    // no rotation.
    return Normalized(Quaternion{c.x, c.y, c.z, 1 + dot});
}

Vector3 Quaternion::EulerAngles() const
{
    const Vector3 forward = *this * Vector3::Forward();
    const Vector3 right = *this * Vector3::Right();
    const float upOfUp = (*this * Vector3::Up()).y;
    // The cosine of the pitch, never negative, so the pitch stays within 90 degrees of level; −30
    // is then returned as 330.
    const float flat = std::hypot(right.y, upOfUp);
    Vector3 angles;
    angles.x = std::atan2(-forward.y, flat);
    if (flat > 1e-4f)
    {
        angles.y = std::atan2(forward.x, forward.z);
        angles.z = std::atan2(right.y, upOfUp);
    }
    else // looking straight up or down: yaw and roll are the same turn
        angles.y = std::atan2(-right.z, right.x);
    return {WrapAngle(angles.x / radians), WrapAngle(angles.y / radians), WrapAngle(angles.z / radians)};
}

Quaternion Normalized(const Quaternion& q)
{
    const float length = std::sqrt(Dot(q, q));
    return length > 0 ? Quaternion{q.x / length, q.y / length, q.z / length, q.w / length} : Quaternion{};
}

float Angle(const Quaternion& a, const Quaternion& b)
{
    const Quaternion d = Inverse(a) * b;
    // The absolute value folds turns beyond 180 degrees, so 270 reads as 90. Unlike acos, atan2
    // stays precise for tiny angles.
    return 2 * std::atan2(std::hypot(d.x, d.y, d.z), std::abs(d.w)) / radians;
}

Quaternion Nlerp(const Quaternion& from, const Quaternion& to, float factor)
{
    const float t = Clamp01(factor);
    // A quaternion and its negative are the same rotation; flipping the sign picks the nearer of
    // the two.
    const float s = Dot(from, to) < 0 ? -t : t;
    const Quaternion mix{from.x * (1 - t) + to.x * s, from.y * (1 - t) + to.y * s, from.z * (1 - t) + to.z * s,
                         from.w * (1 - t) + to.w * s};
    return Dot(mix, mix) > 0 ? Normalized(mix) : from;
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor)
{
    const float dot = Dot(from, to);
    // Below about 3.6 degrees apart, sin(angle) gets too close to zero to divide by, and a
    // straight blend is as good.
    if (std::abs(dot) > 0.9995f)
        return Nlerp(from, to, factor);
    const float t = Clamp01(factor);
    const float angle = std::acos(std::abs(dot));
    const float a = std::sin((1 - t) * angle) / std::sin(angle);
    const float b = std::sin(t * angle) / std::sin(angle) * (dot < 0 ? -1.0f : 1.0f);
    return Normalized(Quaternion{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b});
}

Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float mostDegrees)
{
    const float angle = Angle(from, to);
    // With 90 degrees to go and 30 allowed, the factor is 1/3. Equal rotations take the first
    // branch, so a step of 0 doesn't divide by zero.
    return angle <= mostDegrees ? to : Slerp(from, to, mostDegrees / angle);
}
}
