/*
 * Checks how the audio manager shares out its sources, keeps volumes and fades for a pause. Make()
 * builds a manager with a given number of sources, of which the first carries the music and the
 * others the sounds. Play() tells which source took a sound. The mixer belongs to the world and
 * outlives the manager, so tests can also see what a destroyed manager leaves behind.
 */
#include "audio/AudioManager.h"
#include "audio/AudioSlider.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/TestWorld.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/sprite/Sprite.h"
#include "menus/AudioSwitchButtonCommand.h"
#include "ui/widgets/ElementsBar.h"
#include "ui/widgets/SwitchButton.h"

#include <gtest/gtest.h>

using namespace engine;

namespace Trevalo
{
namespace
{
class AudioManagerTest : public testing::Test
{
protected:
    /// Creates the manager with this many audio sources.
    void Make(int count)
    {
        const Handle<SceneObject> object = world.NewObject("AudioManager");
        // Inactive until all components are added, so that the manager begins with its sources in
        // place.
        object->SetActive(false);
        for (int i = 0; i < count; ++i)
            object->Add<AudioSource>()->playOnCreate = false;
        audio = object->Add<AudioManager>();
        object->SetActive(true);
        world.Frame();
        sources = object->GetAll<AudioSource>();
    }
    /// Plays the sound, and returns the index of the source that plays it, or −1.
    int Play(Sound sound)
    {
        // Silences earlier sounds, so that a source found playing afterwards has taken this one.
        // Source 0 is left to the music.
        for (std::size_t i = 1; i < sources.size(); ++i)
            sources[i]->Stop();
        audio->Play(sound);
        for (std::size_t i = 1; i < sources.size(); ++i)
            if (sources[i]->IsPlaying())
                return int(i);
        return -1;
    }

    TestWorld world;
    AudioMixer& listener = world.Get<AudioMixer>();
    Handle<AudioManager> audio;
    std::vector<Handle<AudioSource>> sources;
};

TEST_F(AudioManagerTest, SoundsTakeTurns)
{
    struct Case
    {
        int count;
        std::vector<int> turns;
    };
    // Turns advance by two and wrap round among the sources from 1 on. Of six, 5 + 2 = 7 becomes
    // 2; of five, 3 + 2 = 5 becomes 1 again. With the music's source alone, or none, no sound
    // plays.
    for (const Case& c : {Case{6, {1, 3, 5, 2, 4, 1}}, Case{5, {1, 3, 1}}, Case{2, {1, 1}}, Case{1, {-1, -1}}, Case{0, {-1}}})
    {
        Make(c.count);
        for (const int turn : c.turns)
            EXPECT_EQ(Play(Sound::Star2), turn) << c.count;
        audio->Object().DestroyNow();
    }
}

TEST_F(AudioManagerTest, EverySoundHasItsFile)
{
    Make(3);
    // Default is the one value that must stay silent.
    for (const Sound sound : ValuesOf<Sound>())
        EXPECT_EQ(Play(sound) > 0, sound != Sound::Default) << NameOf(sound);
    for (const std::string& track : AudioManager::music)
        EXPECT_TRUE(audio->LoadAudioResource(track)) << track;
}

TEST_F(AudioManagerTest, SilenceTakesNoTurn)
{
    Make(6);
    Play(Sound::Bong);
    audio->ChangeVolume(PrefNames::Sound, 0);
    EXPECT_EQ(Play(Sound::Bong), -1);
    audio->ChangeVolume(PrefNames::Sound, 1.5f);
    EXPECT_EQ(audio->SoundVolume(), 1);
    // The first sound took source 1 and the silent one took none, so the turn is at 3 and not at
    // 5.
    EXPECT_EQ(Play(Sound::Bong), 3);
    audio->ChangeVolume(PrefNames::Music, 1.5f);
    // Music may exceed 1, whereas the sound volume above was cut to 1.
    EXPECT_EQ(sources[0]->volume, 1.5f);
}

TEST_F(AudioManagerTest, KeepsThePlayersVolumes)
{
    Make(2);
    EXPECT_EQ(audio->SoundVolume(), 1);
    EXPECT_EQ(sources[0]->volume, 1);
    audio->Object().DestroyNow();
    // Changed while there is no manager, so the next one must read it at its start.
    PluginAgents::RemotePrefsAgent::SetFloat(PrefNames::Music, 0.25f);
    Make(2);
    EXPECT_EQ(sources[0]->volume, 0.25f);
    EXPECT_TRUE(sources[0]->IsPlaying() && sources[0]->loop);
}

TEST_F(AudioManagerTest, FadesOutForAPause)
{
    Make(4);
    audio->SetSoundVolume(0.5f);
    // Game time stands still, so the fade has to go by real time.
    GameTime().SetScale(0);
    audio->SetPause(true);
    world.Run(0.2f);
    audio->SetPause(true); // has no effect while it fades
    EXPECT_LT(listener.Volume(), 0.45f);
    EXPECT_FALSE(listener.IsPaused() || audio->Pause());
    // Ends the fade halfway and restores the full volume at once.
    audio->SetPause(false);
    EXPECT_EQ(listener.Volume(), 0.5f);
    audio->SetPause(true);
    world.Run(0.6f);
    EXPECT_TRUE(listener.IsPaused() && audio->Pause());
    // Once paused, the mixer has its volume back, so sounds that play during a pause aren't faint.
    EXPECT_EQ(listener.Volume(), 0.5f);
    const float music = sources[0]->PlayPosition();
    audio->Play(Sound::Fail);
    world.Run(0.2f);
    // The music stands still while the new sound advances.
    EXPECT_EQ(sources[0]->PlayPosition(), music);
    EXPECT_GT(sources[1]->PlayPosition(), 0.1f);
    audio->SetPause(false);
    EXPECT_FALSE(listener.IsPaused() || audio->Pause());
    audio->SetSoundVolume(0);
    audio->SetPause(true);
    EXPECT_TRUE(listener.IsPaused() && audio->Pause()); // there is nothing to fade
}

TEST_F(AudioManagerTest, LeavesNoSceneHalfFaded)
{
    Make(2);
    audio->SetPause(true);
    world.Run(0.2f);
    audio->Object().DestroyNow();
    // The fade had lowered the mixer's volume, and no manager is left to raise it.
    EXPECT_EQ(listener.Volume(), 1);
}

TEST_F(AudioManagerTest, IsSetBySlidersAndSwitches)
{
    Make(2);
    const Handle<ElementsBar> bar = world.New<ElementsBar>("slider");
    // Ten segments, so a value of 3 means 0.3.
    for (int i = 0; i < 10; ++i)
        bar->elements.push_back(world.New<Sprite>("segment"));
    bar->Object().Add<AudioSlider>()->pref = PrefNames::Sound;
    const Handle<SceneObject> object = world.NewObject("switch");
    object->SetActive(false);
    const Handle<SwitchButton> button = object->Add<SwitchButton>();
    const Handle<AudioSwitchButtonCommand> command = object->Add<AudioSwitchButtonCommand>();
    command->pref = PrefNames::Music;
    command->valueOn = 0.8f;
    object->SetActive(true);
    world.Frame();
    EXPECT_EQ(audio->SoundVolume(), 1); // the controls haven't been used yet
    bar->SetValueInt(3);
    EXPECT_FLOAT_EQ(audio->SoundVolume(), 0.3f);
    EXPECT_FLOAT_EQ(PluginAgents::RemotePrefsAgent::GetFloat(PrefNames::Sound), 0.3f);
    button->SetState(true);
    EXPECT_EQ(audio->MusicVolume(), 0.8f);
    button->SetState(false);
    EXPECT_EQ(audio->MusicVolume(), 0);
}
}
}
