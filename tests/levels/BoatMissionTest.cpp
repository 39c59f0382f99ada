#include "Mission.h"
#include "scoring/Score.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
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
