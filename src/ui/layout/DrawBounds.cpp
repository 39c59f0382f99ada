/*
 * Takes over the world bounds of the renderer on its object at start; without a renderer, center
 * and size keep their field values. Late updates can draw the box.
 */
#include "DrawBounds.h"

#include "engine/render/DebugLines.h"
#include "engine/render/Renderer.h"

namespace Trevalo
{
namespace
{
const engine::Registered<DrawBounds> registered;
}

void DrawBounds::Describe(engine::Fields<DrawBounds>& fields)
{
    fields.Add<&DrawBounds::center, &DrawBounds::size, &DrawBounds::drawOnPlay, &DrawBounds::gizmoColorBase,
               &DrawBounds::boundSizeMultiplier>();
}

void DrawBounds::OnStart()
{
    const engine::Handle<engine::Renderer> picture = Get<engine::Renderer>();
    if (!picture)
        return;
    const engine::Bounds seen = picture->WorldBounds();
    // A picture centred at (5, 2) on an object at (4, 2) is stored as (1, 0).
    center = seen.center - Position();
    size = seen.Size();
}

void DrawBounds::OnLateUpdate()
{
    if (!drawOnPlay)
        return;
    engine::DebugLines::matrix = Object().LocalToWorld();
    engine::DebugLines::color = gizmoColorBase;
    engine::DebugLines::Box(engine::Bounds::FromSize(center, size * boundSizeMultiplier));
}
}
