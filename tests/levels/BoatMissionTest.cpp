#include "Mission.h"
#include "scoring/Score.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct Cruise
{
    const char* level;
    std::vector<Vector3> way;
    float cruise = 13;
};

class BoatMissions : public testing::TestWithParam<Cruise>
{
};

TEST_P(BoatMissions, CanBeWonWithThreeStars)
{
    Mission mission(GetParam().level);
    ScriptedDriver helmsman(*mission.world.input);
    helmsman.way = GetParam().way;
    helmsman.cruise = GetParam().cruise;
    helmsman.sight = 1;
    EXPECT_TRUE(mission.Drive(helmsman, 100)) << mission.story;
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished) << "it hit " << mission.hit << " at " << mission.hitAt;
    EXPECT_EQ(mission.Game().Score->StarCount(), 3) << mission.Game().Score->ScoredTime() << " s of " << mission.Game().BestTime;
    EXPECT_NEAR(mission.Game().BestTime / mission.Game().Score->ScoredTime(), 1.1f, 0.1f) << "the target time is too easy or too hard";
}

INSTANTIATE_TEST_SUITE_P(All, BoatMissions,
                         testing::Values(Cruise{"level06", {{18, 0, 50}, {0, 0, 84}, {-62, 0, 122}}},
                                         Cruise{"level21", {{54, 0, 44}, {66, 0, 56}, {84, 0, 55}, {112, 0, 44}}},
                                         Cruise{"level31", {{100, 0, 60}, {84, 0, 90}, {56, 0, 118}, {58, 0, 146}, {84, 0, 172}}},
                                         Cruise{"level46", {{-80, 0, 40}, {-30, 0, 60}, {0, 0, 100}, {30, 0, 128}}},
                                         Cruise{"level66", {{10, 0, 84}, {-20, 0, 100}, {-70, 0, 102}, {-110, 0, 96}}},
                                         Cruise{"level71", {{96, 0, 76}, {50, 0, 80}, {-14, 0, 72}, {-28, 0, 50}, {-30, 0, 22}}}),
                         [](const auto& cruise) { return cruise.param.level; });

TEST(BoatMission, IsLostByRammingTheQuay)
{
    Mission mission("level71");
    ScriptedDriver helmsman(*mission.world.input);
    helmsman.way = {{110, 0, 60}, {110, 0, -40}};
    EXPECT_TRUE(mission.Drive(helmsman, 40));
    EXPECT_EQ(mission.Game().GameResult, GameResult::Failed);
    EXPECT_EQ(mission.hit, "quay wall");
}
}
