#pragma once

#include "engine/object/SceneObject.h"

namespace Trevalo
{
/// Switches a car's lamp, an object that is active while it is lit. Null is fine: not every car has all lamps.
inline void Show(const engine::Handle<engine::SceneObject>& lamp, bool lit)
{
    if (lamp)
        lamp->SetActive(lit);
}
}
