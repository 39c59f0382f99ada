/*
 * Measures objects, colours meshes and waits for frames. The bounds of an object are those of its
 * solid renderers, which the first overload picks and the second joins.
 */
#include "Util.h"

#include "engine/object/SceneObject.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/sprite/SpritePlane.h"

namespace Trevalo
{
engine::Bounds Util::CalculateObjectBounds(engine::SceneObject& object)
{
    // Not smoke, shadows and the like: they are no part of the thing.
    std::vector<engine::Handle<engine::Renderer>> solid;
    // Only mesh renderers and sprite planes pass; a renderer of another kind fails both casts.
    for (const engine::Handle<engine::Renderer>& renderer : object.FindAllBelow<engine::Renderer>())
        if (dynamic_cast<engine::MeshRenderer*>(renderer.Get()) || dynamic_cast<engine::SpritePlane*>(renderer.Get()))
            solid.push_back(renderer);
    return CalculateObjectBounds(solid);
}

engine::Bounds Util::CalculateObjectBounds(const std::vector<engine::Handle<engine::Renderer>>& renderers)
{
    engine::Bounds all;
    for (const engine::Handle<engine::Renderer>& renderer : renderers)
    {
        // Handles may be empty, and those are skipped.
        if (!renderer)
            continue;
        const engine::Bounds one = renderer->WorldBounds();
        // The first box replaces the empty one instead of being joined to it.
        if (all.IsEmpty())
            all = one;
        else
            all.Enclose(one);
    }
    return all;
}

void Util::SetMeshColors(engine::Mesh& mesh, const engine::Color& color)
{
    // One colour for each vertex, so the vertices must be set first.
    mesh.SetColors(std::vector<engine::Color>(mesh.Vertices().size(), color));
}

engine::Routine Util::WaitForFrames(int n)
{
    if (n > 0)
        co_await engine::EndOfFrame(n);
}
}
