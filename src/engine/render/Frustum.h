#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Matrix4.h"

#include <array>

namespace engine
{
/// The space that a camera or a shadow map covers, within six planes.
class Frustum
{
public:
    /// From the world to −1 to 1 on all axes.
    explicit Frustum(const Matrix4& worldToClip)
    {
        const Matrix4 rows = Transposed(worldToClip);
        for (int i = 0; i < 3; ++i)
        {
            planes[std::size_t(i) * 2] = rows.columns[3] + rows.columns[i];
            planes[std::size_t(i) * 2 + 1] = rows.columns[3] - rows.columns[i];
        }
    }

    /// May also be true for a box just outside a corner.
    bool Touches(const Bounds& box) const
    {
        for (const Vector4& p : planes)
            if (p.x * box.center.x + p.y * box.center.y + p.z * box.center.z + p.w + std::abs(p.x) * box.extents.x +
                    std::abs(p.y) * box.extents.y + std::abs(p.z) * box.extents.z <
                0)
                return false;
        return true;
    }

private:
    std::array<Vector4, 6> planes;
};
}
