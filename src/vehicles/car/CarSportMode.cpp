/*
 * Switches a car between its normal and its sport values by multiplying fields of its engine,
 * controller, sound and axles, then dividing them again. No original values are stored, so the
 * factors must not be 0 and must stay the same while the mode is on.
 */
#include "CarSportMode.h"

#include "engine/data/Log.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/SoundController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CarSportMode> registered;
}

void CarSportMode::Describe(Fields<CarSportMode>& fields)
{
    fields.Add<&CarSportMode::maxPower, &CarSportMode::maxTorque, &CarSportMode::shiftTime, &CarSportMode::finalDriveRatio,
               &CarSportMode::steerReleaseTime, &CarSportMode::steerTime, &CarSportMode::veloSteerReleaseTime, &CarSportMode::veloSteerTime,
               &CarSportMode::engineThrottlePitchFactor, &CarSportMode::forwardGripFactor, &CarSportMode::sidewaysGripFactor,
               &CarSportMode::brakeFrictionTorque, &CarSportMode::suspensionRate, &CarSportMode::bumpRate, &CarSportMode::reboundRate>();
}

void CarSportMode::ChangeMode()
{
    const Handle<CarController> controller = Get<CarController>();
    const Handle<Drivetrain> drivetrain = Get<Drivetrain>();
    const Handle<SoundController> sound = Get<SoundController>();
    const Handle<Axles> axles = Get<Axles>();
    const Handle<CarDynamics> dynamics = Get<CarDynamics>();
    // Checked before the first change, so that a car lacking a component is never left half
    // switched.
    if (!controller || !drivetrain || !sound || !axles || !dynamics)
        return Log().Warning("Missing some car component");

    // A shift time of 0.4 s with the factor 0.5 becomes 0.2 s when switching on; switching off
    // multiplies by 1 / 0.5 = 2 and returns to 0.4 s. Other code may change a value in between,
    // and its change survives the switch.
    const auto scale = [this](float& value, float factor) { value *= sportMode ? 1 / factor : factor; };
    scale(drivetrain->maxPower, maxPower);
    scale(drivetrain->maxTorque, maxTorque);
    scale(drivetrain->shiftTime, shiftTime);
    scale(drivetrain->finalDriveRatio, finalDriveRatio);
    scale(controller->steerReleaseTime, steerReleaseTime);
    scale(controller->steerTime, steerTime);
    scale(controller->veloSteerReleaseTime, veloSteerReleaseTime);
    scale(controller->veloSteerTime, veloSteerTime);
    scale(sound->engineThrottlePitchFactor, engineThrottlePitchFactor);
    for (Axle* axle : {&axles->frontAxle, &axles->rearAxle})
    {
        scale(axle->forwardGripFactor, forwardGripFactor);
        scale(axle->sidewaysGripFactor, sidewaysGripFactor);
        scale(axle->brakeFrictionTorque, brakeFrictionTorque);
        scale(axle->suspensionRate, suspensionRate);
        scale(axle->bumpRate, bumpRate);
        scale(axle->reboundRate, reboundRate);
    }
    // Comes after the scaling, so that CarDynamics works with the new axle values.
    dynamics->SetWheelsParams();
    dynamics->SetBrakes();
    // Flipped last, because scale reads the old state to choose between the factor and its
    // inverse.
    sportMode = !sportMode;
}
}
