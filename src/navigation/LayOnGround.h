#pragma once

#include "engine/math/Vector3.h"

namespace engine
{
class SceneObject;
}

namespace Trevalo
{
/// Lays a marker on the actual ground: squares and grass as high as a kerb, or a sloping beach, would bury it. For a boat it stays on the
/// water.
void LayOnGround(engine::SceneObject& mark, const engine::Vector3& size);
}
