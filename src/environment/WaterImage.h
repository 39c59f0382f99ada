#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Renderer;
}

namespace Trevalo
{
/// Draws its child objects only as reflections in water, at high enough quality levels. Give it copies of the things to be reflected, the
/// coarser the better.
class WaterImage : public engine::Component
{
public:
    int leastQuality = 3;  ///< lowest quality level with reflections, 0 to 5
    float northOf = -1e6f; ///< things further south stand on land, too far from the water to be reflected

    static void Describe(engine::Fields<WaterImage>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::vector<engine::Handle<engine::Renderer>> mirrored;
    bool isShown = true;
};
}
