/*
 * Simulates a first and a second launch, then several returns from the background, and checks what
 * the agent asks for and counts.
 */
#include "engine/TestWorld.h"
#include "engine/scene/SceneManager.h"
#include "sdk/agents/CustomPluginAgent.h"
#include "sdk/facade/Hubrex.h"
#include "sdk/storage/RemotePrefsAgent.h"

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

TEST(CustomPluginAgent, CountsAStartEveryEightHours)
{
    engine::TestWorld world;
    CustomPluginAgent::Init();
    struct Case { double hoursAway; int starts; };
    // The hours add up, as the clock runs on between cases: 7.9 h is still the first start, 0.2 h
    // more makes 8.1 h and a second one, and 1 h later nothing new counts.
    for (const Case& c : {Case{0, 1}, Case{7.9, 1}, Case{0.2, 2}, Case{1, 2}})
    {
        world.clock->Advance(std::chrono::seconds(int(c.hoursAway * 3600)));
        Hubrex::BackFromBackgroundEvent.Raise();
        EXPECT_EQ(RemotePrefsAgent::GetInt(PrefNamesInt::RunsCount), c.starts) << "after " << c.hoursAway << " h";
    }
}
}
