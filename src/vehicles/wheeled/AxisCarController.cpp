/*
 * Reads the driver's wishes from named axes and buttons and hands them to CarController, which
 * calls GetInput in its update. The names are fields, so a vehicle can be bound to other controls.
 */
#include "AxisCarController.h"

#include "Drivetrain.h"
#include "DrivingInput.h"
#include "engine/input/InputSource.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<AxisCarController> registered;
}

void AxisCarController::Describe(Fields<AxisCarController>& fields)
{
    fields.Base<CarController>()
        .Add<&AxisCarController::throttleAxis, &AxisCarController::brakeAxis, &AxisCarController::steerAxis,
             &AxisCarController::handbrakeAxis, &AxisCarController::clutchAxis, &AxisCarController::shiftUpButton,
             &AxisCarController::shiftDownButton, &AxisCarController::startEngineButton>();
}

void AxisCarController::OnCreate() { DefineDrivingInput(Input()); }

DriverInput AxisCarController::GetInput()
{
    const InputSource& input = Input();
    // The buttons start from the current gear. With a shifter, its gear replaces their result. The
    // drivetrain handle is set in CarController::OnStart, which must have run before.
    int targetGear = ShiftByButtons(input, drivetrain->gear, shiftUpButton, shiftDownButton);
    if (drivetrain->shifter)
        targetGear = ShifterGear(input);
    return {.throttle = input.Axis(throttleAxis),
            .brake = input.Axis(brakeAxis),
            .steer = input.Axis(steerAxis),
            .handbrake = input.Axis(handbrakeAxis),
            .clutch = input.Axis(clutchAxis),
            .startEngine = input.IsButtonHeld(startEngineButton),
            .targetGear = targetGear};
}
}
