#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "core/startup/KeltoSceneManager.h"
#include "engine/TestServices.h"
#include "engine/input/InputSystem.h"
#include "engine/object/World.h"
#include "engine/scene/SceneManager.h"
#include "levels/LevelData.h"
#include "levels/LevelDataManager.h"
#include "levels/ScriptedDriver.h"
#include "scoring/LevelScoreDataManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <gtest/gtest.h>

using namespace engine;

namespace Trevalo
{
namespace
{
/// The game from its start to its end, without a window: a finger on the screen, and a driver behind the wheel. What the
/// player has reached stays from one start to the next.
class WholeWay : public testing::Test
{
protected:
    void Start()
    {
        world = std::make_unique<World>();
        world->Get<InputSystem>();
        Scenes().Load(KeltoSceneManager::LoadingSceneName);
        ASSERT_TRUE(Until([] { return IsOpen("MainMenu"); }, 5));
    }
    /// From the main menu, or on the way there.
    void Quit()
    {
        ASSERT_TRUE(Until([] { return IsOpen("MainMenu"); }, 5));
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
    }
    ~WholeWay() override { world.reset(); }

    static bool IsOpen(const char* menu)
    {
        const Handle<MenuWindow> window = MenuManager::Instance().GetMenu(menu);
        return window && window->CurrentMenuState() == MenuState::Open;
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

    /// From the first loading to the end screen.
    void Drive(std::vector<Vector3> way, float cruise)
    {
        ASSERT_TRUE(Until([] { return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer; }, 5));
        ScriptedDriver driver(*services.input);
        driver.way = std::move(way);
        driver.cruise = cruise;
        driver.stopsAtEnd = false;
        const bool hasEnded = Until(
            [&] {
                if (Game().Vehicle && Game().GameState() <= GameState::Playing)
                    driver.Drive(*Game().Vehicle);
                else
                    driver.LetGo();
                return IsOpen("EndGameMenu");
            },
            60);
        EXPECT_TRUE(hasEnded);
        Wait(4); // the stars
    }
    /// In the window of difficulties, once it is open.
    void Choose(Vector2 difficulty, Vector2 button)
    {
        ASSERT_TRUE(Until([] { return IsOpen("GameMode"); }, 2));
        Tap(difficulty);
        Tap(button);
    }
    void WinLevel01() { Drive({{-178, 0, -7.4f}, {-55, 0, -7.4f}}, 14); }
    static int StarsOfLevel01() { return Game().CurrentModeScoreData().front()->StarCount; }

    static constexpr Vector2 play{-66, 9.5f}, missions{-66, -10.5f}, quit{-50, -26.5f}, firstMission{30, 35};
    static constexpr Vector2 pause{-97, 50.5f}, leaveMission{0, -36.5f}, nextStep{22.5f, -48}, home{-52, -48};
    static constexpr Vector2 hardness{7, 50}, easy{0, -2.3f}, invincible{0, -18.7f}, done{0, -44}, again{22, -44}, back{-43, -44};

    TestServices services;
    std::unique_ptr<World> world;
};
}

TEST_F(WholeWay, FromStartToStarsThatStay)
{
    Start();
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
    Tap(pause);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Tap(leaveMission);
    Quit();

    Start();
    Tap(play);
    ASSERT_TRUE(Until([] { return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer; }, 5));
    EXPECT_EQ(Game().CurrentLevelSettings->LevelName, "level02");
    EXPECT_EQ(StarsOfLevel01(), 3);
}

TEST_F(WholeWay, AFailureIsTriedAgain)
{
    Start();
    Tap(play);
    Drive({{-178, 0, -7.4f}, {-160, 0, -8}, {-140, 0, -10.9f}}, 14); // there stands a car
    EXPECT_EQ(Game().GameResult, GameResult::Failed);
    EXPECT_EQ(StarsOfLevel01(), 0);
    Tap(nextStep);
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
    ASSERT_TRUE(Until(isReady, 5));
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
}
