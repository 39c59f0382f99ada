#include "CarefulDriver.h"
#include "Mission.h"
#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"
#include "navigation/WaypointManager.h"
#include "scoring/Score.h"
#include "traffic/people/PedestrianManager.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// The missions that are made from texts, by number.
class Campaign : public testing::TestWithParam<int>
{
};

std::vector<Vector3> PointsOf(const Json& way)
{
    std::vector<Vector3> points;
    for (const Json& point : way.AllItems())
        points.push_back({point[0].Float(), 0, point[1].Float()});
    return points;
}
}

TEST_P(Campaign, CanBeWonWithThreeStars)
{
    const std::string name = (GetParam() < 10 ? "level0" : "level") + std::to_string(GetParam());
    const Json own = Json::Parse(*Resources().Load<std::string>("Missions/ways"))[name];
    if (own.IsMissing())
        GTEST_SKIP() << "has a line of its own in MissionTest or BoatMissionTest";
#if __has_feature(address_sanitizer)
    if (GetParam() % 5 != 0)
        GTEST_SKIP() << "one mission for each vehicle is enough";
#endif
    Mission mission(name);
    Traffic_v2::PedestrianManager* people = World::Current().Find<Traffic_v2::PedestrianManager>().Get();
    if (people)
        people->Object().SetActive(false); // this one would wait for them longer than a player
    CarefulDriver driver(*mission.world.input);
    driver.cruise = own["cruise"].Float();
    driver.sight = own["afloat"].Bool() ? 1 : 0.4f;
    driver.bendSpeed = own["isLong"].Bool() ? 2 : 3.5f;
    std::size_t leg = 0;
    const auto& legs = own["legs"].AllItems();
    driver.Take(PointsOf(legs[0]["way"]));
    const bool hasEnded = mission.RunUntil(
        [&] {
            if (leg + 1 < legs.size() && Waypoints::WaypointManager::Instance()->ActiveWaypointIndex >= legs[leg]["until"].Int())
                driver.Take(PointsOf(legs[++leg]["way"])); // what was to do here is done
            if (mission.searcher.Search())
                driver.LetGo();
            else if (mission.Game().Vehicle && mission.Game().GameState() <= GameState::Playing)
                driver.Drive(*mission.Game().Vehicle);
            else
                driver.LetGo();
            if (GameStateRecorder::IsTurningBack())
                CrashHandling::Instance()->EndGame();
            return mission.Game().GameState() == GameState::EndGameScreen;
        },
        200);
    const float scored = mission.Game().Score->ScoredTime();
    const Vector3 there = mission.Game().Vehicle ? mission.Game().Vehicle->Position() : Vector3();
    std::printf("%s %.1f s of %.1f, leg %zu of %zu, hit %s at %s, cause %d, at %s\n", name.c_str(), scored, mission.Game().BestTime, leg + 1, legs.size(),
                mission.hit.c_str(), mission.hitAt.c_str(), int(mission.Game().FailureCause), ToText(there).c_str());
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << "it hit " << mission.hit << " at " << mission.hitAt;
    EXPECT_EQ(mission.Game().Score->StarCount(), 3) << scored << " s of " << mission.Game().BestTime;
}

INSTANTIATE_TEST_SUITE_P(All, Campaign, testing::Range(1, 76));
