#pragma once

#include "engine/object/Handle.h"

namespace engine
{
class SceneObject;
}

namespace Trevalo
{
/// Builds a plain test car out of boxes, with the default values of all its components.
class KeltoCar
{
public:
    static engine::Handle<engine::SceneObject> CreateNewCar();
};
}
