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

/// The jet of a fire boat, a fire engine, a ladder truck or a quad. It turns to what burns, and sprays while the crew works there: it
/// reaches as far as the stop lies from the fire.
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
