#pragma once

#include "PerformanceTypes.h"
#include "engine/object/Component.h"

namespace engine
{
class ParticleSystem;
}

namespace Performance
{
/// Limits the number of particles in its object's particle system on slow devices.
class ChangeParticleOnSpecifiedDevices : public engine::Component
{
public:
    struct ParticleSystemClassParameters
    {
        DevicePerformanceClass devicePerformance = DevicePerformanceClass::Slow; ///< and slower ones
        int maxParticles = -1;                                                   ///< −1: this entry sets no limit
        static void Describe(engine::Fields<ParticleSystemClassParameters>& fields);
    };

    std::vector<ParticleSystemClassParameters> particleSystemClassParameters; ///< the first matching entry applies

    static void Describe(engine::Fields<ChangeParticleOnSpecifiedDevices>& fields);

protected:
    void OnStart() override;

private:
    void LimitParticles();

    engine::Handle<engine::ParticleSystem> particles;
};
}
