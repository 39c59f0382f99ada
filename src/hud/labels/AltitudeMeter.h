#pragma once

#include "engine/object/Component.h"

namespace engine
{
class SpritePlane;
class TextSprite;
}

namespace Trevalo
{
/// Shows the altitude in metres. While the next ring is higher or lower, an arrow points up or down to it.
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
