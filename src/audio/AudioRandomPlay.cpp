/*
 * Counts down a silence in the frames in which the source is quiet, then starts it again.
 */
#include "AudioRandomPlay.h"

#include "engine/audio/AudioSource.h"

namespace Trevalo
{
namespace
{
const engine::Registered<AudioRandomPlay> registered;
constexpr float longestSilence = 10;
}

void AudioRandomPlay::Describe(engine::Fields<AudioRandomPlay>& fields) { fields.Add<&AudioRandomPlay::audioTimer>(); }

void AudioRandomPlay::OnStart() { audioSource = Get<engine::AudioSource>(); }

void AudioRandomPlay::OnLateUpdate()
{
    // Drawn anew in every frame of playing; the last draw before the clip ends counts.
    if (audioSource->IsPlaying())
        audioTimer = random.Range(0, longestSilence);
    else if ((audioTimer -= GameTime().Delta()) <= 0)
        audioSource->Play();
}
}
