#pragma once

#include <memory>

namespace engine
{
class Mesh;

/// One by one by one metre around its centre. Each of these is one mesh that all users share; in files they are
/// "shapes/box", "shapes/sphere", "shapes/square", "shapes/disc" and "shapes/fade".
std::shared_ptr<Mesh> BoxMesh();
/// One metre across.
std::shared_ptr<Mesh> SphereMesh();
/// Flat, one by one, seen from −z like the sprites: the object's scale is its size.
std::shared_ptr<Mesh> SquareMesh();
/// Round, one across, likewise.
std::shared_ptr<Mesh> DiscMesh();
/// Such a square that is solid at its left edge and fades to nothing at the right one.
std::shared_ptr<Mesh> FadeMesh();
}
