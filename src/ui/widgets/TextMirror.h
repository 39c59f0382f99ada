#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Shows on its object's text what another one says, for a value that stands in two places.
class TextMirror : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> original;

    static void Describe(engine::Fields<TextMirror>& fields);

protected:
    void OnLateUpdate() override;
};
}
