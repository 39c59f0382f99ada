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
    float pitch = 1; ///< 0 stands still
    bool loop = false;
    bool playOnCreate = true;
    bool is3D = true;        ///< false: as loud wherever the listener is
    float minDistance = 1;   ///< up to here at full volume
    float maxDistance = 500; ///< from here on it grows no fainter
    float dopplerLevel = 1;
    bool ignoreListenerVolume = false;
    bool ignoreListenerPause = false;

    static void Describe(Fields<AudioSource>& fields);

    /// From the start; cuts off what it plays.
    void Play();
    /// Beside what it plays.
    void PlayOnce(std::shared_ptr<AudioClip> sound, float withVolume = 1);
    void Stop();
    /// For a loop, frame by frame: it plays while it is loud enough to be heard.
    void PlayAt(float withVolume);
    void Pause() { paused = true; }
    void Resume() { paused = false; }
    /// False by the frame after the clip's end, and while the source is paused; a paused listener changes nothing.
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

    std::vector<Voice> voices; ///< the main one first, if it plays
    bool mainPlays = false;
    bool paused = false;
};
}
