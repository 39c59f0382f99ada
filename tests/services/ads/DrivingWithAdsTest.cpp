/*
 * Plays many rounds of a mission full of ads and counts the frames in which an ad is seen while
 * the player can drive. Pauses, absences, end screens and restarts come at varied moments, because
 * these are the times when ads appear. A second test asks for video offers again and again and
 * checks that no coins come of it.
 */
#include "MissionWithAds.h"
#include "scoring/StoreManager.h"
#include "services/ads/VideoAdRequest.h"

#include <gtest/gtest.h>

using namespace engine;

namespace Trevalo
{
TEST(Ads, NeverCoverTheStreetWhileThePlayerDrives)
{
    MissionWithAds mission;
    int ads = 0, drivenFrames = 0, covered = 0;
    // Steps through the time in frames of 0.05 s and adds each condition as 0 or 1, so the three
    // sums are numbers of frames.
    const auto play = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.05f)
        {
            mission.world.Frame(0.05f);
            ads += mission.SeesAd();
            drivenFrames += mission.CanDrive();
            covered += mission.SeesAd() && mission.CanDrive();
        }
    };
    // The fixed seed makes each run take the same waits, so a failure can be repeated.
    RandomSource random(7);
    const auto leave = [&] { // for a moment, or long enough for an ad on the return
        mission.world.SetPaused(true);
        mission.world.clock->Advance(std::chrono::seconds(int(random.Range(1, 60))));
        mission.world.SetPaused(false);
    };
    for (int round = 0; round < 20; ++round)
    {
        mission.Start();
        play(random.Range(1, 15));
        leave();
        play(random.Range(0, 3));
        if (round % 3 == 0)
        {
            MenuManager::Instance().OpenMenu("PauseMenu");
            play(2);
            leave();
            play(2);
            mission.Press(Key::Escape); // closes the ad
            MenuManager::Instance().CloseMenu("PauseMenu");
            play(4); // the countdown and some driving
            // Asked for in the middle of driving, when the request must not lead to an ad over the
            // street.
            AdManager::ShowFullScreen();
            play(1);
        }
        mission.Game().PlayEndGameAnimation(round % 2 ? GameResult::Finished : GameResult::Failed);
        ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 20)) << round;
        play(random.Range(0, 6));
        leave();
        play(random.Range(0, 2));
        mission.Game().RestartLevel();
        play(3);
    }
    EXPECT_EQ(covered, 0);
    // The two lower bounds keep the zero above honest: it would mean little if hardly any ad or
    // drive had taken place.
    EXPECT_GT(ads, 300);
    EXPECT_GT(drivenFrames, 3000);
}

TEST(Ads, OffersAfterACrashBringNoCoins)
{
    MissionWithAds mission;
    const int coins = Scoring::StoreManager::Instance().CurrencyCount();
    for (int i = 0; i < 100; ++i)
    {
        VideoAdRequest::ShowVideoAdOnly(VideoAdRequest::VideoAdVariant(i % 7));
        Scoring::StoreManager::Instance().TryEarnCurrency();
    }
    EXPECT_EQ(Scoring::StoreManager::Instance().CurrencyCount(), coins);
    EXPECT_FALSE(VideoAdRequest::IsCycleOpen());
}
}
