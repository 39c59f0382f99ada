#pragma once

#include "TouchButtons.h"
#include "vehicles/wheeled/CarController.h"

namespace Trevalo
{
/// Driven by tilting the device and by its own buttons on the screen.
class MobileCarController : public CarController, public TouchButtons
{
public:
    static void Describe(engine::Fields<MobileCarController>& fields);

protected:
    DriverInput GetInput() override;
};

/// The same for a motorbike.
class MobileBikeController : public MobileCarController
{
};
}
