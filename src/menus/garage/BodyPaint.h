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
/// Moves all glossy parts of a model that have one colour, in any shade, to a material of their own: setting its colour repaints them. Null
/// if the model has no such parts.
std::shared_ptr<engine::Material> SeparatePaint(engine::SceneObject& model, const engine::Color& paint);
}
