#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/CarController.h"

namespace Trevalo
{
/// Base of what rides a motorbike. So far only asks what the rider does.
class BikeController : public engine::Component
{
public:
    engine::Handle<Drivetrain> drivetrain; ///< set by the bike
    DriverInput input;
    bool brakeKey = false; ///< the brake is pressed

protected:
    virtual DriverInput GetInput() = 0;

    void OnUpdate() override
    {
        input = GetInput();
        brakeKey = input.brake > 0;
    }
};
}
