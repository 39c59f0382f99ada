#pragma once

#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
/// Makes a control more transparent while nobody touches it, to show more of the road.
class TouchBrightness : public engine::Component
{
public:
    float idleAlpha = 0.82f;

    static void Describe(engine::Fields<TouchBrightness>& fields);

protected:
    void OnStart() override;
};
}
