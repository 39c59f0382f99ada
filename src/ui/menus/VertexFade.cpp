/*
 * Fades a mesh by rewriting its vertex colours. The start colours are read once, both lists are
 * brought to one colour per vertex, and the tween's steps write blends of the two.
 */
#include "VertexFade.h"

#include "engine/math/Approach.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "ui/tweens/Tween.h"

namespace Trevalo
{
std::vector<engine::Color> VertexColors(const std::vector<engine::Color>& given, std::size_t count)
{
    std::vector<engine::Color> colors = given;
    // A longer list is cut to count. An empty one becomes fully transparent, so an empty target
    // means a fade-out.
    colors.resize(count, given.empty() ? engine::Color{0, 0, 0, 0} : given.back());
    return colors;
}

engine::Routine FadeVertexColors(engine::Handle<engine::MeshRenderer> renderer, std::vector<engine::Color> target, float seconds,
                                 bool alphaOnly)
{
    renderer->SetEnabled(true);
    const std::shared_ptr<engine::Mesh> mesh = renderer->SharedMesh();
    const std::vector<engine::Color> start = VertexColors(mesh->Colors(), mesh->Vertices().size());
    target = VertexColors(target, start.size());
    co_await AnimationContainers::Tween(AnimationContainers::TimeMode::RealTime, seconds, [=](float part) {
        std::vector<engine::Color> colors = target;
        // At part 1 the loop is skipped and the copied target is written exactly.
        for (std::size_t i = 0; part < 1 && i < colors.size(); ++i)
            colors[i] =
                alphaOnly ? start[i].WithAlpha(engine::Lerp(start[i].a, target[i].a, part)) : engine::Lerp(start[i], target[i], part);
        mesh->SetColors(colors);
    });
    // The first vertex alone decides, so the mesh needs at least one.
    if (target.front().a == 0)
        renderer->SetEnabled(false);
}
}
