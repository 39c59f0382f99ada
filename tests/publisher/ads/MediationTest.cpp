/*
 * Drives the ad SDK with scripted networks and compares, as text, which of them was asked, when
 * and with what outcome. A test first builds an AdWorld with its configuration, then makes the
 * providers, which join the services that world has started. It then calls Hubrex as the game
 * would and raises the providers' events as a network would. AdLog::Take empties the log, so a
 * comparison covers just what came since the last one.
 */
#include "ScriptedProvider.h"
#include "base/startup/StartupService.h"
#include "publisher/crosspromo/InteractiveIconsProvider.h"
#include "scoring/StoreManager.h"

#include <gtest/gtest.h>

namespace
{
using Provider = engine::Handle<ScriptedProvider>;
}

TEST(Interstitials, AskOneProviderAfterTheOther)
{
    AdWorld world({{"AD_VARIANT_LEVEL_END", "NO;A;B"}, {"AD_VARIANT_NEVER", "NO"}, {"AD_VARIANT_LEVEL_END___FR", "B"}});
    ScriptedProvider::Make("NO", false);
    const Provider a = ScriptedProvider::Make("A"), b = ScriptedProvider::Make("B");
    Hubrex::ShowAdWithVariant("level_end");
    Hubrex::ShowAdWithVariant("level_end"); // ignored, since the first one is still shown
    a->EndOfAdEvent.Raise();
    // The sequence goes on behind A, so B is asked at once and NO isn't asked again. The ignored
    // call still got an answer, the first "no ad" in the log.
    Hubrex::ShowAdWithVariant("level_end");
    EXPECT_TRUE(Hubrex::IsAdVisible());
    b->EndOfAdEvent.Raise();
    EXPECT_FALSE(Hubrex::IsAdVisible());
    // A sequence of one refusing provider is tried three times before the game hears that there is
    // no ad.
    Hubrex::ShowAdWithVariant("never");
    EXPECT_EQ(AdLog::Take(), "0.5 NO refuses LEVEL_END\n0.5 A shows LEVEL_END\n0.5 no ad\n0.5 the ad ended\n"
                             "0.5 B shows LEVEL_END\n0.5 the ad ended\n"
                             "0.5 NO refuses NEVER\n0.5 NO refuses NEVER\n0.5 NO refuses NEVER\n0.5 no ad\n");
}

TEST(Interstitials, AnotherOneTakesThePlaceOfOneThatFails)
{
    struct Case
    {
        Hubrex::Dictionary config;
        HXGameState state;
        const char* log;
    };
    const char* const none = "0.5 A shows X\n0.5 no ad\n";
    for (const Case& c :
         {Case{{}, HXGameState::main_menu, "0.5 A shows X\n0.5 AA shows save\n0.5 no ad\n"}, Case{{}, HXGameState::gameplay, none},
          Case{{{"HX_SAVE_CP", "false"}, {"SAVE_ADS_SEQUENCE", "NO;B"}},
               HXGameState::main_menu,
               "0.5 A shows X\n0.5 NO refuses save\n0.5 B shows save\n0.5 no ad\n"},
          Case{{{"HX_SAVE_CP", "false"}}, HXGameState::main_menu, "0.5 A shows X\n"}}) // an advert of the game's own takes the place
    {
        Hubrex::Dictionary config = c.config;
        config["AD_VARIANT_X"] = "A";
        AdWorld world(config);
        std::vector<Provider> all;
        for (const char* tag : {"A", "AA", "B"})
            all.push_back(ScriptedProvider::Make(tag));
        ScriptedProvider::Make("NO", false);
        Hubrex::SetGameState(c.state);
        AdLog::Take();
        Hubrex::ShowAdWithVariant("x");
        // The order A, AA, B matters: when A fails, the next one shows its ad within Raise, so the
        // loop still meets it with IsAdShowed set and lets it fail too.
        for (const Provider& provider : all)
            if (provider->IsAdShowed)
                provider->AdFailEvent.Raise();
        EXPECT_EQ(AdLog::Take(), c.log);
    }
}

TEST(Interstitials, AProviderThatNeverLoadsIsLeftAloneForAWhile)
{
    AdWorld world({{"AD_VARIANT_X", "A"}});
    ScriptedProvider::Make("A")->isCached = false;
    // Requests come at 0.5, 1.5, 2.5, 12.5 and 18.5 s. After two loads that brought nothing, those
    // at 2.5 and 12.5 are dropped and the one at 18.5 gets through.
    for (const float pause : {1.f, 1.f, 10.f, 6.f, 0.f})
    {
        Hubrex::CacheAdWithVariant("X");
        world.Run(pause);
    }
    EXPECT_EQ(AdLog::Take(), "0.5 A loads X\n1.5 A loads X\n18.5 A loads X\n");
}

TEST(Interstitials, GreetWhoReturnsUnlessTheGameHasSwitchedThatOff)
{
    AdWorld world({{"AD_VARIANT_FROM_BACKGROUND", "A"}});
    const Provider a = ScriptedProvider::Make("A");
    Hubrex::SetGameState(HXGameState::main_menu);
    for (const bool active : {true, false, true})
    {
        Hubrex::SetBackgroundAdActive(active);
        AdLog::Take();
        world.SetPaused(true);
        world.clock->Advance(std::chrono::seconds(60));
        world.SetPaused(false);
        world.Run(2);
        EXPECT_EQ(AdLog::Take().find("A shows FROM_BACKGROUND") != std::string::npos, active);
        // Without this, the ad of the first round would still be shown in the third, and a new one
        // would be ignored.
        a->EndOfAdEvent.Raise();
    }
}

TEST(Banners, ComeAgainAfterAnAdAndNeverDuringPlay)
{
    AdWorld world({{"BANNER_SEQUENCE", "NO;A"}, {"HX_BANNER_SEQUENCE_DELAY", "30"}});
    const Provider no = ScriptedProvider::Make("NO"), a = ScriptedProvider::Make("A");
    no->hasBanner = a->hasBanner = false;
    Hubrex::ShowBanner();
    Hubrex::SetGameState(HXGameState::gameplay);
    world.Run(5);
    a->hasBanner = true;
    Hubrex::SetGameState(HXGameState::main_menu);
    world.Run(0.1f);
    EXPECT_EQ(AdLog::Take(), "0.5 NO has no strip\n0.5 A has no strip\n0.5 NO has no strip\n0.5 A has no strip\n"
                             "5.5 NO has no strip\n5.5 A has a strip\n");
    // The strip came at 5.5 and the delay is 30, so the change falls at 35.5, just before this run
    // ends.
    world.Run(30.05f);
    EXPECT_EQ(AdLog::Take(), "35.5 A hides its strip\n35.5 NO has no strip\n35.5 A has a strip\n");
    // The first failure leaves A in the running, as it is asked again at 36.4. After the second it
    // is passed over and NO is asked twice.
    for (int fails = 0; fails < 2; ++fails)
    {
        a->BannerIsNotShownEvent.Raise();
        world.Run(1);
    }
    EXPECT_EQ(AdLog::Take(), "36.4 NO has no strip\n36.4 A has a strip\n37.4 NO has no strip\n37.4 NO has no strip\n");
    Hubrex::HideBanner();
    world.Run(20);
    EXPECT_EQ(AdLog::Take(), "");
}

TEST(Banners, ARowOfIconsCanBeHiddenAlsoAfterItFollowedItself)
{
    // A sequence of one makes the row its own successor after 5 s, within the 6 s that run below.
    AdWorld world({{"BANNER_SEQUENCE", "II"}, {"HX_BANNER_SEQUENCE_DELAY", "5"}});
    const engine::Handle<AdServices> ads = Hubrex::Instance()->platformHubrex->ads;
    ads->providers->Add("II", world.New<InteractiveIconsProvider>("II", &ads->Object()));
    Hubrex::ShowBanner();
    world.Run(6);
    EXPECT_TRUE(Hubrex::IsBannerVisible());
    Hubrex::HideBanner();
    EXPECT_FALSE(Hubrex::IsBannerVisible());
}

TEST(OfferWalls, AreAskedOnceAfterTheStartWhatTheyOwe)
{
    AdWorld world({{"OFFER_WALL_VARIANT_DEFAULT_WALL", "A"}});
    // The second call must add nothing: A is asked once and the five points count once.
    for (int part = 0; part < 2; ++part)
        Trevalo::StartupService::InitAll();
    const Provider wall = ScriptedProvider::Make("A"); // providers start later, one after the other
    EXPECT_EQ(AdLog::Take(), "0.5 no points\n0.5 A counts\n");
    wall->GetOfferWallPointsEvent.Raise(5, "A");
    EXPECT_EQ(Trevalo::Scoring::StoreManager::Instance().GetGameItemCount(Trevalo::Scoring::GameItemID::continue_level), 5);
}

TEST(OfferWalls, GiveTheSumWhenTheLastOneHasAnswered)
{
    AdWorld world({{"OFFER_WALL_VARIANT_X", "A;B"}});
    const Provider a = ScriptedProvider::Make("A"), b = ScriptedProvider::Make("B");
    const auto ask = [&](auto first, auto second) {
        Hubrex::GetOfferWallPoints("X");
        first(), second();
        return AdLog::Take();
    };
    const auto five = [](const Provider& wall) { return [&] { wall->GetOfferWallPointsEvent.Raise(5, wall->tag); }; };
    const auto none = [](const Provider& wall) { return [&] { wall->FailToGetOfferWallPointsEvent.Raise(); }; };
    const std::string asked = "0.5 A counts\n0.5 B counts\n";
    EXPECT_EQ(ask(five(a), five(b)), asked + "0.5 10 points\n");
    // A failure adds nothing to the sum but still completes the round; "no points" is logged when
    // both fail.
    EXPECT_EQ(ask(five(a), none(b)), asked + "0.5 5 points\n");
    EXPECT_EQ(ask(none(a), none(b)), asked + "0.5 no points\n");
}
