#pragma once

#include "engine/data/Random.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace Kestrain::Gaming::Engine
{
/// One of several scrolling texture layers.
struct TextureLayer
{
    std::string layerName = "_MainTex"; ///< texture property of the shader
    engine::Vector2 LeftRight{0, 1};    ///< slowest and fastest scrolling, in texture widths per second
    engine::Vector2 ForwardBack{0, 1};

    static void Describe(engine::Fields<TextureLayer>& fields);

    engine::Vector2 vOffset;
};

/// Water of pools and fountains, whose textures scroll unevenly.
class PoolWater : public engine::Component
{
public:
    std::vector<TextureLayer> TextureLayers{TextureLayer{}};
    float xVal = 0; ///< value at which an offset restarts
    float yVal = 0;

    static void Describe(engine::Fields<PoolWater>& fields);

    static bool Between(float value, float min, float max) { return min <= value && value < max; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::RandomSource random;
};
}
