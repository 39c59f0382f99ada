#pragma once

#include "engine/math/Vector3.h"

namespace engine
{
class SceneObject;
}

namespace Trevalo
{
/// What marks a place. Squares and grass lie as high as a kerb, and beaches slope: it would be buried there. For a boat it floats.
void LayOnGround(engine::SceneObject& mark, const engine::Vector3& size);
}
