#include "CampaignDriver.h"
#include "Mission.h"
#include "engine/math/Degrees.h"
#include "hud/endscreen/FailureReport.h"
#include "navigation/EmergencyCheckpoint.h"
#include "scoring/ghosts/FollowVehicleFinish.h"
#include "scoring/ghosts/GhostManager.h"
#include "scoring/ghosts/GhostPlayer.h"

#include <gtest/gtest.h>

#include <cstdlib>

using namespace engine;
using namespace Trevalo;

namespace
{
void LetTimePass(Mission& mission) { mission.Game().ElapsedTime = mission.Game().TimeLimit - 0.2f; }

/// Against it, from where the vehicle stands.
void Ram(Mission& mission, const SceneObject& thing)
{
    Vehicle& vehicle = *mission.Game().Vehicle;
    Vector3 way = thing.Position() - vehicle.Position();
    way.y = 0;
    way = Normalized(way);
    mission.Put(Vector3{thing.Position().x, vehicle.Position().y, thing.Position().z} - way * 7, Heading(way));
    vehicle.Rigidbody()->SetVelocity(way * 12);
    mission.world.input->Hold(Key::Up);
}

struct Threat
{
    const char* name;
    const char* cause;
    std::vector<const char*> things; ///< one of which is in the mission
    void (*strike)(Mission&, const SceneObject&);
};

const std::vector<Threat> threats{
    {"too near",
     "You came too near",
     {"Follow"},
     [](Mission& mission, const SceneObject&) {
         const SceneObject& followed = NorvelGhost::GhostManager::Instance()->ghostCar->Object();
         mission.Game().Vehicle->cancollide = false;
         mission.RunUntil(
             [&] {
                 mission.Put(followed.Position() - followed.Forward() * 6, followed.EulerAngles().y);
                 return mission.Game().GameState() != GameState::Playing;
             },
             8);
     }},
    {"too rough",
     "Too rough for a patient",
     {"Comfort", "Patient"},
     [](Mission& mission, const SceneObject&) {
         CampaignDriver driver(*mission.world.input);
         driver.habits = {.wearsBelt = false, .heedsLights = false, .heedsSigns = false, .turnsShown = 0, .speed = 13};
         mission.RunUntil([&] { return mission.HasEnded(driver) || !mission.Game().IsGameStarted; }, 60);
     }},
    {"flood", "The flood caught you", {"FloodWater"}, [](Mission& mission, const SceneObject&) { LetTimePass(mission); }},
    {"sinking", "The ship has sunk", {"SinkingYacht"}, [](Mission& mission, const SceneObject&) { LetTimePass(mission); }},
    {"mine", "You crashed", {"Mine"}, Ram},
    {"people", "You crashed", {"Swimmer", "Man", "Child"}, Ram},
    {"what stands there",
     "You crashed",
     {"Yacht", "Dinghy", "Crate", "Barrel", "DeliveryVan", "SandSaloon", "SlateSaloon", "OliveHatchback"},
     Ram},
    {"end of the map", "You left the area", {"end"}, [](Mission& mission, const SceneObject&) { mission.Put({-262, 0.1f, 20}, 270); }},
    {"clock", "Time is up", {}, [](Mission& mission, const SceneObject&) { LetTimePass(mission); }},
};

/// What threatens in it most of all; where nothing does, it is the clock or the end of the map.
const Threat& ThreatIn(Mission& mission, int number, Handle<SceneObject>& thing)
{
    if (!mission.Game().Trailers.empty() || mission.world.Find("TowedBoat")) // what it pulls would hold it back
        return threats.back();
    for (const Threat& threat : threats)
        if (threat.things.empty() || threat.name != std::string("end of the map") || number % 2 == 0)
            for (const char* name : threat.things)
                if ((thing = mission.world.Find(name)) && !thing->Get<EmergencyCheckpoint>()) // not who is to be helped
                    return threat;
    return threats.back();
}

void Lose(int number)
{
    Mission mission(NameOfLevel(number));
    if (number == 57) // its first step has nobody on board
    {
        mission.Game().LoadLevel(true);
        mission.Load();
    }
    Handle<SceneObject> thing;
    const Threat& threat = ThreatIn(mission, number, thing);
    mission.Start();
    threat.strike(mission, thing ? *thing : mission.Game().Vehicle->Object());
    const bool hasEnded = mission.RunUntil(
        [&] {
            if (GameStateRecorder::IsTurningBack())
                CrashHandling::Instance()->EndGame();
            return mission.Game().GameState() == GameState::EndGameScreen;
        },
        12);
    std::printf("%s %s: %s %s\n", NameOfLevel(number).c_str(), threat.name, mission.Text("cause").c_str(), mission.hit.c_str());
    EXPECT_TRUE(hasEnded) << NameOfLevel(number) << " " << threat.name;
    EXPECT_EQ(mission.Game().GameResult, GameResult::Failed) << NameOfLevel(number);
    EXPECT_EQ(mission.Text("cause"), threat.cause) << NameOfLevel(number);
}
}

/// One mission for each kind of threat.
TEST(LostMission, SaysWhatWentWrong)
{
    for (const int number : {10, 11, 18, 22, 27, 29, 33, 34, 40, 56, 57})
        Lose(number);
}

TEST(LostMission, BelowTheQuayIsWater)
{
    Mission mission("level45");
    mission.Start();
    mission.Put({-16, 1.4f, 8}, 0);
    ASSERT_TRUE(mission.RunUntil([] { return GameStateRecorder::IsTurningBack(); }, 10));
    EXPECT_STREQ(TextOf(mission.Game().FailureCause), "You drove into the water");
}

/// "tools/missions --lost" runs it.
TEST(LostMission, DISABLED_EachIsLostByWhatThreatensInIt)
{
    for (int number = 1; number <= 75; ++number)
        Lose(number);
}
