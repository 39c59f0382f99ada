/*
 * Colours and fades a group of renderers that mark a waypoint, and stretches the mark to a wanted
 * size. OnCreate measures the unscaled bounds and records each renderer's default colour; later
 * calls derive scale and tint from these. Colour and visibility are stored separately, so that a
 * change of colour keeps the current fading.
 */
#include "ParticleWaypointVisual.h"

#include "base/util/Util.h"
#include "engine/render/Renderer.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ParticleWaypointVisual> registered;
// Stands for a default colour that hasn't been set.
const engine::Color none{0, 0, 0, 0};
}

void ParticleWaypointVisual::Describe(Fields<ParticleWaypointVisual>& fields)
{
    fields.Add<&ParticleWaypointVisual::renderers, &ParticleWaypointVisual::defaultColor, &ParticleWaypointVisual::allowColorChanges,
               &ParticleWaypointVisual::overrideDefaultMaterialColor, &ParticleWaypointVisual::materialColorPorperty>();
}

void ParticleWaypointVisual::OnCreate()
{
    // Comes before the measuring, as Size and StretchTo treat the bounds as those at scale 1.
    Object().SetLocalScale(Vector3::One());
    startingBounds = Util::CalculateObjectBounds(Object());
    if (renderers.empty())
        renderers = FindAllBelow<Renderer>(Including::Inactive);
    InitMaterials();
}

void ParticleWaypointVisual::InitMaterials()
{
    // Rebuilt in the order of `renderers`, since Tint uses one index for both lists.
    defaultColors.clear();
    for (const Handle<Renderer>& renderer : renderers)
    {
        const std::shared_ptr<Material> material = renderer->SharedMaterial();
        defaultColors.push_back(overrideDefaultMaterialColor || !material ? defaultColor : material->Color(materialColorPorperty));
    }
    if (defaultColor == none && !defaultColors.empty())
        defaultColor = color = defaultColors.front();
}

Vector3 ParticleWaypointVisual::Size() const { return Scale(startingBounds.extents * 2, Object().LocalScale()); }

void ParticleWaypointVisual::StretchTo(const Vector3& value)
{
    const Vector3 size = startingBounds.Size();
    const Vector3 old = Object().LocalScale();
    // An axis without extent, such as the height of a flat mark, keeps its scale, which avoids a
    // division by 0. A mark 2 metres wide stretched to 5 gets 2.5.
    Object().SetLocalScale(
        {size.x > 0 ? value.x / size.x : old.x, size.y > 0 ? value.y / size.y : old.y, size.z > 0 ? value.z / size.z : old.z});
}

void ParticleWaypointVisual::SetPosition(const Vector3& value) { Object().SetPosition(value + Vector3::Up() * 0.05f); }

void ParticleWaypointVisual::SetVisibility(float value)
{
    visibility = std::clamp(value, 0.0f, 1.0f);
    for (std::size_t i = 0; i < renderers.size(); ++i)
        Tint(i, allowColorChanges && color != defaultColor ? color : defaultColors[i], value);
}

void ParticleWaypointVisual::SetColor(const engine::Color& value)
{
    color = value;
    if (allowColorChanges)
        for (std::size_t i = 0; i < renderers.size(); ++i)
            Tint(i, value, visibility);
}

void ParticleWaypointVisual::Tint(std::size_t i, const engine::Color& rgb, float alpha)
{
    if (renderers[i])
        renderers[i]->perDraw.SetColor(materialColorPorperty, {rgb.r, rgb.g, rgb.b, defaultColors[i].a * alpha});
}
}
