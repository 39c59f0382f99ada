/*
 * A four-part float vector whose arithmetic and comparisons, exact and tolerant, also work in
 * constant expressions.
 */
#pragma once

namespace engine
{
struct Vector4
{
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    constexpr Vector4 operator+(const Vector4& o) const { return {x + o.x, y + o.y, z + o.z, w + o.w}; }
    constexpr Vector4 operator-(const Vector4& o) const { return {x - o.x, y - o.y, z - o.z, w - o.w}; }
    constexpr Vector4 operator*(float s) const { return {x * s, y * s, z * s, w * s}; }
    constexpr bool operator==(const Vector4&) const = default;
};

constexpr float Dot(const Vector4& a, const Vector4& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
/* Compares the squared distance with the squared tolerance, which spares a square root: vectors
   less than about 1e-5 apart are near. */
constexpr bool Near(const Vector4& a, const Vector4& b) { return Dot(a - b, a - b) < 1e-10f; }
}
