#pragma once

#include "vehicles/car/CarController.h"

namespace Trevalo
{
/// Driven by tilting the device. Its buttons on the screen are still to come.
class MobileCarController : public CarController
{
protected:
    DriverInput GetInput() override;
};
}
