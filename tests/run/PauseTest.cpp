/*
 * Checks how menus pause the mission and how a countdown lets it go on after the last of them
 * closes. The fixture gives one window a PauseManager and the other a GameplayPausingMenu, starts
 * the game and collects the countdown's events as words in a string. The tests then open and close
 * windows, run time past the countdown and ask whether the game is still paused.
 */
#include "run/PauseManager.h"

#include "hud/TestHud.h"
#include "hud/messages/MessageManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct PauseTest : testing::Test
{
    PauseTest()
    {
        Window("PauseMenu")->Object().Add<PauseManager>();
        Window("SettingsMenu")->Object().Add<GameplayPausingMenu>();
        messages->CountdownFinished.Add([this] { told += "finished "; });
        messages->CountdownCanceled.Add([this] { told += "canceled "; });
        hud.Frame();
        Play();
    }
    Handle<MenuWindow> Window(const char* name)
    {
        const Handle<MenuWindow> window = hud.New<MenuWindow>(name);
        hud.Frame();
        return window;
    }
    void Play() { hud.game->StartGame(); }
    // Empties the record as it reads it, so each call tells only what happened since the last one.
    std::string Told() { return std::exchange(told, ""); }
    bool IsPaused() { return hud.game->IsPaused(); }

    // Declared before the messages, whose initializer already creates an object in it.
    TestHud hud;
    MenuManager& menus = MenuManager::Instance();
    Handle<MessageManager> messages = hud.New<MessageManager>("messages");
    std::string told;
};
}

TEST_F(PauseTest, PlayGoesOnAfterTheCountdown)
{
    menus.OpenMenu("PauseMenu");
    EXPECT_TRUE(IsPaused());
    menus.OpenMenu("SettingsMenu"); // opened and left again: the mission stays paused
    menus.GoBack();
    EXPECT_EQ(Told(), "canceled ");
    menus.CloseMenu("PauseMenu");
    // The countdown must end between 1.7 and 1.9 seconds after closing, so the runs of two or
    // three seconds elsewhere outlast it.
    hud.Run(1.7f);
    EXPECT_TRUE(IsPaused());
    hud.Run(0.2f);
    EXPECT_FALSE(IsPaused());
    EXPECT_EQ(Told(), "finished ");
}

TEST_F(PauseTest, LastsUntilTheLastOfItsMenusIsClosed)
{
    for (const char* menu : {"PauseMenu", "SettingsMenu", "PauseMenu"}) // the pause menu has a key of its own
        menus.OpenMenu(menu);
    // Two steps back suffice for three openings, since the pause menu was opened twice. The first
    // leaves one menu open, so the game stays paused.
    for (const bool isPaused : {true, false})
    {
        menus.GoBack();
        hud.Run(3);
        EXPECT_EQ(IsPaused(), isPaused);
    }
}

TEST_F(PauseTest, OpeningTheMenuAgainStopsTheCountdown)
{
    menus.OpenMenu("PauseMenu");
    menus.CloseMenu("PauseMenu");
    hud.Run(0.5f);
    menus.OpenMenu("PauseMenu");
    hud.Run(3);
    EXPECT_TRUE(IsPaused());
    menus.CloseMenu("PauseMenu");
    hud.Run(2);
    EXPECT_FALSE(IsPaused());
    // Two closings but one finish: the countdown interrupted after half a second never completes.
    EXPECT_EQ(Told(), "canceled canceled finished ");
}

TEST_F(PauseTest, WhatSomebodyElsePausedStaysSo)
{
    hud.game->PauseLevel(true);
    menus.OpenMenu("PauseMenu");
    menus.CloseMenu("PauseMenu");
    hud.Run(3);
    EXPECT_TRUE(IsPaused());
    hud.game->PauseLevel(false);
    // Once the outside pause is lifted, a menu must release the game again, so the earlier pause
    // may not be remembered.
    menus.OpenMenu("SettingsMenu");
    menus.CloseMenu("SettingsMenu");
    hud.Run(3);
    EXPECT_FALSE(IsPaused());
}

TEST_F(PauseTest, TheMenuStopsTheGameOverAnyWindowAndLetsItGoOn)
{
    Window("Comic"); // the next step has loaded behind it
    menus.OpenMenu("Comic");
    for (const bool loadsMeanwhile : {false, true})
    {
        menus.OpenMenu("PauseMenu");
        EXPECT_TRUE(IsPaused());
        if (loadsMeanwhile)
            hud.game->LevelLoaded.Raise();
        menus.CloseMenu("PauseMenu");
        hud.Run(3);
        EXPECT_FALSE(IsPaused());
    }
}

TEST_F(PauseTest, TurningToAnotherProgramOpensTheMenu)
{
    hud.SetPaused(true);
    EXPECT_TRUE(IsPaused());
    EXPECT_EQ(menus.CurrentMenu()->Object().Name(), "PauseMenu");
    // Coming back does not close the menu, so the game waits until the player does.
    hud.SetPaused(false);
    hud.Run(3);
    EXPECT_TRUE(IsPaused());
}

TEST_F(PauseTest, AMissionThatLoadsMeanwhileWaitsUnderTheMenu)
{
    for (const bool isBetweenSteps : {false, true}) // between steps, the mission is already paused
    {
        // In the second round the pause is there before the menu opens, as in
        // WhatSomebodyElsePausedStaysSo. Here it belongs to the loading and ends with it, so
        // closing the menu must let the game go on.
        hud.game->PauseLevel(isBetweenSteps);
        hud.SetPaused(true);
        hud.game->PauseLevel(false); // as every mission does once it has loaded
        // The mission has just lifted the pause although the menu is open; this event is what
        // brings it back.
        hud.game->LevelLoaded.Raise();
        EXPECT_TRUE(IsPaused());
        hud.SetPaused(false);
        menus.CloseMenu("PauseMenu");
        hud.Run(3);
        EXPECT_FALSE(IsPaused());
    }
}

TEST_F(PauseTest, AMissionThatLoadsMeanwhileWaitsUnderTheSettingsToo)
{
    for (const char* menu : {"PauseMenu", "SettingsMenu"})
        menus.OpenMenu(menu);
    hud.game->PauseLevel(false);
    hud.game->LevelLoaded.Raise();
    EXPECT_TRUE(IsPaused());
}
