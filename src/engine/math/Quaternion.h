#pragma once

#include "Vector3.h"

namespace engine
{
/// A rotation. Euler angles are degrees, applied z, then x, then y.
struct Quaternion
{
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    static Quaternion Euler(const Vector3& degrees);
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3{x, y, z}); }
    static Quaternion AngleAxis(float degrees, const Vector3& axis);
    /// Turns +z to forward and +y as near to up as can be.
    static Quaternion Look(const Vector3& forward, const Vector3& up = Vector3::Up());
    static Quaternion FromTo(const Vector3& from, const Vector3& to);

    /// 0 to 360 on each axis.
    Vector3 EulerAngles() const;

    constexpr Quaternion operator*(const Quaternion& o) const
    {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z, w * o.z + z * o.w + x * o.y - y * o.x,
                w * o.w - x * o.x - y * o.y - z * o.z};
    }
    constexpr Vector3 operator*(const Vector3& v) const
    {
        const Vector3 u{x, y, z};
        const Vector3 t = Cross(u, v) * 2;
        return v + t * w + Cross(u, t);
    }
    constexpr bool operator==(const Quaternion&) const = default;
};

constexpr float Dot(const Quaternion& a, const Quaternion& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
constexpr Quaternion Inverse(const Quaternion& q) { return {-q.x, -q.y, -q.z, q.w}; }
Quaternion Normalized(const Quaternion& q);

/// Degrees between two rotations, 0 to 180.
float Angle(const Quaternion& a, const Quaternion& b);

/// All go the short way. The interpolations clamp the factor; Nlerp to an all-zero quaternion returns `from`.
Quaternion Nlerp(const Quaternion& from, const Quaternion& to, float factor);
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float factor);
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float mostDegrees);
}
