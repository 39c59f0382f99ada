#pragma once

#include "engine/data/Random.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace Kestrain::Gaming::Engine
{
/// One of the textures that flow over each other.
struct TextureLayer
{
    std::string layerName = "_MainTex"; ///< as the shader calls it
    engine::Vector2 LeftRight{0, 1};    ///< slowest and fastest, in textures a second
    engine::Vector2 ForwardBack{0, 1};

    static void Describe(engine::Fields<TextureLayer>& fields);

    engine::Vector2 vOffset;
};

/// Small water: pools and fountains, whose pictures flow unevenly.
class PoolWater : public engine::Component
{
public:
    std::vector<TextureLayer> TextureLayers{TextureLayer{}};
    float xVal = 0; ///< where an offset begins again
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
