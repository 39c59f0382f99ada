#pragma once

#include "engine/object/SceneObject.h"
#include "engine/scene/Layers.h"

namespace Trevalo
{
/// Shows or hides an object and everything below it through its layer. Unlike an inactive object, a hidden one keeps updating.
inline void ShowInHud(engine::SceneObject& object, bool isShown)
{
    object.SetLayerBelow(engine::Layers::Current().Index(isShown ? "GUI" : "GUIInvisible"));
}
}
