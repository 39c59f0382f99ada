#pragma once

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
};
}
