/*
 * Sets the rate and opacity of the exhaust smoke from the engine's speed and the throttle.
 */
#include "ExhaustParticleController.h"

#include "engine/render/ParticleSystem.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/Drivetrain.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ExhaustParticleController> registered;
}

void ExhaustParticleController::Describe(Fields<ExhaustParticleController>& fields)
{
    fields.Add<&ExhaustParticleController::particle, &ExhaustParticleController::drivetrain>();
}

void ExhaustParticleController::SetIntensity(float value)
{
    intensity = std::clamp(value, 0.1f, 1.0f);
    if (!particle)
        return;
    particle->rate = intensity * 14;
    particle->startColor.a = intensity;
}

void ExhaustParticleController::OnUpdate()
{
    if (!drivetrain)
        return;
    // At a quarter of maxPowerRPM this is 0.3, and 0.75 with the throttle in use. SetIntensity
    // limits the result to 1.
    const float work = drivetrain->rpm / drivetrain->maxPowerRPM * 1.2f;
    const float wanted = PlayerInput::Instance().Throttle() != 0 ? work * 2.5f : work;
    // Small changes are skipped, so the particles aren't adjusted for every flicker in engine
    // speed.
    if (std::abs(wanted - intensity) > 0.05f)
        SetIntensity(wanted);
}
}
