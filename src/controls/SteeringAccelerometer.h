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

/// Factor for the tilt, around 1, that grows with the sensitivity. `range`: the sensitivity's maximum minus its minimum.
float TiltGain(float sensitivity, float range);
/// Steering for a tilt in g: hardly any near the middle, full lock at 0.4.
float TiltSteering(float tilt, float gain);
}
