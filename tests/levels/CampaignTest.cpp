#include "CampaignDriver.h"
#include "levels/FollowVehicleFinish.h"
#include "scoring/Score.h"
#include "traffic/people/PedestrianManager.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// The missions, by number.
class Campaign : public testing::TestWithParam<int>
{
};

std::string NameOf(int number) { return (number < 10 ? "level0" : "level") + std::to_string(number); }
}

TEST_P(Campaign, CanBeWonWithThreeStars)
{
    const std::string name = NameOf(GetParam());
    if (CampaignDriver::WaysOf(name).IsMissing())
        GTEST_SKIP() << "has a test of its own: it is scored by how one drives";
#if __has_feature(address_sanitizer)
    if (GetParam() % 5 != 0)
        GTEST_SKIP() << "one mission for each vehicle is enough";
#endif
    Mission mission(name);
    if (const auto people = World::Current().Find<Traffic_v2::PedestrianManager>())
        people->Object().SetActive(false); // this one would wait for them longer than a player
    CampaignDriver driver(mission);
    const bool hasEnded = driver.DriveToTheEnd(200);
    GameManager& game = mission.Game();
    const float scored = game.Score->ScoredTime();
    std::printf("%s %.1f s of %.1f, %s, hit %s at %s, cause %d, at %s\n", name.c_str(), scored, game.BestTime, driver.Where().c_str(),
                mission.hit.c_str(), mission.hitAt.c_str(), int(game.FailureCause),
                game.Vehicle ? ToText(game.Vehicle->Position()).c_str() : "");
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(game.GameResult, GameResult::Finished) << "it hit " << mission.hit << " at " << mission.hitAt;
    EXPECT_EQ(game.Score->StarCount(), 3) << scored << " s of " << game.BestTime;
    // Traffic costs a second or two; where the town is full of it, up to twenty, as the lights have it.
    if (!World::Current().Find<Levels::FollowVehicleFinish>() && !mission.world.Find("SinkingYacht") && !mission.world.Find("Busy"))
        EXPECT_LT(game.BestTime / scored, 1.35f) << "the target time is too easy";
}

/// "tools/missions --clumsy" runs it: somebody acts 0.3 s late and drives up to half a metre off.
TEST_P(Campaign, DISABLED_IsTriedTenTimesByAClumsyDriver)
{
    const std::string name = NameOf(GetParam());
    if (CampaignDriver::WaysOf(name).IsMissing())
        GTEST_SKIP();
    int wins = 0, stars = 0;
    for (unsigned i = 0; i < 10; ++i)
    {
        Mission mission(name);
        if (const auto people = World::Current().Find<Traffic_v2::PedestrianManager>())
            people->Object().SetActive(false);
        CampaignDriver driver(mission);
        driver.framesLate = 18;
        driver.aside = 0.5f;
        driver.chance.seed(i);
        driver.DriveToTheEnd(200);
        const bool hasWon = mission.Game().GameResult == GameResult::Finished && mission.Game().GameState() == GameState::EndGameScreen;
        wins += hasWon;
        stars += hasWon ? mission.Game().Score->StarCount() : 0;
    }
    std::printf("%s %d of 10 won, %d stars\n", name.c_str(), wins, stars);
}

namespace
{
/// Whatever a mission is made of goes back in time with the player, and on from there.
void WinWavering(int number)
{
    const std::string name = NameOf(number);
    Mission mission(name);
    if (const auto people = World::Current().Find<Traffic_v2::PedestrianManager>())
        people->Object().SetActive(false);
    CampaignDriver driver(mission);
    driver.wavers = true;
    driver.DriveToTheEnd(400);
    const GameManager& game = mission.Game();
    std::printf("%s %s, %d stars\n", name.c_str(), game.GameResult == GameResult::Finished ? "won" : "lost", game.Score->StarCount());
    EXPECT_EQ(game.GameState(), GameState::EndGameScreen) << name << ", " << driver.Where();
    EXPECT_EQ(game.GameResult, GameResult::Finished) << name << ", " << driver.Where() << ": cause " << int(game.FailureCause);
}
}

/// Rings that may be missed, a van to follow, places to stand in, stop signs in the traffic.
TEST(WaveringDriver, WinsAllTheSame)
{
    for (const int number : {7, 13, 37, 40})
        WinWavering(number);
}

/// "tools/missions --back" runs it.
TEST_P(Campaign, DISABLED_EachIsWonByWhoTurnsBackTime)
{
    if (CampaignDriver::WaysOf(NameOf(GetParam())).IsMissing())
        GTEST_SKIP();
    WinWavering(GetParam());
}

INSTANTIATE_TEST_SUITE_P(All, Campaign, testing::Range(1, 76));
