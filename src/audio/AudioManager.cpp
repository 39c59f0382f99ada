/*
 * Plays a scene's music on the first audio source and its sounds on the others in turn, and
 * silences them through the world's mixer while the game is paused. OnCreate must gather the
 * sources and read the volumes before OnStart starts the music. Clips are loaded on first use and
 * kept by path. A pause normally runs as a routine that fades the mixer's volume, pauses it and
 * then restores the volume; resuming or pausing at once has to stop that routine first.
 */
#include "AudioManager.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/ResourceStore.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "ui/layout/PlacementManager.h"
#include "ui/tweens/Tween.h"

using namespace engine;
using AnimationContainers::TimeMode;
using AnimationContainers::Tween;
using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const Registered<AudioManager> registered;

// The mixer belongs to the world and not to the scene, so its volume and its pause outlast a
// manager. That is why OnCreate lifts a pause that was left over.
AudioMixer& Listener() { return World::Current().Get<AudioMixer>(); }
}

const std::map<Sound, std::string> AudioManager::resourcePaths = {
    {Sound::Button, "Audio/Sound/GUI/button"},
    {Sound::Proximity, "Audio/Sound/HUD/proximityBeep"},
    {Sound::Star1, "Audio/Sound/GUI/star1"},
    {Sound::Star2, "Audio/Sound/GUI/star2"},
    {Sound::Star3, "Audio/Sound/GUI/star3"},
    {Sound::Star4, "Audio/Sound/GUI/star4"},
    {Sound::Fail, "Audio/Sound/GUI/fail"},
    {Sound::Highscore, "Audio/Sound/GUI/highscore"},
    {Sound::Unlock, "Audio/Sound/GUI/unlock"},
    {Sound::EngineStart, "Audio/Sound/Car/engine-start"},
    {Sound::EngineStop, "Audio/Sound/Car/engine-stop"},
    {Sound::Bong, "Audio/Sound/GUI/bong"},
    {Sound::Lowscore, "Audio/Sound/GUI/score"},
    {Sound::Vroom, "Audio/Sound/GUI/vroom"},
};

const std::array<std::string, 2> AudioManager::music = {"Audio/Music/menu", "Audio/Music/game"};

void Describe(Names<Sound>& names)
{
    using enum Sound;
    names.Add<Default, Button, Proximity, Star1, Star2, Star3, Star4, Fail, Highscore, Unlock, EngineStart, EngineStop, Bong, Lowscore,
              Vroom>();
}

void AudioManager::Describe(Fields<AudioManager>& fields) { fields.Add<&AudioManager::defaultSoundVolume, &AudioManager::pauseFadeTime>(); }

Handle<AudioManager> AudioManager::Instance() { return World::Current().Find<AudioManager>(); }

void AudioManager::OnCreate()
{
    Listener().SetPaused(false);
    LoadPrefs();
    sources = Object().GetAll<AudioSource>();
    PlacementManager& placement = PlacementManager::Instance();
    NowOrOnce(bool(placement.Cam()), placement.CameraLoaded, [this] { StandAtCamera(); });
    for (const Handle<AudioSource>& source : sources)
        source->ignoreListenerVolume = true; // they are given the player's volume when they play
}

void AudioManager::OnDestroy()
{
    if (isPausing) // otherwise the next scene would start at the faded volume
        Listener().SetVolume(soundVolume);
}

void AudioManager::StandAtCamera()
{
    if (const Handle<Camera> camera = PlacementManager::Instance().Cam())
        Object().SetPosition(camera->Position());
}

void AudioManager::OnStart() { StartMusic(); }

// Sounds

void AudioManager::Play(Sound sound, bool ignorePause)
{
    // A sound without a path, such as Sound::Default, plays nothing.
    if (const auto path = resourcePaths.find(sound); path != resourcePaths.end())
        Play(path->second, ignorePause);
}

void AudioManager::Play(const std::string& resourcePath, bool ignorePause) { Play(LoadAudioResource(resourcePath), ignorePause); }

void AudioManager::Play(const Clip& clip, bool ignorePause)
{
    // Source 0 is kept for the music, so sounds need a second one. The check also keeps
    // sources[last] in range, as last starts at 1, and spares ChangeSourceIndex a division by
    // zero.
    if (!clip || soundVolume == 0 || sources.size() < 2)
        return;
    AudioSource& source = *sources[last];
    source.volume = soundVolume;
    source.clip = clip;
    Play(source, ignorePause);
    ChangeSourceIndex();
}

void AudioManager::Play(AudioSource& source, bool ignorePause)
{
    // The source's own volume isn't touched here, so a caller that passes its own source sets that
    // itself. The sound volume only decides whether it plays at all.
    if (soundVolume == 0)
        return;
    source.ignoreListenerPause = ignorePause;
    source.Play();
}

// Moves on by two and wraps around within 1 to size - 1, never reaching the music's source. With
// four sources last goes 1, 3, 2 and back to 1; with five it only alternates between 1 and 3.
void AudioManager::ChangeSourceIndex() { last = (last + 1) % (sources.size() - 1) + 1; }

AudioManager::Clip AudioManager::LoadAudioResource(const std::string& resourcePath)
{
    const auto [entry, isNew] = resources.try_emplace(resourcePath);
    // A file that isn't found leaves an empty clip in the map, so it is looked for only once.
    if (isNew)
        entry->second = Resources().Load<AudioClip>(resourcePath);
    return entry->second;
}

// Music

void AudioManager::StartMusic() { PlayMusic(music[KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName) ? 0 : 1]); }

// Unlike the sounds, music obeys the pause unless the caller asks otherwise.
void AudioManager::PlayMusic(const std::string& resourcePath, bool ignorePause)
{
    if (sources.empty())
        return;
    AudioSource& source = *sources[0];
    source.clip = LoadAudioResource(resourcePath);
    source.loop = true;
    source.ignoreListenerPause = ignorePause;
    // Set before the start, so that the music doesn't begin at whatever volume the source had.
    UpdateMusicVolume();
    source.Play();
}

void AudioManager::StopMusic()
{
    if (!sources.empty())
        sources[0]->Stop();
}

void AudioManager::UpdateMusicVolume()
{
    if (!sources.empty())
        sources[0]->volume = musicVolume;
}

// Volumes

void AudioManager::LoadPrefs()
{
    soundVolume = RemotePrefsAgent::GetFloat(PrefNames::Sound, defaultSoundVolume);
    musicVolume = RemotePrefsAgent::GetFloat(PrefNames::Music, defaultSoundVolume);
}

void AudioManager::SetSoundVolume(float value)
{
    Listener().SetVolume(value);
    // Read back from the mixer, so that restoring soundVolume after a fade gives exactly the
    // volume that the mixer had kept.
    soundVolume = Listener().Volume();
}

void AudioManager::SetMusicVolume(float value)
{
    musicVolume = value;
    UpdateMusicVolume();
}

void AudioManager::ChangeVolume(PrefNames pref, float value)
{
    if (pref == PrefNames::Sound)
        SetSoundVolume(value);
    else if (pref == PrefNames::Music)
        SetMusicVolume(value);
}

// Pauses

void AudioManager::SetPause(bool value)
{
    if (!value)
    {
        // The fade has to end first. Left running, it would lower the volume again and pause the
        // mixer after the game has resumed.
        EndFade();
        Listener().SetVolume(soundVolume);
        Listener().SetPaused(false);
        isPaused = pause = false;
        return;
    }
    // isPaused is set as soon as a pause is requested, so a repeated request doesn't start a
    // second fade.
    if (isPaused || isPausing)
        return;
    isPaused = true;
    // With a sound volume of 0 there is nothing to fade and Pause() is true on return. Otherwise
    // it turns true only when PauseAudio has finished.
    if (soundVolume > 0)
        StartRoutine(PauseAudio(), "PauseAudio");
    else
    {
        Listener().SetPaused(true);
        pause = true;
    }
}

void AudioManager::PauseImmediate()
{
    EndFade();
    pause = true;
    Listener().SetPaused(true);
    // A fade that was cut short has left the volume lowered. It is put back after the mixer is
    // paused, so that the jump isn't heard.
    Listener().SetVolume(soundVolume);
}

void AudioManager::EndFade()
{
    // The name must match the one given to StartRoutine. A stopped routine doesn't reach its last
    // lines, so isPausing is cleared here.
    StopRoutines("PauseAudio");
    isPausing = false;
}

Routine AudioManager::PauseAudio()
{
    isPausing = true;
    // Each step starts from the volume already lowered, so it falls faster than a straight line:
    // from 1, steps at parts 0.25 and 0.5 give 0.75 and then 0.375. Part 1 gives 0 in any case.
    co_await Tween(TimeMode::RealTime, pauseFadeTime, [](float part) { Listener().SetVolume(Lerp(Listener().Volume(), 0.0f, part)); });
    Listener().SetPaused(true);
    co_await NextFrame(); // restore the volume only once nothing can be heard
    Listener().SetVolume(soundVolume);
    pause = true;
    isPausing = false;
}
}
