/*
 * Turns the cabin's steering wheel by the controller's steering, in proportion to
 * maxSteeringAngle.
 */
#include "SteeringWheel.h"

#include "vehicles/wheeled/CarController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SteeringWheel> registered;
}

void SteeringWheel::Describe(Fields<SteeringWheel>& fields)
{
    fields.Add<&SteeringWheel::maxSteeringAngle, &SteeringWheel::rotateAroundY>();
}

void SteeringWheel::OnStart() { rest = Object().LocalEulerAngles(); }

void SteeringWheel::OnUpdate()
{
    if (!carController)
        return;
    // Starts from the rest angles, so turns don't add up over frames; a steering of 0.5 adds 135
    // degrees at 270.
    Vector3 angles = rest;
    (rotateAroundY ? angles.y : angles.z) += carController->steering * maxSteeringAngle;
    Object().SetLocalEulerAngles(angles);
}
}
