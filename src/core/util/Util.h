#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/object/Routine.h"

#include <vector>

namespace engine
{
class Camera;
class Mesh;
class Renderer;
class SceneObject;
}

namespace Trevalo
{
/// Small helpers of the whole game.
class Util
{
public:
    /// Encloses all mesh renderers of the object and its active children; empty when there is none.
    static engine::Bounds CalculateObjectBounds(engine::SceneObject& object);
    static engine::Bounds CalculateObjectBounds(const std::vector<engine::Handle<engine::Renderer>>& renderers);

    static void SetMeshColors(engine::Mesh& mesh, const engine::Color& color);

    /// To the end of the frame, n times; 0 or less: not at all.
    static engine::Routine WaitForFrames(int n);
};
}
