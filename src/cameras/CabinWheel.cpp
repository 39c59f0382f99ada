/*
 * Turns the wheel object about its z axis towards an angle derived from the steering of the
 * CarController above it, smoothed over time.
 */
#include "CabinWheel.h"

#include "CameraSettingsManager.h"
#include "engine/math/Approach.h"
#include "vehicles/wheeled/CarController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CabinWheel> registered;
}

void CabinWheel::Describe(Fields<CabinWheel>& fields)
{
    fields.Add<&CabinWheel::inverse, &CabinWheel::maxAngle, &CabinWheel::smooth, &CabinWheel::backSmooth>();
}

void CabinWheel::OnCreate()
{
    rotation = Object().LocalEulerAngles();
    rotation.z = 0;
    carController = FindAbove<CarController>();
}

void CabinWheel::OnUpdate()
{
    if (!carController || CameraSettingsManager::Instance().CurrentCamType() != CameraType::Cabin)
        return;
    const float steering = carController->steering * (inverse ? 1.0f : -1.0f);
    // Maps steering from -1..1 to the full range: 0 gives 0 degrees, 0.5 gives 90 with the default
    // maxAngle.
    const float target = Lerp(-maxAngle, maxAngle, (steering + 1) / 2);
    // At 90 degrees, a target of 30 counts as coming back, one of 120 doesn't.
    const bool comesBack = rotation.z > 0 ? target < rotation.z : rotation.z < 0 && target > rotation.z;
    const float turned = SmoothDamp(rotation.z, target, zVelo, comesBack ? backSmooth : smooth, GameTime().Delta());
    if (std::isnan(turned)) // no time has passed
        return;
    rotation.z = turned;
    Object().SetLocalEulerAngles(rotation);
}
}
