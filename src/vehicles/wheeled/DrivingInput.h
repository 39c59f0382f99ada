#pragma once

#include <string_view>

namespace engine
{
class InputSource;
}

namespace Trevalo
{
/// Defines the named axes and buttons for driving: arrows or WASD, space for the handbrake, the first gamepad's sticks and triggers.
void DefineDrivingInput(engine::InputSource& input);

/// The same for aircraft: the arrows and the left stick are the control stick, W and S throttle and brake.
void DefineFlyingInput(engine::InputSource& input);

/// The same for helicopters: W and S climb and descend, A and D turn, the arrows tilt, Ctrl and Alt fire.
void DefineHoveringInput(engine::InputSource& input);

/// Returns the next gear: one up or down for each press.
int ShiftByButtons(const engine::InputSource& input, int gear, std::string_view up, std::string_view down);

/// Position of the gear lever: 0 reverse, 1 neutral, 2 first …
int ShifterGear(const engine::InputSource& input);
}
