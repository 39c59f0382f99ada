#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Renderer;
}

namespace Trevalo
{
/// Makes all below it the image that water mirrors, where the machine is quick enough: stand a copy of a thing there, the coarser
/// the better.
class WaterImage : public engine::Component
{
public:
    int leastQuality = 3;  ///< of the levels, 0 to 5
    float northOf = -1e6f; ///< what lies further south stands on land, too far from the water to be seen in it

    static void Describe(engine::Fields<WaterImage>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::vector<engine::Handle<engine::Renderer>> mirrored;
    bool isShown = true;
};
}
