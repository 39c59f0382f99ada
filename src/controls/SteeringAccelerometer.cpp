/*
 * Each frame, turns the x acceleration into steering, with a gain taken from the player's
 * sensitivity.
 */
#include "SteeringAccelerometer.h"

#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SteeringAccelerometer> registered;
}

float TiltGain(float sensitivity, float range)
{
    if (sensitivity == 0)
        return 1.075f;
    return range == 0 ? 1 : (sensitivity / range - 0.5f) * 0.15f + 1;
}

// The fourth power loses the sign, so Sign puts it back. At gain 1, a tilt of 0.2 gives about
// 0.06, and −0.5 gives −2.25, limited to −1.
float TiltSteering(float tilt, float gain) { return std::clamp(gain * 36 * Sign(tilt) * std::pow(tilt, 4.0f), -1.0f, 1.0f); }

void SteeringAccelerometer::OnUpdate()
{
    const PlayerInput& player = PlayerInput::Instance();
    const float gain = TiltGain(player.SteeringSensitivity(), player.maxSteerSensitivity - player.minSteerSensitivity);
    SetValue(TiltSteering(Input().Acceleration().x, gain));
}
}
