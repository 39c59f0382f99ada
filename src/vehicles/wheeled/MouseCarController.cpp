/*
 * Lets the player drive with the mouse, while clutch, gears and starter stay on named buttons and
 * axes. OnCreate defines those names, and GetInput combines both sources into one DriverInput.
 */
#include "MouseCarController.h"

#include "Drivetrain.h"
#include "DrivingInput.h"
#include "engine/input/InputSource.h"
#include "engine/render/Screen.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MouseCarController> registered;
}

void MouseCarController::Describe(Fields<MouseCarController>& fields)
{
    fields.Base<CarController>()
        .Add<&MouseCarController::clutchAxis, &MouseCarController::shiftUpButton, &MouseCarController::shiftDownButton,
             &MouseCarController::startEngineButton>();
}

void MouseCarController::OnCreate() { DefineDrivingInput(Input()); }

DriverInput MouseCarController::GetInput()
{
    const InputSource& input = Input();
    // The pedals are either 0 or 1. Steering runs from -1 at the left edge to 1 at the right: on a
    // screen 1920 wide, x = 960 gives 0 and x = 1440 gives 0.5.
    return {.throttle = float(input.IsMouseHeld(0)),
            .brake = float(input.IsMouseHeld(1)),
            .steer = 2 * input.MousePosition().x / float(Screen().width) - 1,
            .handbrake = float(input.IsMouseHeld(2)),
            .clutch = input.Axis(clutchAxis),
            .startEngine = input.ButtonWentDown(startEngineButton),
            .targetGear = ShiftByButtons(input, drivetrain->gear, shiftUpButton, shiftDownButton)};
}
}
