#pragma once

namespace Trevalo
{
/// Couples the engine to the drivetrain, and slips when that takes more impulse than it can hold.
class Clutch
{
public:
    float maxTorque = 0;       ///< N·m
    float speedDiff = 0;       ///< rad/s, the engine ahead of the drivetrain
    float clutch_position = 0; ///< 0 open, 1 closed
    float impulseLimit = 0;    ///< N·m·s in this step

    float GetClutchPosition() const { return clutch_position; }
    void SetClutchPosition(float value) { clutch_position = value; }

    /// Impulse passed on in one step. Speeds in rad/s on the engine's side, inertias in kg·m², impulses in N·m·s; `wheelImpulse` and
    /// `totalRotationalInertia` are those on the wheels' side of the gear ratio.
    float GetDragImpulse(float engine_speed, float drive_speed, float engineInertia, float totalRotationalInertia, float ratio,
                         float wheelImpulse, float engineTorqueImpulse, float step);
};
}
