#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
class TextSprite;
}

namespace Trevalo
{
/// How high the player flies, in metres above the ground. Its arrow takes the colour of rings, and points up or down, while
/// the next one is higher or lower.
class AltitudeMeter : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> value;
    engine::Handle<engine::SpritePlane> arrow;
    engine::Color ringColor;

    static void Describe(engine::Fields<AltitudeMeter>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Color color; ///< of the arrow, otherwise
};
}
