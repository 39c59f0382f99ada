#pragma once

#include "engine/object/Handle.h"

namespace Trevalo
{
class CarController;

/// For components at or below a car that depend on its controller: brake lights, sounds, the steering wheel. CarDynamics keeps the handle
/// up to date.
class ControllerFollower
{
public:
    engine::Handle<CarController> carController;

protected:
    ~ControllerFollower() = default;
};
}
