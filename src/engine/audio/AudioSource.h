#pragma once

#include "Voice.h"
#include "engine/object/Component.h"

namespace engine
{
/// Plays sounds where its object stands.
class AudioSource : public Component
{
public:
    std::shared_ptr<AudioClip> clip;
    float volume = 1;
    float pitch = 1; ///< 0 halts the sound
    bool loop = false;
    bool playOnCreate = true;
    bool is3D = true;        ///< false: equally loud everywhere
    float minDistance = 1;   ///< metres; full volume up to here
    float maxDistance = 500; ///< metres; no further fading beyond
    float dopplerLevel = 1;
    bool ignoreListenerVolume = false;
    bool ignoreListenerPause = false;

    static void Describe(Fields<AudioSource>& fields);

    /// Plays `clip` from its start, even if it is already playing.
    void Play();
    /// Plays a sound once, on top of whatever is playing.
    void PlayOnce(std::shared_ptr<AudioClip> sound, float withVolume = 1);
    void Stop();
    /// For loops, called every frame: sets the volume and plays only while that is audible.
    void PlayAt(float withVolume);
    void Pause() { paused = true; }
    void Resume() { paused = false; }
    /// False from the frame after the clip's end, and while the source itself is paused. A paused listener makes no difference.
    bool IsPlaying() const { return !voices.empty() && !paused; }
    float PlayPosition() const;

    const std::vector<Voice>& Voices() const { return voices; }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class AudioMixer;
    void Advance(float seconds, bool listenerPaused);

    std::vector<Voice> voices; ///< that of `clip` comes first, if it is playing
    bool mainPlays = false;
    bool paused = false;
};
}
