#pragma once

#include "vehicles/driver/InputControll.h"

namespace Trevalo
{
/// An input whose value other controls set: levers, bars and joysticks have one for each direction.
class AnalogInputHelper : public InputControll
{
};
}
