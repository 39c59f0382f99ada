#pragma once

#include "vehicles/wheeled/WheeledVehicle.h"

namespace Trevalo
{
/// The player's vehicle, when it is a car.
class Car : public WheeledVehicle
{
};
}
