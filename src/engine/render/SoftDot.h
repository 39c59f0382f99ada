#pragma once

#include <memory>
#include <string>

namespace engine
{
class Material;
class Texture;

/// A white spot that fades towards its edge.
std::shared_ptr<Texture> SoftDot();
/// A shared material that shows it, for what comes without one of its own.
std::shared_ptr<Material> SoftDotMaterial(const std::string& shader);
/// For what lies flat on the ground: full in the middle, fading towards the four edges.
std::shared_ptr<Material> SoftBoxMaterial();
}
