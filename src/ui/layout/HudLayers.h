#pragma once

#include "engine/object/SceneObject.h"
#include "engine/scene/Layers.h"

namespace Trevalo
{
/// With all below it. What is hidden this way goes on living.
inline void ShowInHud(engine::SceneObject& object, bool isShown)
{
    object.SetLayerBelow(engine::Layers::Current().Index(isShown ? "GUI" : "GUIInvisible"));
}
}
