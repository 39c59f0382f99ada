#pragma once

#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
class TextSprite;
}

namespace Trevalo
{
/// How high the player flies, in metres above the ground. Its arrow is there while the next ring is higher or lower, and points up or
/// down to it.
class AltitudeMeter : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> value;
    engine::Handle<engine::SpritePlane> arrow;

    static void Describe(engine::Fields<AltitudeMeter>& fields);

protected:
    void OnUpdate() override;
};
}
