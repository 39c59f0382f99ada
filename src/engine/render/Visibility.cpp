/*
 * Decides once a frame what is drawn. OnDraw() collects the enabled renderers with their bounds,
 * sorts the cameras and tests each renderer against each camera's layers and frustum. That gives
 * one Picture per camera and, in `seen`, the renderers that at least one camera sees. Notify()
 * compares these with the frame before and calls OnVisible() on components where the answer has
 * changed.
 */
#include "Visibility.h"

#include "Camera.h"
#include "Frustum.h"
#include "Renderer.h"
#include "engine/object/Guard.h"
#include "engine/object/World.h"
#include "engine/scene/Layers.h"

#include <algorithm>

namespace engine
{
namespace
{
/// Kept outside of Visibility, since World::Get would create that even where nothing is drawn.
struct Wish
{
    bool meetsMaterials = false;
};
}

void Visibility::MeetMaterials() { World::Current().Get<Wish>().meetsMaterials = true; }

void Visibility::OnDraw()
{
    World& world = World::Current();
    // Takes the wish and clears it at once, so it holds for a single frame.
    isMeeting = std::exchange(world.Get<Wish>().meetsMaterials, false);
    renderers.clear();
    std::vector<Bounds> bounds;
    for (const Handle<Renderer>& renderer : world.FindAll<Renderer>())
        if (renderer->IsEnabled())
        {
            renderers.push_back(renderer.Get());
            bounds.push_back(renderer->WorldBounds());
        }

    std::vector<Handle<Camera>> cameras = world.FindAll<Camera>();
    // A disabled camera with drawOnce stays for this frame and loses the flag. An enabled one
    // keeps its flag, since the second test isn't reached.
    std::erase_if(cameras, [](const auto& camera) { return !camera->IsEnabled() && !std::exchange(camera->drawOnce, false); });
    std::ranges::stable_sort(cameras, {}, [](const auto& camera) { return camera->order; });

    pictures.clear();
    std::vector<bool> visible(renderers.size());
    for (const Handle<Camera>& camera : cameras)
    {
        Picture& picture = pictures.emplace_back(Picture{camera, {}});
        const Frustum frustum(camera->Projection() * camera->WorldToCamera());
        // The index is shared by `renderers`, `bounds` and `visible`, which must keep the same
        // order.
        for (std::size_t i = 0; i < renderers.size(); ++i)
            if (Has(camera->layers, renderers[i]->Object().Layer()) && frustum.Touches(bounds[i]))
            {
                picture.renderers.push_back(renderers[i]);
                visible[i] = true;
            }
    }

    std::vector<Handle<Renderer>> before = std::move(seen);
    seen.clear();
    for (std::size_t i = 0; i < renderers.size(); ++i)
        if (visible[i])
            seen.push_back(renderers[i]);
    Notify(before);
}

void Visibility::Notify(const std::vector<Handle<Renderer>>& before)
{
    const auto tell = [](Renderer& renderer, bool visible) {
        if (std::exchange(renderer.visible, visible) == visible)
            return;
        // Goes through a copy of the list, since OnVisible() may add or remove components.
        for (Component* component : std::vector(renderer.Object().Components()))
            if (component->ComponentType().Has(Callback::Visible))
                Guard(*component, [&] { component->OnVisible(visible); });
    };
    std::vector<Renderer*> now;
    for (const Handle<Renderer>& renderer : seen)
        now.push_back(renderer.Get());
    // Sorted for the binary search below. If A and B were seen before and now B and C, A is told
    // false, then C true; B hears nothing, because its flag already matches. Handles are tested
    // each time, as a callback may destroy a renderer.
    std::ranges::sort(now);
    for (const Handle<Renderer>& renderer : before)
        if (renderer && !std::ranges::binary_search(now, renderer.Get()))
            tell(*renderer, false);
    for (const Handle<Renderer>& renderer : seen)
        if (renderer)
            tell(*renderer, true);
}
}
