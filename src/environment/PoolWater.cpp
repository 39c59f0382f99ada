/*
 * Scrolls the textures of the material on its own object: OnStart copies the offset each layer
 * begins with, then OnUpdate advances that copy and writes it back every frame.
 */
#include "PoolWater.h"

#include "engine/render/Renderer.h"

using namespace engine;

namespace Kestrain::Gaming::Engine
{
namespace
{
const Registered<PoolWater> registered;
}

void TextureLayer::Describe(Fields<TextureLayer>& fields)
{
    fields.Add<&TextureLayer::layerName, &TextureLayer::LeftRight, &TextureLayer::ForwardBack>();
}

void PoolWater::Describe(Fields<PoolWater>& fields) { fields.Add<&PoolWater::TextureLayers, &PoolWater::xVal, &PoolWater::yVal>(); }

void PoolWater::OnStart()
{
    const Material& mat = Get<Renderer>()->Material();
    for (TextureLayer& layer : TextureLayers)
        layer.vOffset = mat.TextureOffset(layer.layerName);
}

void PoolWater::OnUpdate()
{
    Material& mat = Get<Renderer>()->Material();
    const auto flow = [&](float& offset, const Vector2& speeds, float start) {
        const float speed = random.Range(speeds.x, speeds.y);
        // The speed is drawn anew per axis and frame, hence the uneven flow. An offset of 0.99
        // still gets its step, say to 1.01; the next frame then replaces it with the start value.
        offset = Between(offset, -1, 1) ? offset + speed * GameTime().Delta() : start;
    };
    for (TextureLayer& layer : TextureLayers)
    {
        flow(layer.vOffset.x, layer.LeftRight, xVal);
        flow(layer.vOffset.y, layer.ForwardBack, yVal);
        mat.SetTextureOffset(layer.layerName, layer.vOffset);
    }
}
}
