/*
 * Caps the particle count of its object's particle system by performance class, at the start and
 * after each change of class. It works on its own list and asks DevicePerformance directly,
 * without remote rules.
 */
#include "ChangeParticleOnSpecifiedDevices.h"

#include "DevicePerformance.h"
#include "engine/render/ParticleSystem.h"

#include <algorithm>

namespace Performance
{
namespace
{
const engine::Registered<ChangeParticleOnSpecifiedDevices> registered;
}

void ChangeParticleOnSpecifiedDevices::ParticleSystemClassParameters::Describe(engine::Fields<ParticleSystemClassParameters>& fields)
{
    fields.Add<&ParticleSystemClassParameters::devicePerformance, &ParticleSystemClassParameters::maxParticles>();
}

void ChangeParticleOnSpecifiedDevices::Describe(engine::Fields<ChangeParticleOnSpecifiedDevices>& fields)
{
    fields.Add<&ChangeParticleOnSpecifiedDevices::particleSystemClassParameters>();
}

void ChangeParticleOnSpecifiedDevices::OnStart()
{
    particles = Get<engine::ParticleSystem>();
    // LimitParticles uses the handle unchecked, so without a particle system it must not be
    // subscribed.
    if (!particles)
        return;
    On(DevicePerformance::Instance().PerformanceClassChanged, &ChangeParticleOnSpecifiedDevices::LimitParticles);
    if (DevicePerformance::Instance().IsInitialized())
        LimitParticles();
}

void ChangeParticleOnSpecifiedDevices::LimitParticles()
{
    // Order matters: with an entry for Fast before one for Slow, a slow device matches Fast and
    // never reaches its own limit. List slower classes first. Without a match, the present limit
    // stays.
    const auto rule = std::ranges::find_if(particleSystemClassParameters, [](const ParticleSystemClassParameters& r) {
        return r.maxParticles != -1 && DevicePerformance::Instance().ClassSlowerEqual(r.devicePerformance);
    });
    if (rule != particleSystemClassParameters.end())
        particles->mostParticles = rule->maxParticles;
}
}
