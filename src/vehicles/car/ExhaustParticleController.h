/*
 * Declares the component that links a drivetrain to a particle system.
 */
#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace engine
{
class ParticleSystem;
}

namespace Trevalo
{
class Drivetrain;

/// Smoke from the exhaust: the more, the harder the engine works.
class ExhaustParticleController : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower;

    // May be empty: the intensity is then still stored, but nothing is shown.
    engine::Handle<engine::ParticleSystem> particle;
    // If empty, the smoke keeps the intensity it was last given.
    engine::Handle<Drivetrain> drivetrain;

    static void Describe(engine::Fields<ExhaustParticleController>& fields);

    float Intensity() const { return intensity; } ///< 0.1 to 1
    void SetIntensity(float value);

protected:
    // Starts at the lowest intensity, which replaces the field's initial 0.2.
    void OnStart() override { SetIntensity(0.1f); }
    void OnUpdate() override;

private:
    float intensity = 0.2f;
};
}
