#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// How high the player flies, in metres above the ground.
class AltitudeMeter : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> value;

    static void Describe(engine::Fields<AltitudeMeter>& fields) { fields.Add<&AltitudeMeter::value>(); }

protected:
    void OnUpdate() override;
};
}
