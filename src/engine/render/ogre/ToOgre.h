#pragma once

#include "engine/math/Matrix4.h"

#include <OgreMatrix4.h>

namespace engine
{
/// OGRE's constructor takes a matrix row by row.
inline Ogre::Matrix4 ToOgre(const Matrix4& m)
{
    const auto& [a, b, c, d] = m.columns;
    return {a.x, b.x, c.x, d.x, a.y, b.y, c.y, d.y, a.z, b.z, c.z, d.z, a.w, b.w, c.w, d.w};
}
}
