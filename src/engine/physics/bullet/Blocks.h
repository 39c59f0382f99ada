#pragma once

#include "Triangles.h"

namespace engine
{
/// A mesh taken apart into what it closes off, as the houses of a street, and the skin that is left, as the street itself.
struct Blocks
{
    std::vector<std::vector<Vector3>> solids; ///< each one's corners; all are convex
    Triangles skin;
};

Blocks TakeApart(Triangles mesh);
}
