#pragma once

#include "CarController.h"
#include "vehicles/driver/PlayerInput.h"

namespace Trevalo
{
/// Driven by the player, through the input hub.
class TouchScreenCarController : public CarController
{
public:
    // Gears that the player can ask for, with the usual ones: reverse, neutral, first. Beyond first the automatic gearbox chooses.
    static constexpr int targetReverseValue = 0;
    static constexpr int neutralValue = 1;
    static constexpr int targetForwardValue = 2;
    static constexpr int targetAutomaticValue = 3;

    bool canDrive = true; ///< off: gears stay in neutral, and the vehicle is held as its habits say

    static void Describe(engine::Fields<TouchScreenCarController>& fields);
    static void DescribeState(engine::StateFields<TouchScreenCarController>& state);

    int TargetGear() const { return inputTargetGear; }
    void SetTargetGear(int gear) { inputTargetGear = gear; }

protected:
    void OnStart() override;
    DriverInput GetInput() override;

private:
    void HandleGearAction(PlayerInput::InputActions action);

    int inputTargetGear = 0; ///< as the player asked for it
};
}
