#pragma once

#include "CarController.h"
#include "controls/PlayerInput.h"

namespace Trevalo
{
/// Driven by the player, through the input hub.
class TouchScreenCarController : public CarController
{
public:
    bool canDrive = true; ///< off: gears stay in neutral, and the vehicle is held as its habits say

    static void Describe(engine::Fields<TouchScreenCarController>& fields);
    static void DescribeState(engine::StateFields<TouchScreenCarController>& state);

protected:
    void OnStart() override;
    DriverInput GetInput() override;

private:
    void HandleGearAction(PlayerInput::InputActions action);

    int inputTargetGear = 0; ///< as the player asked for it
};
}
