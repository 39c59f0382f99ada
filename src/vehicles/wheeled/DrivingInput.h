#pragma once

#include <string_view>

namespace engine
{
class InputSource;
}

namespace Trevalo
{
/// The axes and buttons of vehicles by name: arrows or WASD, space for the handbrake, the first pad's sticks and triggers.
void DefineDrivingInput(engine::InputSource& input);

/// The same for who flies: the arrows and the left stick are the aircraft's stick, W and S throttle and brake.
void DefineFlyingInput(engine::InputSource& input);

/// And for a helicopter: W and S climb and sink, A and D turn, the arrows tilt it, Ctrl and Alt fire.
void DefineHoveringInput(engine::InputSource& input);

/// One gear up or down for each press.
int ShiftByButtons(const engine::InputSource& input, int gear, std::string_view up, std::string_view down);

/// Where the gear stick stands: 0 reverse, 1 neutral, 2 first …
int ShifterGear(const engine::InputSource& input);
}
