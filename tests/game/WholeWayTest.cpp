#include "ads/ScriptedProvider.h"
#include "ads/game/AdManager.h"
#include "audio/AudioManager.h"
#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "core/startup/KeltoSceneManager.h"
#include "engine/TestServices.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Path.h"
#include "engine/input/InputSystem.h"
#include "engine/object/World.h"
#include "engine/scene/SceneManager.h"
#include "levels/LevelData.h"
#include "levels/LevelDataManager.h"
#include "levels/ScriptedDriver.h"
#include "levels/TextOnScreen.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/StoreManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "vehicles/garage/GarageConfig.h"

#include <gtest/gtest.h>

#include <thread>

using namespace engine;

namespace Trevalo
{
namespace
{
/// The game from its start to its end, without a window: a finger on the screen, and a driver behind the wheel. What the
/// player has reached is on the disk from one start to the next.
class WholeWay : public testing::Test
{
protected:
    void Start()
    {
        Services::Current().preferences = std::make_shared<PreferenceStore>(file);
        world = std::make_unique<World>();
        world->Get<InputSystem>();
        Scenes().Load(KeltoSceneManager::LoadingSceneName);
        ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
    }
    /// From the main menu, or on the way there.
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
    /// Some sound, or this one.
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
    template <class Test>
    bool Until(Test test, float seconds)
    {
        for (int frames = int(seconds * 60); frames > 0 && !test(); --frames)
            Frame();
        return test();
    }
    void Wait(float seconds)
    {
        Until([] { return false; }, seconds);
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

    /// Somebody may have something to say: Enter goes on.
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
    /// From the first loading to the end screen.
    void Drive(std::vector<Vector3> way, float cruise, bool stopsAtEnd = false, std::vector<Vector3> then = {})
    {
        Load();
        ScriptedDriver driver(*services.input);
        driver.way = std::move(way);
        driver.cruise = cruise;
        driver.stopsAtEnd = stopsAtEnd;
        int shownSpeed = 0; // the highest, km/h
        const bool hasEnded = Until(
            [&] {
                if (Game().Vehicle && Game().GameState() <= GameState::Playing)
                    driver.Drive(*Game().Vehicle);
                else
                    driver.LetGo();
                if (IsOpen("Comic") && Game().GameState() == GameState::WaitingForPlayer && !then.empty())
                {
                    driver.Take(std::exchange(then, {}));
                    Wait(4); // it is looked at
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
        EXPECT_NEAR(float(shownSpeed), cruise * 3.6f, 5);
        Wait(4); // the stars
    }
    /// In the window of difficulties, once it is open.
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
    static constexpr Vector2 pause{-97, 50.5f}, leaveMission{0, -36.5f}, giveUp{-80.5f, -28.5f}, nextStep{22.5f, -48}, home{-52, -48};
    static constexpr Vector2 hardness{7, 50}, easy{0, -2.3f}, invincible{0, -18.7f}, done{0, -44}, again{22, -44}, back{-43, -44};

    static inline const std::string& menuMusic = AudioManager::music[0];
    static inline const std::string& gameMusic = AudioManager::music[1];

    TestServices services;
    const std::string file = JoinPath(services.files->persistentData, "preferences");
    std::unique_ptr<World> world;
};
}

TEST_F(WholeWay, FromStartToStarsThatStay)
{
    Start();
    EXPECT_TRUE(Hears(menuMusic) && !Hears(gameMusic));
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Tap(firstMission);
    WinLevel01();
    EXPECT_EQ(Game().GameResult, GameResult::Finished);
    EXPECT_EQ(StarsOfLevel01(), 3);

    Tap(nextStep);
    ASSERT_TRUE(Until([] { return Game().GameState() == GameState::WaitingForPlayer; }, 5));
    EXPECT_EQ(Game().CurrentLevelSettings->LevelName, "level02");
    Wait(1);
    EXPECT_TRUE(Hears(gameMusic) && !Hears(menuMusic));
    Tap(pause);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Wait(1);
    EXPECT_FALSE(Hears());
    Tap(leaveMission);
    ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
    const float now = GameTime().Now();
    Wait(1);
    EXPECT_NEAR(GameTime().Now(), now + 1, 0.1f);
    EXPECT_TRUE(Hears(menuMusic) && !Hears(gameMusic));
    Quit();

    Start();
    Wait(1); // they are counted up
    EXPECT_EQ(Text("coins won"), "120");
    Tap(play);
    ASSERT_TRUE(Until([] { return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer; }, 5));
    EXPECT_EQ(Game().CurrentLevelSettings->LevelName, "level02");
    EXPECT_EQ(StarsOfLevel01(), 3);
}

TEST_F(WholeWay, TheNextVehicleIsBoughtFromTheEndScreenAndPainted)
{
    using Scoring::StoreManager;
    Start();
    const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
    for (int i = 0; i < 4; ++i)
        records[i]->StarCount = 2;
    StoreManager::Instance().SetCurrencyCount(300); // what they have brought
    Tap(play);
    Drive({{-11.7f, 0, -121},
           {-11.7f, 0, -92},
           {-13.5f, 0, -86},
           {-19, 0, -83.5f},
           {-26, 0, -82.5f},
           {-30.5f, 0, -84},
           {-31.5f, 0, -87.5f},
           {-31.5f, 0, -91}},
          11, true, {{-26.7f, 0, 2.7f}, {-10, 0, 7.8f}, {0, 0, 11}, {60, 0, 11.5f}});
    EXPECT_EQ(StoreManager::Instance().CurrencyCount(), 500);
    Tap(nextStep);
    ASSERT_TRUE(Until([] { return IsOpen("EndScreenCurrencyEnoughMenu"); }, 2));
    Tap(buy);
    ASSERT_TRUE(Until([] { return IsOpen("CongratulationsCurrencyPurchase"); }, 2));
    EXPECT_EQ(StoreManager::Instance().CurrencyCount(), 0);
    Tap({-36, -48}); // to the menu
    ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
    Tap(garage);
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 2));
    EXPECT_EQ(Text("vehicle"), "救生艇");
    Tap({8, -44}); // orange
    Tap({-96.5f, 50});
    Quit();

    Start();
    EXPECT_EQ(GarageConfigDataManager::Instance().Config().CurrentVehicleType(), VehicleType::RIB);
    EXPECT_EQ(GarageConfigDataManager::Instance().Config().GetSerializableParameters(VehicleType::RIB)->currentColorID, 2);
    EXPECT_EQ(StoreManager::Instance().CurrencyCount(), 0);
    EXPECT_EQ(Scoring::LevelScoreDataManager::Instance().LoadModeScores()[5]->LevelState, Scoring::LevelState::Unlocked);
}

TEST_F(WholeWay, WhatWasChangedIsOnTheDiskWhenTheWindowLosesTheFocus)
{
    Start();
    Preferences().SetFloat("Music", 0.25f);
    world->SetPaused(true);
    const auto isKept = [this] { return PreferenceStore(file).Float("Music") == 0.25f; };
    for (int i = 0; i < 100 && !isKept(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(20)); // it is written beside the game
    EXPECT_TRUE(isKept());
}

TEST_F(WholeWay, AFailureIsTriedAgain)
{
    Start();
    Tap(play);
    Drive({{-178, 0, -7.4f}, {-160, 0, -8}, {-140, 0, -10.9f}}, 14); // there stands a car
    EXPECT_EQ(Game().GameResult, GameResult::Failed);
    EXPECT_EQ(StarsOfLevel01(), 0);
    Press(Key::Return); // the yellow button
    WinLevel01();
    EXPECT_EQ(Game().GameResult, GameResult::Finished);
    EXPECT_EQ(StarsOfLevel01(), 3);
    Tap(home);
    Quit();
}

TEST_F(WholeWay, HowHardItIsIsThePlayersChoice)
{
    const auto isReady = [] { return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer; };
    Start();
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Tap(hardness);
    Choose(easy, done);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Tap(firstMission);
    Load();
    EXPECT_EQ(Game().BestTime, 2 * Levels::LevelDataManager::Instance().LastLoadedLevelData->Settings->TargetTime);
    Wait(1);
    Tap(pause);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Tap({20, -4.5f});
    Choose(invincible, back);
    Wait(1);
    EXPECT_EQ(Settings::Chosen().GameDifficulty(), GameDifficulty::Kids) << "taken back: nothing was started";
    Tap(leaveMission);
    Quit();

    Start();
    EXPECT_EQ(Settings::Chosen().GameDifficulty(), GameDifficulty::Kids);
    Tap(play);
    Drive({{-178, 0, -7.4f}, {-160, 0, -8}, {-140, 0, -10.9f}}, 14); // there stands a car
    EXPECT_EQ(Game().GameResult, GameResult::Failed);
    Tap({-7, -48});
    Choose(invincible, again);
    ASSERT_TRUE(Until(isReady, 5));
    Wait(1);
    for (const auto& [name, window] : MenuManager::Instance().MenuWindows())
        EXPECT_EQ(window->CurrentMenuState(), MenuState::Closed) << name;
    services.input->TouchDown({640 + 6 * 90, 360 - 6 * 38}, 0); // the pedal
    Wait(2);
    EXPECT_GT(Game().Vehicle->Velocity(), 2);
    services.input->TouchUp(0);
    bool hasCrashed = false;
    Game().Vehicle->VehicleCollision.Add([&] { hasCrashed = true; });
    ScriptedDriver driver(*services.input);
    driver.way = {{-160, 0, -8}, {-140, 0, -10.9f}};
    EXPECT_TRUE(Until([&] { return driver.Drive(*Game().Vehicle), hasCrashed; }, 20));
    driver.LetGo();
    Wait(3);
    EXPECT_EQ(Game().GameState(), GameState::Playing);
}

/// From the menu through a lost and a won mission, and back: how many frames each next screen takes.
TEST_F(WholeWay, IsAsFastWithAnyAds)
{
    struct Kind
    {
        const char* name;
        const char* tag;
        bool shows;
        float failsAfter;
    };
    std::string expected;
    for (const Kind& kind : {Kind{"none", "Nobody", false, 0}, Kind{"refuses", "X", false, 0}, Kind{"never answers", "X", true, 0},
                             Kind{"fails late", "X", true, 2}, Kind{"the own ones", "NV", true, 0}})
    {
        std::filesystem::remove(file);
        Start();
        if (kind.tag == std::string("X"))
        {
            const Handle<ScriptedProvider> provider = ScriptedProvider::Make("X", kind.shows);
            provider->failsAfter = kind.failsAfter;
        }
        Hubrex::Dictionary config{{"BANNER_SEQUENCE", kind.tag}, {"END_GAME_AD_INTERVAL", "1"}, {"HX_SAVE_CP", "FALSE"}};
        for (const auto variant : ValuesOf<AdManager::FullScreenVariant>())
            config["AD_VARIANT_" + NameOf(variant)] = kind.tag;
        Hubrex::Instance()->platformHubrex->UpdateConfiguration(config);
        Wait(1);

        std::string way;
        const auto next = [&](Key key, auto isThere) {
            int frames = 0;
            if (AdManager::IsScreenTaken())
                Press(Key::Escape); // one closes the picture
            Press(key);
            while (!isThere() && frames < 1000)
                Frame(), ++frames;
            way += std::to_string(frames) + " ";
            Wait(5);
        };
        const auto isReady = [] { return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer; };
        next(Key::Return, isReady);
        for (const GameResult result : {GameResult::Failed, GameResult::Finished})
        {
            Press(Key::Up);
            Game().PlayEndGameAnimation(result);
            ASSERT_TRUE(Until([] { return IsOpen("EndGameMenu"); }, 20)) << kind.name;
            Wait(5);
            next(Key::Return, isReady);
        }
        next(Key::Escape, [] { return IsOpen("PauseMenu"); });
        if (AdManager::IsScreenTaken())
            Press(Key::Escape);
        Tap(leaveMission);
        ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5)) << kind.name;
        if (expected.empty())
            expected = way;
        EXPECT_EQ(way, expected) << kind.name;
        world.reset();
        Services::Current().preferences = nullptr;
    }
}
}
