#include "Util.h"

#include "engine/object/SceneObject.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace Trevalo
{
engine::Bounds Util::CalculateObjectBounds(engine::SceneObject& object)
{
    return CalculateObjectBounds(object.FindAllBelow<engine::Renderer>());
}

engine::Bounds Util::CalculateObjectBounds(const std::vector<engine::Handle<engine::Renderer>>& renderers)
{
    engine::Bounds all;
    for (const engine::Handle<engine::Renderer>& renderer : renderers)
    {
        if (!renderer)
            continue;
        const engine::Bounds one = renderer->WorldBounds();
        if (all.IsEmpty())
            all = one;
        else
            all.Enclose(one);
    }
    return all;
}

void Util::SetMeshColors(engine::Mesh& mesh, const engine::Color& color)
{
    mesh.SetColors(std::vector<engine::Color>(mesh.Vertices().size(), color));
}

engine::Routine Util::WaitForFrames(int n)
{
    if (n > 0)
        co_await engine::EndOfFrame(n);
}
}
