#pragma once

#include "engine/object/Component.h"

namespace engine
{
class AudioSource;
class ParticleSystem;
}

namespace Trevalo
{
class EmergencyCheckpoint;

/// The water jet of a fire boat, fire engine, ladder truck or quad. Turns to the fire and sprays while the crew works there, as far as the
/// fire is from the stop.
class WaterCannon : public engine::Component
{
public:
    engine::Handle<engine::ParticleSystem> particle;
    engine::Handle<engine::ParticleSystem> spray; ///< where the water comes down; may be missing
    float rotationSpeed = 10;

    static void Describe(engine::Fields<WaterCannon>& fields);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void StartParticle(EmergencyCheckpoint& checkpoint);
    void StopParticle();
    void HandleRecorderState();
    void Aim();
    void Sound();

    engine::Handle<engine::AudioSource> sound;  ///< on the jet
    engine::Handle<engine::SceneObject> target; ///< none when idle
};
}
