/*
 * Presses the back key in whole scenes and checks where it leads: from the menu scene to the
 * settings, from the end screen to the menu scene, and from a window to the one beneath it. The
 * world runs on briefly after each press, because the outcome shows only in later frames.
 */
#include "run/BackButtonHandler.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "levels/Mission.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(BackButtonHandler, TheMenuKeyLeadsFromTheMenuToTheSettings)
{
    TestWorld world;
    world.Get<InputSystem>();
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::MenuSceneName);
    world.Run(1);
    world.input->Hold(Key::Menu);
    world.Frame();
    world.input->Release(Key::Menu);
    world.Run(0.1f);
    EXPECT_TRUE(MenuManager::Instance().GetMenu("Settings")->IsOpenOrOpening());
}

TEST(BackButtonHandler, WhoLeavesATalkWithOnePressTooManyStillSeesHisStars)
{
    Mission mission("level03");
    mission.Start();
    mission.Game().PlayEndGameAnimation(GameResult::Finished);
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 10));
    // The first press comes 0.2 s after the end screen appears and must be ignored; the second,
    // more than three seconds later, leaves for the menu scene.
    for (const bool areSeen : {false, true})
    {
        mission.Wait(areSeen ? 3 : 0.2f);
        mission.world.input->Hold(Key::Escape).Release(Key::Escape);
        mission.world.Run(0.1f);
        EXPECT_EQ(KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName), areSeen);
    }
}

TEST(BackButtonHandler, EscapeClosesTheDifficultiesAlsoOutsideTheArea)
{
    Mission mission("level03");
    mission.Start();
    mission.Wait(1);
    mission.Game().StartCrashHandlingProcess(CrashContext::EndAreaCrash, 2.5f); // the player pauses before the rewind
    MenuManager& menus = MenuManager::Instance();
    // GameMode lies on top of PauseMenu, so one press may close only the upper window.
    for (const char* menu : {"PauseMenu", "GameMode"})
        menus.OpenMenu(menu, false);
    mission.world.input->Hold(Key::Escape).Release(Key::Escape);
    mission.Wait(0.1f);
    EXPECT_FALSE(menus.GetMenu("GameMode")->IsOpenOrOpening());
    EXPECT_TRUE(menus.GetMenu("PauseMenu")->IsOpenOrOpening());
}
