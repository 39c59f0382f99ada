#include "Mission.h"
#include "engine/physics/Collider.h"
#include "environment/WaterSurface.h"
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

TEST(BoatMission, HighWaterLiftsAllThatFloats)
{
    Mission mission("level49");
    const Handle<SceneObject> moored = mission.world.Find("Dinghy"), pier = mission.world.Find("pier");
    const float boat = mission.Game().Vehicle->Position().y, top = pier->Get<Collider>()->WorldBounds().Max().y;
    mission.Start();
    mission.Wait(20);
    const float risen = WaterSurface::Instance()->Level();
    EXPECT_GT(risen, 0.3f);
    EXPECT_NEAR(mission.Game().Vehicle->Position().y, boat + risen, 0.05f);
    EXPECT_NEAR(moored->Position().y, risen, 0.01f);
    EXPECT_EQ(pier->Get<Collider>()->WorldBounds().Max().y, top);
    mission.Game().RestartLevel();
    mission.Load();
    EXPECT_LT(WaterSurface::Instance()->Level(), 0.05f);
}
}
