#pragma once

#include <memory>

namespace engine
{
class Mesh;

/// A cube of one metre around its centre. Each of these meshes is shared by all its users; in files they are "shapes/box", "shapes/sphere",
/// "shapes/square", "shapes/disc" and "shapes/fade".
std::shared_ptr<Mesh> BoxMesh();
/// One metre across.
std::shared_ptr<Mesh> SphereMesh();
/// A flat square of one metre that faces −z like the sprites: the object's scale is its size.
std::shared_ptr<Mesh> SquareMesh();
/// A disc of one metre that faces −z, too.
std::shared_ptr<Mesh> DiscMesh();
/// A square that is opaque at its left edge and fades to nothing at the right one.
std::shared_ptr<Mesh> FadeMesh();
}
