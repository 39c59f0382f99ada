#pragma once

#include <memory>

namespace engine
{
class Mesh;

/// Plain bodies to build with, shared by all that show them.
std::shared_ptr<Mesh> BoxMesh();    ///< edges of 1
std::shared_ptr<Mesh> SphereMesh(); ///< diameter of 1
}
