#include "Mission.h"
#include "levels/FollowVehicleFinish.h"
#include "navigation/FollowIndicator.h"
#include "navigation/map/MRRadar.h"
#include "recording/ghosts/GhostManager.h"
#include "recording/ghosts/GhostPlayer.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

/// The patrol car is held at a distance behind the van, and at another one when that arrives.
TEST(FollowVehicleFinish, AsksForTheRightDistanceAndMostOfAllInTheEnd)
{
    struct Case
    {
        float distance, atEnd;
        GameResult result;
        const char* wanted;
    };
    for (const Case& c : {Case{22, 22, GameResult::Finished, "15–30 m"}, Case{12, 12, GameResult::Failed, ""},
                          Case{36, 36, GameResult::Failed, ""}, Case{22, 12, GameResult::Failed, ""}, Case{22, 36, GameResult::Failed, ""}})
    {
        Mission mission("level13");
        mission.Start();
        mission.Game().Vehicle->cancollide = false;
        const SceneObject& van = NorvelGhost::GhostManager::Instance()->ghostCar->Object();
        const auto hold = [&](float distance) {
            return [&, distance] {
                if (mission.Game().GameState() != GameState::Playing)
                    return true;
                mission.Put(van.Position() - van.Forward() * distance + Vector3::Up() * 0.1f, van.EulerAngles().y);
                return false;
            };
        };
        mission.Game().ElapsedTime = 38; // the van's drive is nearly over
        mission.RunUntil(hold(c.distance), 10);
        if (c.distance != c.atEnd)
            EXPECT_EQ(mission.Game().GameState(), GameState::Playing) << c.distance << " m";
        if (*c.wanted)
            EXPECT_EQ(mission.Text("wanted"), c.wanted);
        mission.RunUntil(hold(c.atEnd), 6);
        EXPECT_EQ(mission.Game().GameState(), GameState::EndGameAnimation) << c.distance << " m, then " << c.atEnd;
        EXPECT_EQ(mission.Game().GameResult, c.result) << c.distance << " m, then " << c.atEnd;
    }
}

TEST(FollowVehicleFinish, IsTheSameInEveryTry)
{
    Mission mission("level13");
    for (int i = 0; i < 2; ++i)
    {
        mission.Start();
        ASSERT_TRUE(mission.world.Find<MRRadarPointer>());
        EXPECT_TRUE(mission.world.Find<MRRadarPointer>()->ObjectPointed);
        EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 15));
        EXPECT_EQ(mission.Game().FailureCause, Gameplay::FailureCause::TooFar);
        MenuManager::Instance().CloseAll(false);
        mission.Game().RestartLevel();
        mission.Load();
    }
    Settings::Chosen().SetLevelName("level16"); // the next one in this town
    mission.Game().LoadLevel(false);
    mission.Load();
    EXPECT_FALSE(mission.world.Find<NorvelGhost::GhostPlayer>());
}
