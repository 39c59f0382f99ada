#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Copies another text to the one on its object, for a value that is shown in two places.
class TextMirror : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> original;

    static void Describe(engine::Fields<TextMirror>& fields);

protected:
    void OnLateUpdate() override;
};
}
