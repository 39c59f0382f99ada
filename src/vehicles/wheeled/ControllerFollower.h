#pragma once

#include "engine/object/Handle.h"

namespace Trevalo
{
class CarController;

/// For components at or below a car that care who drives it: brake lights, sounds, the steering wheel. CarDynamics keeps
/// them up to date.
class ControllerFollower
{
public:
    engine::Handle<CarController> carController;

protected:
    ~ControllerFollower() = default;
};
}
