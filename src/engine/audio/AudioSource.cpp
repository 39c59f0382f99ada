/*
 * Keeps the list of voices a source is playing and moves them through time. Play, PlayOnce and
 * Stop edit the list; AudioMixer calls Advance, which adds time and drops voices that have ended;
 * AudioOutput reads the result. `mainPlays` tells whether the first voice is that of `clip`, so
 * flag and list have to change together.
 */
#include "AudioSource.h"

#include "AudioClip.h"
#include "AudioMixer.h"
#include "engine/object/World.h"

#include <cmath>
#include <utility>

namespace engine
{
namespace
{
const Registered<AudioSource> registered;

std::uint64_t NextNumber()
{
    static std::uint64_t last = 0;
    return ++last;
}
}

void AudioSource::Describe(Fields<AudioSource>& fields)
{
    fields.Add<&AudioSource::clip, &AudioSource::volume, &AudioSource::pitch, &AudioSource::loop, &AudioSource::playOnCreate,
               &AudioSource::is3D, &AudioSource::minDistance, &AudioSource::maxDistance, &AudioSource::dopplerLevel,
               &AudioSource::ignoreListenerVolume, &AudioSource::ignoreListenerPause>();
}

void AudioSource::OnCreate() { World::Current().Get<AudioMixer>(); }

void AudioSource::OnEnable()
{
    if (playOnCreate)
        Play();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::Play()
{
    // A restart puts in a voice with a new number. AudioOutput therefore opens a new channel and
    // fades out the old one.
    if (mainPlays)
        voices.erase(voices.begin());
    paused = false;
    mainPlays = clip && IsActiveAndEnabled();
    if (mainPlays)
        voices.insert(voices.begin(), {.number = NextNumber(), .clip = clip});
}

void AudioSource::PlayOnce(std::shared_ptr<AudioClip> sound, float withVolume)
{
    if (sound && IsActiveAndEnabled())
        voices.push_back({.number = NextNumber(), .clip = std::move(sound), .volume = withVolume});
}

void AudioSource::Stop()
{
    voices.clear();
    mainPlays = paused = false;
}

void AudioSource::PlayAt(float withVolume)
{
    volume = withVolume;
    if (volume < 0.02f)
        Stop();
    else if (!IsPlaying())
        Play();
}

float AudioSource::PlayPosition() const { return mainPlays ? voices.front().position : 0; }

void AudioSource::Advance(float seconds, bool listenerPaused)
{
    const bool held = paused || (listenerPaused && !ignoreListenerPause);
    // Runs backwards, so that erasing voice i leaves the indices still to come valid.
    for (std::size_t i = voices.size(); i-- > 0;)
    {
        Voice& voice = voices[i];
        const bool isMain = i == 0 && mainPlays;
        voice.held = held;
        // The first frame that isn't held just sets `begun` and adds no time; a held frame leaves
        // `begun` as it is.
        if (held || !std::exchange(voice.begun, true))
            continue;
        voice.position += seconds * std::abs(pitch);
        const float length = voice.clip->Length();
        if (voice.position < length)
            continue;
        // Keeps the overshoot: in a clip of 2 s, position 2.1 becomes 0.1.
        if (isMain && loop)
            voice.position = std::fmod(voice.position, length);
        else
        {
            voices.erase(voices.begin() + i);
            mainPlays = mainPlays && !isMain;
        }
    }
}
}
