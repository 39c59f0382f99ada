#pragma once

#include "Triangles.h"

namespace engine
{
/// A mesh split into its closed convex parts, such as the houses of a street, and the remaining surface, such as the street itself.
struct Blocks
{
    std::vector<std::vector<Vector3>> solids; ///< the corners of each convex part
    Triangles skin;
};

Blocks TakeApart(Triangles mesh);
}
