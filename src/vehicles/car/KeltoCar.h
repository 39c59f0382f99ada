#pragma once

#include "engine/object/Handle.h"

namespace engine
{
class SceneObject;
}

namespace Trevalo
{
/// Builds a plain car out of boxes, to try things with: it drives with the values that all parts have by themselves.
class KeltoCar
{
public:
    static engine::Handle<engine::SceneObject> CreateNewCar();
};
}
