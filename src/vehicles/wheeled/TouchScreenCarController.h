#pragma once

#include "CarController.h"
#include "vehicles/driver/PlayerInput.h"

namespace Trevalo
{
/// Driven by the player, through PlayerInput.
class TouchScreenCarController : public CarController
{
public:
    // Gears that the player can select, numbered as usual: reverse, neutral, first. Beyond first the automatic gearbox chooses.
    static constexpr int targetReverseValue = 0;
    static constexpr int neutralValue = 1;
    static constexpr int targetForwardValue = 2;
    static constexpr int targetAutomaticValue = 3;

    bool canDrive = true; ///< false: the gearbox stays in neutral, and DrivingHabits decide how the vehicle is held

    static void Describe(engine::Fields<TouchScreenCarController>& fields);
    static void DescribeState(engine::StateFields<TouchScreenCarController>& state);

    int TargetGear() const { return inputTargetGear; }
    void SetTargetGear(int gear) { inputTargetGear = gear; }

protected:
    void OnStart() override;
    DriverInput GetInput() override;

private:
    /// The gear that the player has selected. Once it is in first, the one that the gearbox has chosen.
    int GearToEngage();
    void HandleGearAction(PlayerInput::InputActions action);

    int inputTargetGear = 0; ///< as selected by the player
};
}
