#pragma once

#include "controls/PlayerInput.h"
#include "vehicles/wheeled/CarController.h"

namespace Trevalo
{
/// Driven by the player, through the input hub.
class TouchScreenCarController : public CarController
{
public:
    bool canDrive = true; ///< off: the handbrake holds it, and gears stay in neutral

    static void Describe(engine::Fields<TouchScreenCarController>& fields);

protected:
    void OnStart() override;
    DriverInput GetInput() override;

private:
    void HandleGearAction(PlayerInput::InputActions action);

    int inputTargetGear = 0; ///< as the player asked for it
};
}
