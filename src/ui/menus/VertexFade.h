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
/// The colours for a mesh of so many vertices; the last one given serves the rest.
std::vector<engine::Color> VertexColors(const std::vector<engine::Color>& given, std::size_t count);

/// Leads the mesh's vertex colours to others, in real time. With `alphaOnly` the shade stays until the end. What has become
/// transparent is switched off.
engine::Routine FadeVertexColors(engine::Handle<engine::MeshRenderer> renderer, std::vector<engine::Color> target, float seconds,
                                 bool alphaOnly);
}
