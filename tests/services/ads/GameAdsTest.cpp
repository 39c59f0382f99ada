/*
 * Tries the game's own adverts and the breaks in which ads are offered, from taps and keys up to
 * the pausing of a mission. The OwnAdvert tests work with the banner directly: closing it, telling
 * the provider that showed it, stepping through a sequence and dimming the scene. The Ads tests
 * use MissionWithAds with an interval in the configuration, and watch when the game pauses and
 * when it goes on.
 */
#include "MissionWithAds.h"
#include "engine/sprite/Sprite.h"
#include "mission/CrashHandling.h"
#include "mission/recording/GameStateRecorder.h"
#include "publisher/ads/AdServices.h"
#include "publisher/ads/ScriptedProvider.h"
#include "publisher/ads/adapters/NorvelAdsProvider.h"
#include "publisher/common/RemoteConfig.h"
#include "services/ads/AdvertIconManager.h"
#include "services/ads/AutoAdvertMenu.h"
#include "services/ads/VideoAdRequest.h"
#include "ui/TestGui.h"
#include "ui/input/Button.h"

#include <gtest/gtest.h>

using namespace engine;

namespace Trevalo
{
TEST(OwnAdvert, TakesTheTapsAndIsClosedByItsCross)
{
    TestGui gui;
    AdManager::InitStatic();
    Hubrex::StartHubrex();
    const Handle<NorvelBanner> adverts = NorvelBanner::Instance();
    adverts->ShowFullScreen();
    const Vector3 cross = adverts->NorvelCamera->WorldToScreen(adverts->NorvelCloseButton->Position());
    // A point 100 pixels across and 50 pixels down the axis from the middle of the cross: a tap
    // there must still close the advert.
    const Vector2 there{cross.x - 100, cross.y - 50};
    const Handle<SceneObject> beneath = gui.Touchable("beneath", there);
    const Handle<Button> button = beneath->Add<Button>();
    // Switched on once the button is in place, so that the object is complete when it becomes
    // active.
    beneath->SetActive(true);
    int presses = 0;
    button->ButtonUp.Add([&] { ++presses; });
    gui.Frame();

    // The same spot is tapped twice. The first tap closes the advert and must not reach the button
    // beneath; the second finds nothing in the way and presses it.
    gui.Tap(there);
    gui.Frame();
    EXPECT_FALSE(AdManager::IsScreenTaken());
    EXPECT_EQ(presses, 0);
    gui.Tap(there);
    EXPECT_EQ(presses, 1);

    adverts->ShowFullScreen();
    gui.input->Hold(Key::Escape);
    gui.Frame();
    gui.input->Release(Key::Escape);
    gui.Frame();
    EXPECT_FALSE(AdManager::IsScreenTaken());
}

TEST(OwnAdvert, EndsForTheOneThatShowedIt)
{
    AdWorld world({});
    std::string told;
    ASSERT_GT(world.FindAll<NorvelAdsProvider>().size(), 5u);
    // All providers are listened to, so an end told to the wrong one would add its name to the
    // text.
    for (const Handle<NorvelAdsProvider>& provider : world.FindAll<NorvelAdsProvider>())
        provider->EndOfAdEvent.Add([&, provider] { told += provider->Object().Name() + " "; });
    // The second round shows that the provider is told again, once for each advert.
    for (int i = 0; i < 2; ++i)
    {
        world.Find("NorvelAdsProvider")->Get<NorvelAdsProvider>()->ShowAd("X");
        NorvelBanner::Instance()->CloseFullScreen();
    }
    EXPECT_EQ(told, "NorvelAdsProvider NorvelAdsProvider ");
}

TEST(OwnAdvert, TheTestPanelPlaysItsSequenceStepByStep)
{
    AdWorld world({});
    const Handle<NorvelBanner> adverts = NorvelBanner::Instance();
    std::string shown;
    for (int press = 0; press < 7; ++press)
    {
        // Set anew before each press with the same text, which must not send the sequence back to
        // its beginning. The results repeat after four presses: the fifth to seventh match the
        // first to third.
        adverts->UpdateSequences("1034");
        adverts->SeqAction(NorvelBanner::SEQ_TYPE::MAIN_MENU);
        shown += adverts->NorvelScreen->IsActiveSelf() ? "ad " : "none ";
        adverts->CloseFullScreen();
    }
    EXPECT_EQ(shown, "ad none none ad ad none none ");
}

TEST(OwnAdvert, DimsTheGameAndBack)
{
    AdWorld world({});
    const Handle<NorvelBanner> adverts = NorvelBanner::Instance();
    const Handle<Sprite> plane = adverts->Lights->Get<Sprite>();
    adverts->LightsOff();
    // The dimming takes time, so its final value is read after 3 s.
    world.Run(3);
    EXPECT_TRUE(plane->IsActiveAndEnabled());
    EXPECT_FLOAT_EQ(plane->Alpha(), 0.4f);
    adverts->LightsOn();
    world.Run(3);
    EXPECT_FALSE(plane->IsActiveAndEnabled());
}

TEST(Ads, EveryThirdCrashCanBeDrivenOn)
{
    MissionWithAds mission({{"CRASH_AD_POPUP_INTERVAL", "3"}});
    RemoteConfig::Instance().IsConfigDownloaded = true;
    CrashHandling& crashes = *CrashHandling::Instance();
    mission.world.Only<GameStateRecorder>()->Object().SetActive(false); // otherwise the game would offer a rewind
    std::string told;
    crashes.ShouldGameEnd.Add([&](CrashHandlingResult result) { told += NameOf(result) + " "; });
    mission.Start();
    // With an interval of 3, the first two crashes end the game at once. The third gives no result
    // yet; the game pauses and waits for the answer.
    for (int i = 0; i < 3; ++i)
        crashes.HandleCrash(CrashContext::RegularCrash);
    // Reads the text and empties it, so the later check sees just what the third crash brought.
    EXPECT_EQ(std::exchange(told, ""), "EndGame EndGame ");
    mission.Wait(1);
    EXPECT_TRUE(mission.Game().IsPaused());
    mission.Press(Key::Return);
    mission.Wait(1);
    EXPECT_EQ(told, "ContinueGame ");
    EXPECT_FALSE(mission.Game().IsPaused());
    EXPECT_FALSE(MenuManager::Instance().CurrentPopupMenu());
}

TEST(Ads, FreeDrivingStopsForAVideoAndGoesOn)
{
    MissionWithAds mission({{"FREE_DRIVE_AUTO_ADVERT_INTERVAL", "10"}});
    RemoteConfig::Instance().IsConfigDownloaded = true;
    const Handle<SceneObject> object = mission.world.NewObject("auto");
    object->SetActive(false);
    // The modes are set while the object is inactive, so they are there when the menu wakes up.
    object->Add<AutoAdvertMenu>()->enabledGameModes = {GameMode::Marvoss};
    object->SetActive(true);
    mission.Wait(1);
    mission.Start();
    const auto isPaused = [&] { return mission.Game().IsPaused(); };
    for (int i = 0; i < 2; ++i)
    {
        // Taken anew in each pass: the game pauses about 10 s after it and goes on at about 15 s,
        // so the break lasts some 5 s. The second pass shows that the interval begins again after
        // a break.
        const float begin = GameTime().RealNow();
        ASSERT_TRUE(mission.RunUntil(isPaused, 12)) << i;
        EXPECT_NEAR(GameTime().RealNow() - begin, 10, 1);
        ASSERT_TRUE(mission.RunUntil([&] { return !isPaused(); }, 7)) << i;
        EXPECT_NEAR(GameTime().RealNow() - begin, 15, 1.5f);
    }
}
}
