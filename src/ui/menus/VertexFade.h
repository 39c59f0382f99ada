#pragma once

#include "engine/math/Color.h"
#include "engine/object/Routine.h"

#include <vector>

namespace engine
{
class MeshRenderer;
}

namespace Trevalo
{
/// Colours for `count` vertices; the last given one is repeated for the rest.
std::vector<engine::Color> VertexColors(const std::vector<engine::Color>& given, std::size_t count);

/// Fades the mesh's vertex colours to `target` in real time. With `alphaOnly` the other channels change only at the end. Disables the
/// renderer if the result is transparent.
engine::Routine FadeVertexColors(engine::Handle<engine::MeshRenderer> renderer, std::vector<engine::Color> target, float seconds,
                                 bool alphaOnly);
}
