/*
 * Three-dimensional vector arithmetic on plain values, with the axis convention that the named
 * directions spell out. Lengths, distances and comparisons build on Dot, and the compound
 * operators on the simple ones. Functions that need a direction go through Normalized, which is
 * where very short vectors are caught.
 */
#pragma once

#include <algorithm>
#include <cmath>

namespace engine
{
/// x right, y up, z forward; left-handed.
struct Vector3
{
    float x = 0;
    float y = 0;
    float z = 0;

    static constexpr Vector3 One() { return {1, 1, 1}; }
    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }

    // Any index other than 0 and 1 gives z; nothing checks the range.
    constexpr float operator[](int i) const { return i == 0 ? x : i == 1 ? y : z; }
    constexpr float& operator[](int i) { return i == 0 ? x : i == 1 ? y : z; }
    constexpr Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float s) const { return {x * s, y * s, z * s}; }
    // Dividing by zero isn't caught here, so callers test the length first, as Normalized does.
    constexpr Vector3 operator/(float s) const { return {x / s, y / s, z / s}; }
    constexpr Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
    constexpr Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float s) { return *this = *this * s; }
    constexpr Vector3& operator/=(float s) { return *this = *this / s; }
    constexpr bool operator==(const Vector3&) const = default; ///< exact; see Near
};

constexpr Vector3 operator*(float s, const Vector3& v) { return v * s; }
constexpr Vector3 Scale(const Vector3& a, const Vector3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
constexpr float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// Right × Up gives Forward, and Up × Forward gives Right. Swapping the arguments flips the sign,
// and parallel vectors give zero.
constexpr Vector3 Cross(const Vector3& a, const Vector3& b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
constexpr float SquaredLength(const Vector3& v) { return Dot(v, v); }
inline float Length(const Vector3& v) { return std::sqrt(SquaredLength(v)); }
inline float Distance(const Vector3& a, const Vector3& b) { return Length(a - b); }

/// Zero stays zero.
inline Vector3 Normalized(const Vector3& v)
{
    const float length = Length(v);
    // A vector no longer than 0.00001 counts as zero, so callers can compare the result with
    // Vector3{} to detect a missing direction.
    return length > 1e-5f ? v / length : Vector3{};
}

// Comparing squares avoids a root for vectors that are short enough, which come back unchanged.
// (3, 4, 0) limited to 2 becomes (1.2, 1.6, 0).
inline Vector3 ClampLength(const Vector3& v, float most) { return SquaredLength(v) > most * most ? Normalized(v) * most : v; }

// Works on each component separately, so the result can be a corner that is neither a nor b: (1,
// 5, 0) and (2, 3, 0) give (1, 3, 0).
constexpr Vector3 Min(const Vector3& a, const Vector3& b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
constexpr Vector3 Max(const Vector3& a, const Vector3& b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }

/// The part of v along the plane with this unit normal.
constexpr Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal) { return v - normal * Dot(v, normal); }

/// Unsigned, 0 to 180 degrees.
float Angle(const Vector3& a, const Vector3& b);

/// Equal for the game's purposes: less than a hundredth of a millimetre apart.
constexpr bool Near(const Vector3& a, const Vector3& b) { return SquaredLength(a - b) < 1e-10f; }
}
