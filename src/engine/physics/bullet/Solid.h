#pragma once

#include "engine/physics/Pose.h"

namespace engine
{
/// The mass properties of a solid with density 1.
struct Solid
{
    float volume = 0;
    Vector3 center;
    Vector3 inertia;  ///< about its centre: xx, yy, zz
    Vector3 products; ///< xy, xz, yz, as they stand in the matrix
};

/// The same solid, moved and rotated by a pose.
Solid Placed(const Solid& solid, const Pose& pose);
/// Both solids as one.
Solid operator+(const Solid& a, const Solid& b);
/// The rotation to the solid's principal axes. `inertia` receives the moments about them.
Quaternion PrincipalAxes(const Solid& solid, Vector3& inertia);
}
