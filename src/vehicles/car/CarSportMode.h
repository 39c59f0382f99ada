#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Makes the car stronger and quicker to steer, by factors, until it is switched back.
class CarSportMode : public engine::Component
{
public:
    // The engine's.
    float maxPower = 2;
    float maxTorque = 2;
    float shiftTime = 0.5f;
    float finalDriveRatio = 0.8f;
    // The controller's.
    float steerReleaseTime = 0.5f;
    float steerTime = 0.5f;
    float veloSteerReleaseTime = 0.5f;
    float veloSteerTime = 0.5f;
    float engineThrottlePitchFactor = 1.5f; ///< of the engine's sound
    // Those of the front and the rear axle.
    float forwardGripFactor = 1;
    float sidewaysGripFactor = 1;
    float brakeFrictionTorque = 1;
    float suspensionRate = 1;
    float bumpRate = 1;
    float reboundRate = 1;

    static void Describe(engine::Fields<CarSportMode>& fields);

    void ChangeMode();
    bool IsOn() const { return sportMode; }

private:
    bool sportMode = false;
};
}
