#pragma once

#include "vehicles/Vehicle.h"

namespace Trevalo
{
/// Base of all boats. So far only known as such.
class Boat : public Vehicle
{
};
}
