#pragma once

#include "vehicles/driver/InputControll.h"

namespace Trevalo
{
/// A value that other controls set: levers, bars and joysticks have one for each direction.
class AnalogInputHelper : public InputControll
{
};
}
