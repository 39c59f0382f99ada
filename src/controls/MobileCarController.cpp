/*
 * Steers by the negated y acceleration, limited to −1 to 1, and asks for the gear already engaged.
 */
#include "MobileCarController.h"

#include "engine/input/InputSource.h"
#include "vehicles/car/Drivetrain.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<MobileCarController> registered;
}

DriverInput MobileCarController::GetInput()
{
    return {.steer = std::clamp(-engine::Input().Acceleration().y, -1.0f, 1.0f), .targetGear = drivetrain->gear};
}
}
