/*
 * Stores a box as its centre and half size, and derives the corners whenever a test or a union
 * needs them. Enclose goes through the corners and back to the centre form.
 */
#pragma once

#include "Vector3.h"

namespace engine
{
/// An axis-aligned box. All zeros means empty.
struct Bounds
{
    Vector3 center;
    Vector3 extents; ///< half the size

    // Corners at 2 and 6 give centre 4 and extent 2. The extents turn negative if min exceeds max.
    static constexpr Bounds FromMinMax(const Vector3& min, const Vector3& max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }
    static constexpr Bounds FromSize(const Vector3& center, const Vector3& size) { return {center, size * 0.5f}; }

    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }
    constexpr Vector3 Size() const { return extents * 2; }
    // A box of no size away from the origin is not empty, since its centre differs from zero.
    constexpr bool IsEmpty() const { return *this == Bounds{}; }

    // The qualifier is needed because the member Min hides the free function.
    constexpr void Enclose(const Vector3& point) { *this = FromMinMax(engine::Min(Min(), point), engine::Max(Max(), point)); }
    constexpr void Enclose(const Bounds& o) { *this = FromMinMax(engine::Min(Min(), o.Min()), engine::Max(Max(), o.Max())); }
    constexpr bool Contains(const Vector3& p) const
    {
        const Vector3 a = Min(), b = Max();
        // Points on any face count as inside.
        return p.x >= a.x && p.y >= a.y && p.z >= a.z && p.x <= b.x && p.y <= b.y && p.z <= b.z;
    }
    /// Touching counts.
    constexpr bool Intersects(const Bounds& o) const
    {
        const Vector3 a = Min(), b = Max(), c = o.Min(), d = o.Max();
        return a.x <= d.x && b.x >= c.x && a.y <= d.y && b.y >= c.y && a.z <= d.z && b.z >= c.z;
    }
    constexpr bool operator==(const Bounds&) const = default;
};
}
