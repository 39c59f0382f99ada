#pragma once

#include "vehicles/wheeled/WheeledVehicle.h"

namespace Trevalo
{
/// The player's vehicle, when it is a motorbike.
class Bike : public WheeledVehicle
{
public:
    Bike() { vehicleType = KeltoVehicleType::BIKE; }
};
}
