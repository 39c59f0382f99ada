#pragma once

#include "vehicles/driver/InputControll.h"

namespace Trevalo
{
/// Steers by tilting the device.
class SteeringAccelerometer : public InputControll
{
protected:
    void OnUpdate() override;
};

/// The gain of the tilt, around 1: less where the player has made the steering quicker. `range` is that of the sensitivity.
float TiltGain(float sensitivity, float range);
/// From a tilt in g; hardly anything around the middle, everything at 0.4.
float TiltSteering(float tilt, float gain);
}
