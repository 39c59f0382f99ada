/*
 * Registers Car, which adds nothing of its own to WheeledVehicle.
 */
#include "Car.h"

namespace Trevalo
{
namespace
{
const engine::Registered<Car> registered;
}
}
