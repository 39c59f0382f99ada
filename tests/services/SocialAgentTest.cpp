/*
 * Follows a social account, stays away from the game for a while and checks the coins and the
 * offer in the shop. The first test measures how long the absence must last, in one running world.
 * The second quits and starts the game again to see that the follow is remembered.
 */
#include "services/SocialAgent.h"

#include "engine/TestWorld.h"
#include "publisher/analytics/PlayedServer.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "scoring/StoreManager.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(SocialAgent, PaysOnceForAFollowThatTookLongEnough)
{
    engine::TestWorld world;
    world.system->isOnline = [] { return true; };
    Hubrex::StartHubrex();
    RemoteConfig::Instance().RemoteParameters["REWARD_TWITTER"] = "100";
    SocialAgent::Init();
    // A repeated Init must change nothing: if it doubled the payment, the second case would bring
    // 200 coins.
    SocialAgent::Init();
    const int before = Scoring::StoreManager::Instance().CurrencyCount();
    struct Case
    {
        float secondsAway;
        int coins;
    };
    // The coins are counted from before the loop. Exactly 5 s earns nothing, 5.1 s earns 100, and
    // the last case stays at 100 because the reward was already paid.
    for (const Case& c : {Case{5, 0}, Case{5.1f, 100}, Case{60, 100}})
    {
        SocialAgent::FollowTwitter();
        world.SetPaused(true);
        world.Run(c.secondsAway, 0.1f);
        world.SetPaused(false);
        EXPECT_EQ(Scoring::StoreManager::Instance().CurrencyCount() - before, c.coins) << c.secondsAway;
    }
    EXPECT_EQ(world.opened.size(), 3u);
    EXPECT_TRUE(SocialAgent::IsTwitterFollowed());
}

TEST_F(PlayedServer, WhoHasFollowedGetsNoOfferAtTheNextStart)
{
    services.system->isOnline = [] { return true; };
    publisher.Server().Set("/geo/me", {R"({"country": "US"})"});
    for (const bool isOffered : {true, false})
    {
        Start();
        ASSERT_TRUE(Until([] { return SocialAgent::IsTwitterBribeEnabled(); }, 10));
        MenuManager::Instance().OpenMenu("Shop");
        ASSERT_TRUE(Until([] { return IsOpen("Shop"); }, 5));
        EXPECT_EQ(bool(world->Find("follow")), isOffered);
        SocialAgent::FollowTwitter();
        world->SetPaused(true);
        Wait(6);
        world->SetPaused(false);
        Wait(0.1f);
        EXPECT_FALSE(world->Find("follow"));
        Quit();
    }
}
}
