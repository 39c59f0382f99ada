#pragma once

#include "engine/object/World.h"
#include "engine/sprite/TextSprite.h"

namespace Trevalo
{
/// Content of the text with this name on the HUD or in a menu; empty while it is hidden.
inline std::string TextOnScreen(const engine::World& world, std::string_view name)
{
    for (const engine::Handle<engine::TextSprite>& text : world.FindAll<engine::TextSprite>())
        if (text->Object().Name() == name)
            return text->Text();
    return "";
}
}
