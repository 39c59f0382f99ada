#pragma once

#include "engine/physics/Pose.h"

namespace engine
{
/// How a solid of density 1 resists being moved and turned.
struct Solid
{
    float volume = 0;
    Vector3 center;
    Vector3 inertia;  ///< about its centre: xx, yy, zz
    Vector3 products; ///< xy, xz, yz, as they stand in the matrix
};

/// The same solid, seen from where it is placed.
Solid Placed(const Solid& solid, const Pose& pose);
/// Two that belong together.
Solid operator+(const Solid& a, const Solid& b);
/// Turns to the axes about which the solid has no products, and gives its inertia about these.
Quaternion PrincipalAxes(const Solid& solid, Vector3& inertia);
}
