/*
 * Sorts the renderers below its object once, on creation: those without a reflection are switched
 * off for good, the rest get one shared material and go into mirrored. After that each update only
 * compares the quality level with leastQuality and switches the kept ones together.
 */
#include "WaterImage.h"

#include "engine/render/Mesh.h"
#include "engine/render/Quality.h"
#include "engine/render/Renderer.h"

#include <array>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaterImage> registered;

/// Flat or distant things have no reflection.
bool HasImage(std::string_view name)
{
    constexpr std::array<std::string_view, 5> none{"water", "scenery", "mirror", "foam", "trail"};
    return !name.starts_with("ground_") && std::ranges::find(none, name) == none.end();
}
}

void WaterImage::Describe(Fields<WaterImage>& fields) { fields.Add<&WaterImage::leastQuality, &WaterImage::northOf>(); }

void WaterImage::OnCreate()
{
    const auto material = std::make_shared<Material>("Water Image");
    for (const Handle<Renderer>& renderer : FindAllBelow<Renderer>())
    {
        const std::string& name = renderer->Object().Name();
        const std::shared_ptr<Mesh> mesh = renderer->DrawnMesh();
        // North is the z of the drawn box's centre. Without a mesh it counts as 0, so such a
        // renderer passes the default northOf but not one above 0.
        const float north = mesh ? renderer->DrawnPose().Box(mesh->LocalBounds()).center.z : 0;
        if (!HasImage(name) || north < northOf)
        {
            renderer->SetEnabled(false);
            continue;
        }
        renderer->castsShadows = false;
        renderer->SetSharedMaterials(std::vector(renderer->SharedMaterials().size(), material));
        mirrored.push_back(renderer);
    }
}

void WaterImage::OnUpdate()
{
    const bool shows = Quality::Current().Index() >= leastQuality;
    // Touches the renderers only when the answer changes. isShown starts as true, so a low level
    // at the first update hides them.
    if (std::exchange(isShown, shows) == shows)
        return;
    for (const Handle<Renderer>& renderer : mirrored)
        renderer->SetEnabled(shows);
}
}
