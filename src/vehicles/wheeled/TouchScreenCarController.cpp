#include "TouchScreenCarController.h"

#include "CarDynamics.h"
#include "Drivetrain.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TouchScreenCarController> registered;
}

void TouchScreenCarController::Describe(Fields<TouchScreenCarController>& fields)
{
    fields.Base<CarController>().Add<&TouchScreenCarController::canDrive>();
}

void TouchScreenCarController::DescribeState(StateFields<TouchScreenCarController>& state)
{
    state.Base<CarController>().Stepped<&TouchScreenCarController::inputTargetGear>();
}

void TouchScreenCarController::OnStart()
{
    CarController::OnStart();
    On(PlayerInput::Instance().ActionInputRegistered, &TouchScreenCarController::HandleGearAction);
    inputTargetGear = drivetrain->gear;
}

DriverInput TouchScreenCarController::GetInput()
{
    if (!canDrive)
        SetSpeedControl(false); // or it would drive on against the handbrake
    const PlayerInput& player = PlayerInput::Instance();
    int targetGear = drivetrain->gear;
    if (inputTargetGear <= targetForwardValue && !drivetrain->autoReverse)
    {
        targetGear = canDrive ? inputTargetGear : neutralValue;
        if (targetGear == targetForwardValue && drivetrain->gear == targetForwardValue && !drivetrain->changingGear)
            inputTargetGear = targetAutomaticValue;
    }
    const Handle<GameManager> game = GameManager::Instance();
    const bool isSearching = !canDrive && game && game->IsGameStarted; // the same keys turn the binoculars
    const bool held = !canDrive && cardynamics->habits.handbrakeHoldsIt, dead = isSearching || (!canDrive && !held);
    return {.throttle = dead ? 0 : player.Throttle() * GameTime().Scale(),
            .brake = dead && reverse ? 0 : player.Brakes(), // which is the throttle then
            .steer = dead ? 0 : player.Steer(),
            .handbrake = held ? 1 : player.HandBrake(),
            .startEngine = player.Engine(),
            .targetGear = targetGear};
}

void TouchScreenCarController::HandleGearAction(PlayerInput::InputActions action)
{
    SetSpeedControl(false); // or the vehicle would go on in the other direction by itself
    if (action == PlayerInput::InputActions::GearUp)
        inputTargetGear = targetForwardValue;
    else if (action == PlayerInput::InputActions::GearDown)
        inputTargetGear = targetReverseValue;
}
}
