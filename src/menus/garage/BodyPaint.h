#pragma once

#include "engine/math/Color.h"
#include "engine/object/SceneObject.h"

#include <memory>

namespace engine
{
class Material;
}

namespace Trevalo
{
/// Gives all of a model that shines in one colour, in its light and dark shades, a material of its own: its colour is then
/// that of the paint. None when nothing is painted so.
std::shared_ptr<engine::Material> SeparatePaint(engine::SceneObject& model, const engine::Color& paint);
}
