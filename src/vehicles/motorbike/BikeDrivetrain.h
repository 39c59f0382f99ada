#pragma once

#include "vehicles/wheeled/Drivetrain.h"

namespace Trevalo
{
/// Engine and gearbox of a motorbike: only the rear wheel is driven, whatever the setup text says.
class BikeDrivetrain : public Drivetrain
{
public:
    BikeDrivetrain() { differentialLockCoefficient = 1; }
    void SetTransmission(Transmissions) override;

protected:
    void TwistBody() override {}
};
}
