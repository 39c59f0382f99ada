#pragma once

#include "audio/AudioManager.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/TestServices.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Path.h"
#include "engine/input/InputSystem.h"
#include "engine/object/World.h"
#include "engine/scene/SceneManager.h"
#include "levels/ScriptedDriver.h"
#include "levels/Searcher.h"
#include "levels/TextOnScreen.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelData.h"
#include "mission/level/LevelDataManager.h"
#include "publisher/ads/ScriptedProvider.h"
#include "publisher/sdk/UseServers.h"
#include "scoring/GarageConfig.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/StoreManager.h"
#include "services/ads/AdManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <gtest/gtest.h>

namespace Trevalo
{
using namespace engine;

/// Runs the whole game without a window, with taps on the screen and a scripted driver. Progress stays on disk from one start to the next.
class WholeWay : public testing::Test
{
protected:
    WholeWay() { UseServers("http://127.0.0.1:1"); } // unreachable: the publisher's test servers may be running on this machine

    void Start()
    {
        Services::Current().preferences = std::make_shared<PreferenceStore>(file);
        world = std::make_unique<World>();
        world->Get<InputSystem>();
        Scenes().Load(KeltoSceneManager::LoadingSceneName);
        ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
    }
    /// Quits from the main menu, or as soon as it opens.
    void Quit()
    {
        ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
        Tap(quit);
        Wait(0.5f);
        services.input->MoveMouse({512, 302}); // yes
        for (const bool down : {true, false})
        {
            services.input->PressMouse(0, down);
            Wait(0.1f);
        }
        EXPECT_TRUE(world->IsQuitting());
        world.reset();
        Services::Current().preferences = nullptr;
    }
    ~WholeWay() override { world.reset(); }

    static bool IsOpen(const char* menu)
    {
        const Handle<MenuWindow> window = MenuManager::Instance().GetMenu(menu);
        return window && window->CurrentMenuState() == MenuState::Open;
    }
    /// Whether this sound is heard; without a name, any sound.
    bool Hears(const std::string& sound = "")
    {
        const AudioMixer& listener = world->Get<AudioMixer>();
        const auto clip = AudioManager::Instance()->LoadAudioResource(sound);
        return std::ranges::any_of(world->FindAll<AudioSource>(), [&](const Handle<AudioSource>& source) {
            const bool isSilent = source->volume == 0 || (listener.IsPaused() && !source->ignoreListenerPause);
            return source->IsPlaying() && !isSilent && (sound.empty() || source->clip == clip);
        });
    }
    static GameManager& Game() { return *GameManager::Instance(); }

    void Frame()
    {
        services.clock->Advance(std::chrono::microseconds(16667));
        world->Step();
    }
    /// Loading in the background takes real time, so the test gets at least ten real seconds for it.
    template <class Test>
    bool Until(Test test, float seconds)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        for (int frames = int(seconds * 60); (frames > 0 || std::chrono::steady_clock::now() < end) && !test(); --frames)
            Frame();
        return test();
    }
    void Wait(float seconds)
    {
        for (int frames = int(seconds * 60); frames > 0; --frames)
            Frame();
    }
    /// In GUI units, on a screen of 1280 x 720.
    void Tap(Vector2 at)
    {
        services.input->TouchDown({640 + 6 * at.x, 360 + 6 * at.y}, 0);
        Wait(0.1f);
        services.input->TouchUp(0);
        Frame();
    }

    void Press(Key key)
    {
        services.input->Hold(key);
        Wait(0.1f);
        services.input->Release(key);
        Frame();
    }
    std::string Text(const char* name) const { return TextOnScreen(*world, name); }

    /// Waits until the mission has loaded, and closes stories and tutorials with Enter.
    void Load()
    {
        ASSERT_TRUE(Until(
            [&] {
                for (const char* told : {"StoryMenu", "MissionDescription", "Tutorial_1"})
                    if (GameManager::Instance() && IsOpen(told))
                        Press(Key::Return);
                return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer && !Game().IsPaused();
            },
            12));
        Wait(0.5f);
    }
    /// Drives the mission from loading to the end screen.
    void Drive(ScriptedDriver& driver)
    {
        Load();
        Searcher searcher(*services.input);
        shownSpeed = 0;
        const bool hasEnded = Until(
            [&] {
                if (searcher.Search())
                    driver.LetGo();
                else if (Game().Vehicle && Game().GameState() <= GameState::Playing)
                    driver.Drive(*Game().Vehicle);
                else
                    driver.LetGo();
                if (IsOpen("Comic") && Game().GameState() == GameState::WaitingForPlayer)
                {
                    Wait(4); // the player looks at it
                    Press(Key::Return);
                }
                if (IsOpen("StoryMenu"))
                    Press(Key::Return);
                if (IsOpen("TimeRewind"))
                {
                    Wait(0.5f);
                    Tap(giveUp);
                }
                shownSpeed = std::max(shownSpeed, std::atoi(Text("value").c_str()));
                return IsOpen("EndGameMenu");
            },
            60);
        EXPECT_TRUE(hasEnded);
        Wait(4); // until the stars have appeared
    }
    void Drive(std::vector<Vector3> way, float cruise)
    {
        ScriptedDriver driver(*services.input);
        driver.way = std::move(way);
        driver.cruise = cruise;
        driver.stopsAtEnd = false;
        Drive(driver);
        EXPECT_NEAR(float(shownSpeed), cruise * 3.6f, 5);
    }
    /// Waits for the window of difficulties, and chooses one.
    void Choose(Vector2 difficulty, Vector2 button)
    {
        ASSERT_TRUE(Until([] { return IsOpen("GameMode"); }, 2));
        Tap(difficulty);
        Tap(button);
    }
    void WinLevel01() { Drive(wayOfLevel01, 14); }
    static int StarsOfLevel01() { return Game().CurrentModeScoreData().front()->StarCount; }

    static constexpr Vector2 play{-66, 9.5f}, missions{-66, -10.5f}, quit{-50, -42.5f}, garage{-66, -26.5f}, buy{22.5f, -32},
        firstMission{30, 35};
    static constexpr Vector2 pause{-97, 50.5f}, leaveMission{0, -36.5f}, giveUp{-86, 49.5f}, nextStep{59, -48}, home{-15, -48};
    static constexpr Vector2 hardness{7, 50}, easy{0, -2.3f}, invincible{0, -18.7f}, done{0, -44}, again{22, -44}, back{-43, -44};

    static inline const std::string& menuMusic = AudioManager::music[0];
    static inline const std::string& gameMusic = AudioManager::music[1];

    TestServices services;
    const std::string file = JoinPath(services.files->persistentData, "preferences");
    std::unique_ptr<World> world;
    int shownSpeed = 0; ///< highest speed shown in the last drive, km/h
};
}
