#pragma once

#include "engine/data/Random.h"
#include "engine/object/Component.h"

namespace engine
{
class AudioSource;
}

namespace Trevalo
{
/// Plays the audio source of its object again and again, with silences of up to ten seconds between.
class AudioRandomPlay : public engine::Component
{
public:
    engine::Handle<engine::AudioSource> audioSource;
    float audioTimer = 0; ///< seconds of silence left

    static void Describe(engine::Fields<AudioRandomPlay>& fields);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    engine::RandomSource random; ///< separate from the game's, so that the same seed still gives the same drive
};
}
