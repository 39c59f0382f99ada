#include "Clutch.h"

#include <algorithm>

namespace Trevalo
{
float Clutch::GetDragImpulse(float engine_speed, float drive_speed, float engineInertia, float totalRotationalInertia, float ratio,
                             float wheelImpulse, float engineTorqueImpulse, float step)
{
    const float inertia = totalRotationalInertia / (ratio * ratio); // as the engine feels it
    impulseLimit = clutch_position * maxTorque * step;
    speedDiff = engine_speed - drive_speed;
    // The impulse that brings both to the same speed by the end of the step.
    const float locking = (inertia * engineTorqueImpulse + speedDiff * inertia * engineInertia - wheelImpulse / ratio * engineInertia) /
                          (inertia + engineInertia);
    return std::clamp(locking, -impulseLimit, impulseLimit);
}
}
