#pragma once

#include "Sound.h"
#include "base/preferences/PrefNames.h"
#include "engine/object/Component.h"

#include <array>
#include <map>
#include <memory>
#include <string>

namespace engine
{
class AudioClip;
class AudioMixer;
class AudioSource;
}

namespace Trevalo
{
/// Plays music and non-positional sounds, keeps the player's volumes, and silences everything while the game is paused. Every scene has
/// one, on an object with audio sources: the first plays the music, the others take turns with the sounds. Their number should be odd: half
/// of an even number stay unused.
class AudioManager : public engine::Component
{
public:
    using Clip = std::shared_ptr<engine::AudioClip>;

    static const std::map<Sound, std::string> resourcePaths;
    static const std::array<std::string, 2> music; ///< in the menu, in the game

    float defaultSoundVolume = 1; ///< of sounds and music, until the player sets them
    float pauseFadeTime = 0.5f;   ///< real seconds

    static void Describe(engine::Fields<AudioManager>& fields);
    static engine::Handle<AudioManager> Instance();

    // Nothing is played while the volume is 0. With `ignorePause` a sound is heard even while the game is paused.
    void Play(Sound sound, bool ignorePause = true);
    void Play(const std::string& resourcePath, bool ignorePause = true);
    void Play(const Clip& clip, bool ignorePause = true);
    void Play(engine::AudioSource& source, bool ignorePause = true);
    void PlayOneShot(Sound sound) { Play(sound); }
    /// Plays a sound if the scene has a manager.
    static void Announce(const auto& sound)
    {
        if (const engine::Handle<AudioManager> audio = Instance())
            audio->Play(sound);
    }

    void StartMusic(); ///< plays the scene's music
    void PlayMusic(const std::string& resourcePath, bool ignorePause = false);
    void StopMusic();
    void UpdateMusicVolume();

    float SoundVolume() const { return soundVolume; }
    void SetSoundVolume(float value);
    float MusicVolume() const { return musicVolume; }
    void SetMusicVolume(float value);
    void ChangeVolume(PrefNames pref, float value);
    void LoadPrefs();

    /// True once all is silent.
    bool Pause() const { return pause; }
    void SetPause(bool value); ///< pausing fades out, resuming is immediate
    void PauseImmediate();

    /// None when there is no such file.
    Clip LoadAudioResource(const std::string& resourcePath);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void StandAtCamera();
    void ChangeSourceIndex();
    engine::Routine PauseAudio();
    void EndFade();

    std::map<std::string, Clip> resources;
    std::vector<engine::Handle<engine::AudioSource>> sources;
    std::size_t last = 1; ///< the source for the next sound
    float soundVolume = 1;
    float musicVolume = 1;
    bool isPausing = false; ///< it fades out
    bool isPaused = false;  ///< a pause was requested
    bool pause = false;
};
}
