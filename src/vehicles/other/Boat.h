#pragma once

#include "vehicles/Vehicle.h"

namespace Trevalo
{
/// Base of all boats. So far only known as such.
class Boat : public Vehicle
{
public:
    /// Its settings say ManualReverse when the brake drives backwards.
    void ReverseByBrake() override { SetManualReverse(true); }
};
}
