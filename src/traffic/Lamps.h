#pragma once

#include "engine/object/SceneObject.h"

namespace Trevalo
{
/// A car's lamps are objects that are there while they are lit. Not every car has all of them.
inline void Show(const engine::Handle<engine::SceneObject>& lamp, bool lit)
{
    if (lamp)
        lamp->SetActive(lit);
}
}
