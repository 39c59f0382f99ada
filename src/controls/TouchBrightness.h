#pragma once

#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
/// Lets more of the road through a control that nobody touches.
class TouchBrightness : public engine::Component
{
public:
    float idleAlpha = 0.82f;

    static void Describe(engine::Fields<TouchBrightness>& fields);

protected:
    void OnStart() override;
};
}
