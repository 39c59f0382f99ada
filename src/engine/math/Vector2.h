/*
 * Two-dimensional vector arithmetic on plain values. The compound operators go through the simple
 * ones, and length, distance and the tolerant comparison all build on Dot.
 */
#pragma once

#include <cmath>

namespace engine
{
struct Vector2
{
    float x = 0;
    float y = 0;

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float s) const { return {x * s, y * s}; }
    /* There is no check for zero here; Normalized tests the length before it divides. */
    constexpr Vector2 operator/(float s) const { return {x / s, y / s}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float s) { return *this = *this * s; }
    /* Compares exactly; Near allows for rounding. */
    constexpr bool operator==(const Vector2&) const = default;
};

constexpr Vector2 operator*(float s, Vector2 v) { return v * s; }
constexpr Vector2 Scale(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
/* Saves the square root where lengths are only compared. */
constexpr float SquaredLength(Vector2 v) { return Dot(v, v); }
inline float Length(Vector2 v) { return std::sqrt(SquaredLength(v)); }
inline float Distance(Vector2 a, Vector2 b) { return Length(a - b); }
inline Vector2 Normalized(Vector2 v)
{
    const float l = Length(v);
    /* Vectors no longer than 0.00001 become zero, as their direction would be mostly rounding
       error. */
    return l > 1e-5f ? v / l : Vector2{};
}
/* The limit is squared too: 1e-10 means a distance of 0.00001. */
constexpr bool Near(Vector2 a, Vector2 b) { return SquaredLength(a - b) < 1e-10f; }
}
