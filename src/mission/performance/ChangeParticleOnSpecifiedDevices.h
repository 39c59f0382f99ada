#pragma once

#include "PerformanceTypes.h"
#include "engine/object/Component.h"

namespace engine
{
class ParticleSystem;
}

namespace Performance
{
/// Allows the particle system on its object fewer particles on slow devices.
class ChangeParticleOnSpecifiedDevices : public engine::Component
{
public:
    struct ParticleSystemClassParameters
    {
        DevicePerformanceClass devicePerformance = DevicePerformanceClass::Slow; ///< and slower ones
        int maxParticles = -1;                                                   ///< −1: this entry sets no limit
        static void Describe(engine::Fields<ParticleSystemClassParameters>& fields);
    };

    std::vector<ParticleSystemClassParameters> particleSystemClassParameters; ///< the first one that fits counts

    static void Describe(engine::Fields<ChangeParticleOnSpecifiedDevices>& fields);

protected:
    void OnStart() override;

private:
    void LimitParticles();

    engine::Handle<engine::ParticleSystem> particles;
};
}
