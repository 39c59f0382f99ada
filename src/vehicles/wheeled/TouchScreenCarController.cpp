/*
 * Turns the player's input into the values that GetInput returns. Gear buttons arrive separately,
 * as actions that only note a selection; GearToEngage later makes a gear of it, and leaves the
 * choice to the gearbox once first is engaged. How much of the input counts depends on canDrive.
 */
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
    const Handle<GameManager> game = GameManager::Instance();
    const bool isSearching = !canDrive && game && game->IsGameStarted; // the same keys turn the binoculars
    const bool isHeld = !canDrive && cardynamics->habits.handbrakeHoldsIt;
    // Held by the handbrake before the game has started, it takes throttle and steering; once the
    // game has started, both are 0.
    const bool obeys = canDrive || (isHeld && !isSearching); // held by the handbrake, its engine can still roar
    return {.throttle = obeys ? player.Throttle() * GameTime().Scale() : 0,
            .brake = obeys || !reverse ? player.Brakes() : 0, // in reverse it is the throttle
            .steer = obeys ? player.Steer() : 0,
            .handbrake = isHeld ? 1 : player.HandBrake(),
            .startEngine = player.Engine(),
            .targetGear = GearToEngage()};
}

int TouchScreenCarController::GearToEngage()
{
    // Returning the drivetrain's own gear asks for no change.
    if (inputTargetGear > targetForwardValue || drivetrain->autoReverse)
        return drivetrain->gear;
    if (!canDrive)
        return neutralValue;
    const int gear = inputTargetGear;
    // First is asked for until the drivetrain is in 2 and has finished changing. Only then does
    // the selection become 3, and the next call follows the gearbox. Doing so earlier would drop
    // the request in the middle of a shift.
    if (gear == targetForwardValue && drivetrain->gear == gear && !drivetrain->changingGear)
        inputTargetGear = targetAutomaticValue;
    return gear;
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
