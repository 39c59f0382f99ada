#pragma once

#include <memory>
#include <string>

namespace engine
{
class Material;
class Texture;

/// A white spot that fades towards its edge.
std::shared_ptr<Texture> SoftDot();
/// A shared material with this texture, for renderers that have no material of their own.
std::shared_ptr<Material> SoftDotMaterial(const std::string& shader);
/// For flat things on the ground: opaque in the middle, fading towards the four edges.
std::shared_ptr<Material> SoftBoxMaterial();
}
