/*
 * Plays through the agent's launches, rating popup and count of runs in a simulated game. The
 * launch tests look at the requested scene, the chosen difficulty and the text of the loading
 * screen. The rating test wins or loses a real mission and then looks for the popup, and the last
 * test moves the clock. Configuration is handed over after Init and before the mission starts.
 */
#include "services/CustomPluginAgent.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/TestWorld.h"
#include "engine/scene/SceneManager.h"
#include "levels/Mission.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"

#include <gtest/gtest.h>

namespace PluginAgents
{
TEST(CustomPluginAgent, LeadsANewPlayerIntoTheFirstLevelOnce)
{
    engine::TestWorld world;
    for (const bool isNew : {true, false})
    {
        CustomPluginAgent::TryImmediateLaunch();
        world.Frame();
        EXPECT_EQ(engine::Scenes().IsAskedFor("game"), isNew);
        world.Frame();
    }
}

/// The launch may come only after the player has played for a while.
TEST(CustomPluginAgent, LeadsIntoALevelAsHardAsThePlayerHasChosen)
{
    engine::TestWorld world;
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Kids);
    CustomPluginAgent::TryImmediateLaunch();
    world.Frame();
    EXPECT_TRUE(engine::Scenes().IsAskedFor("game"));
    EXPECT_EQ(Settings::Chosen().GameDifficulty(), GameDifficulty::Kids);
}

TEST(CustomPluginAgent, TellsFromTheFirstPictureWhichLevelItLoads)
{
    Trevalo::Mission mission("level03");
    CustomPluginAgent::TryImmediateLaunch();
    // No frame runs between the launch and this look, so the label must be filled in by the call
    // itself. The mission was built with level03, yet the launch must announce the first one.
    const auto details = Trevalo::MenuManager::Instance().GetMenu("Loading")->Object().FindChild("details");
    EXPECT_EQ(details->FindChild("mission")->Get<Trevalo::Label>()->Text(), "Mission 1");
}

TEST(CustomPluginAgent, AsksForARatingAfterAWonLevelThatTheConfigurationNames)
{
    struct Case
    {
        const char* levels;
        Trevalo::GameResult result;
        bool asks;
    };
    // It is always level01 that is played. The first case names it but loses, the second wins but
    // names others, and the third alone meets both conditions.
    for (const Case& c : {Case{"1;5", Trevalo::GameResult::Failed, false}, Case{"2;5", Trevalo::GameResult::Finished, false},
                          Case{"1;5", Trevalo::GameResult::Finished, true}})
    {
        Trevalo::Mission mission("level01");
        CustomPluginAgent::Init();
        Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"SUCCESS_LEVELS_RATE_POPUP", c.levels}});
        mission.Start();
        mission.Game().PlayEndGameAnimation(c.result);
        const auto isOpen = [](const char* menu) { return Trevalo::MenuManager::Instance().GetMenu(menu)->IsOpenOrOpening(); };
        ASSERT_TRUE(mission.RunUntil([&] { return isOpen("EndGameMenu"); }, 20));
        // Gives the popup a second to follow the end menu; without it, the cases that expect none
        // would pass too easily.
        mission.world.Run(1);
        EXPECT_EQ(isOpen("RatePopup"), c.asks) << c.levels;
    }
}

TEST(CustomPluginAgent, CountsAStartEveryEightHours)
{
    engine::TestWorld world;
    CustomPluginAgent::Init();
    struct Case
    {
        double hoursAway;
        int starts;
    };
    // The time away is summed up over the cases: 0 + 7.9 + 0.2 = 8.1 h brings the second start.
    for (const Case& c : {Case{0, 1}, Case{7.9, 1}, Case{0.2, 2}, Case{1, 2}})
    {
        world.clock->Advance(std::chrono::seconds(int(c.hoursAway * 3600)));
        Hubrex::BackFromBackgroundEvent.Raise();
        EXPECT_EQ(RemotePrefsAgent::GetInt(PrefNamesInt::RunsCount), c.starts) << "after " << c.hoursAway << " h";
    }
}
}
