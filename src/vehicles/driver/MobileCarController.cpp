/*
 * Lets cars and motorbikes be driven from the screen: GetInput hands the drivetrain's current gear
 * to TouchButtons::Read, which returns the wanted gear along with the pedals and steering.
 */
#include "MobileCarController.h"

#include "vehicles/wheeled/Drivetrain.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MobileCarController> car;
const Registered<MobileBikeController> bike;
}

void MobileCarController::Describe(Fields<MobileCarController>& fields) { fields.Base<CarController>().Base<TouchButtons>(); }

DriverInput MobileCarController::GetInput() { return Read(drivetrain->gear); }
}
