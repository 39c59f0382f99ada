/*
 * Loses missions on purpose and checks that each ends as a failure with the right cause on screen.
 * Lose loads a mission, lets ThreatIn search its scene for the first matching entry in threats,
 * and strikes with it; an entry in rocks takes precedence and sends the vehicle against a fixed
 * place instead. It then waits for the end screen and compares the cause and the object hit. The
 * remaining tests check single situations around a defeat, such as water, the edge of the map,
 * binoculars and finds that come too late.
 */
#include "CampaignDriver.h"
#include "Mission.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/data/ResourceStore.h"
#include "engine/math/Degrees.h"
#include "engine/physics/Physics.h"
#include "engine/render/Material.h"
#include "hud/endscreen/FailureReport.h"
#include "levels/search/BinocularsCameraCollider.h"
#include "navigation/EmergencyCheckpoint.h"
#include "navigation/PointOfInterest.h"
#include "scoring/ghosts/FollowVehicleFinish.h"
#include "scoring/ghosts/GhostManager.h"
#include "scoring/ghosts/GhostPlayer.h"
#include "vehicles/boats/BoatController.h"
#include "vehicles/wheeled/Drivetrain.h"

#include <gtest/gtest.h>

#include <array>
#include <cstdlib>

using namespace engine;
using namespace Trevalo;

namespace
{
// Leaves 0.2 seconds, so that the limit is passed in a running frame and the game itself notices
// it.
void LetTimePass(Mission& mission) { mission.Game().ElapsedTime = mission.Game().TimeLimit - 0.2f; }

bool IsPartOf(Handle<SceneObject> part, const SceneObject& thing)
{
    // Climbs from the part to its ancestors, and the thing counts as part of itself. Without a
    // match the handle ends up null, which gives false; so does a null part.
    while (part && part.Get() != &thing)
        part = part->Parent();
    return bool(part);
}

/// Horizontal direction from the vehicle to the place.
Vector3 WayTo(Mission& mission, const Vector3& place)
{
    const Vector3 way = place - mission.Game().Vehicle->Position();
    // The height is dropped, so a place above or below the vehicle doesn't tilt the run-up.
    return Normalized(Vector3{way.x, 0, way.z});
}

/// Drives against the place at speed, with the towed boat, if there is one.
void RamAt(Mission& mission, const Vector3& place, const Vector3& way)
{
    Vehicle& vehicle = *mission.Game().Vehicle;
    // The run-up starts 7 before the place, at the vehicle's present height.
    const Vector3 from = Vector3{place.x, vehicle.Position().y, place.z} - way * 7;
    if (const Handle<SceneObject> towed = mission.world.Find("TowedBoat"))
    {
        // Measured before either of them is moved. The boat is then set behind the vehicle at the
        // same distance and heading, so the rope isn't torn taut by the jump.
        const float rope = Length(towed->Position() - vehicle.Position());
        towed->Get<RigidBody>()->SetPosition(from - way * rope);
        towed->Get<RigidBody>()->SetRotation(Quaternion::Euler(0, Heading(way), 0));
    }
    mission.Put(from, Heading(way));
    // Has to follow Put, which brings the vehicle to a standstill. The key stays down so that the
    // speed lasts until the impact.
    vehicle.Rigidbody()->SetVelocity(way * 12);
    mission.world.input->Hold(Key::Up);
}
/// Rams the object from a side without other obstacles.
void Ram(Mission& mission, const SceneObject& thing)
{
    const LayerMask standing = ~Layers::Current().Mask({"IgnoreVehicleCollisions"});
    const Vector3 straight = WayTo(mission, thing.Position()), half = mission.Game().VehicleSize.totalBounds.extents;
    // The sphere is a little wider than half the vehicle, and the path is as long as the run-up of
    // RamAt plus half the vehicle's length. With a half width of 1, the radius is 1.2 and the
    // centre is raised by 1.4, which leaves 0.2 above the ground.
    const float room = half.x + 0.2f, runUp = 7 + half.z;
    const auto isFree = [&](const Vector3& from, const Vector3& way) {
        const std::optional<Hit> first = World::Current().Get<Physics>().SphereCast({from + Vector3::Up() * (room + 0.2f), way}, room,
                                                                                    runUp, standing, Triggers::Ignore, AtStart::Report);
        // The way is free if nothing is met or if the first thing met is the target itself.
        return !first || IsPartOf(first->object, thing);
    };
    // Tries up to 18 directions, beginning with the straight one from where the vehicle stands,
    // and takes the first that is free.
    for (float turn = 0; turn < 360; turn += 20)
    {
        const Vector3 way = Quaternion::Euler(0, turn, 0) * straight, place = thing.Position();
        if (isFree(place - way * runUp, way) && isFree(place - way * 2, -way)) // also back: from inside a house, rays hit no wall
            return RamAt(mission, place, way);
    }
    // Only records the failure. The vehicle isn't moved, and Lose goes on to its own checks.
    ADD_FAILURE() << thing.Name() << " can't be reached";
}

/// Missions in which the harbour itself is the greatest threat.
struct Rock
{
    // Number of the mission. Lose takes the first entry that matches, so a second one for the same
    // mission would be ignored.
    int mission;
    const char* name;
    const char* hit; ///< name of its collider
    // Height is left out because RamAt uses that of the vehicle.
    float x, z;
};
// These places are given by coordinates, since an object's origin may lie far from the wall that
// is to be hit.
const std::vector<Rock> rocks{
    {6, "pier", "pier", -1.7f, 41},
    {7, "fish cage", "collider_moored", -72.5f, 111},
    {9, "mole", "mole", 153.4f, 58},
    {21, "marina", "collider_moored", 110.7f, 20.1f},
    {24, "rock gate", "collider_still", 157, 133},
    {25, "fish cage", "collider_moored", -70.8f, 142},
    {31, "windmill", "collider_still", -171.7f, 78.4f},
    {35, "rock gate", "collider_still", 163, 128},
    {46, "jetty", "collider_still", -88.8f, 152},
    {66, "dock", "collider_moored", 192.5f, 91.5f},
    {71, "canal", "quay wall", 165, 0},
    {72, "sand bank", "sand", -98, 86.5f},
    {75, "moored boat", "collider_body", 39.8f, 78.8f},
};

struct Threat
{
    // Shown in the output, and compared in ThreatIn to single out the end of the map; renaming
    // that entry would lift its restriction.
    const char* name;
    const char* cause;
    std::vector<const char*> things; ///< names of objects; a mission with one of them has this threat
    void (*strike)(Mission&, const SceneObject&);
};

// The order is a ranking: ThreatIn returns the first entry with an object in the scene. The clock
// has to stay last, because it names no object and is reached only as threats.back().
const std::vector<Threat> threats{
    {"too near",
     "You were seen",
     {"Follow"},
     [](Mission& mission, const SceneObject&) {
         const SceneObject& followed = NorvelGhost::GhostManager::Instance()->ghostCar->Object();
         mission.Game().Vehicle->cancollide = false;
         mission.RunUntil(
             [&] {
                 // Repeated in each frame because the followed car drives on. Eight seconds are
                 // enough for a wrong distance to be punished.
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
         // HasEnded steers as well as tests, so it has to run once per frame, which RunUntil does.
         mission.RunUntil([&] { return mission.HasEnded(driver) || !mission.Game().IsGameStarted; }, 60);
     }},
    {"flood", "The flood caught you", {"FloodWater"}, [](Mission& mission, const SceneObject&) { LetTimePass(mission); }},
    {"sinking", "The ship has sunk", {"SinkingYacht"}, [](Mission& mission, const SceneObject&) { LetTimePass(mission); }},
    {"mine", "You crashed", {"Mine"}, Ram},
    {"people", "You crashed", {"Swimmer", "Man", "Child"}, Ram},
    {"what stands there",
     "You crashed",
     {"Yacht", "Dinghy", "Crate", "Barrel", "DeliveryVan", "SandSaloon", "SlateSaloon", "OliveHatchback", "WaitingHelicopter",
      "ParkedAmbulance"},
     Ram},
    {"end of the map", "You left the area", {"end"}, [](Mission& mission, const SceneObject&) { mission.Put({-262, 0.1f, 20}, 270); }},
    {"clock", "Time is up", {}, [](Mission& mission, const SceneObject&) { LetTimePass(mission); }},
};

/// Missions that are lost by the clock, although people stand beside the route or behind the goal.
constexpr std::array hurried{32, 36, 48, 50, 73};

/// The greatest threat in the mission; without any, the clock or the end of the map.
const Threat& ThreatIn(Mission& mission, int number, Handle<SceneObject>& thing)
{
    // Returns before the search, so thing stays null and Lose passes the vehicle's own object to
    // the strike.
    if (!mission.Game().Trailers.empty() || std::ranges::count(hurried, number)) // a trailer would slow the vehicle down
        return threats.back();
    // Spreads the missions over both remaining endings: of those without a greater threat, an even
    // number may leave the map, while an odd one or a boat loses by the clock.
    const bool canLeave = number % 2 == 0 && !mission.Game().Vehicle->Get<BoatController>();
    // The condition holds back only the end of the map; other entries are searched in any mission.
    for (const Threat& threat : threats)
        if (threat.things.empty() || threat.name != std::string("end of the map") || canLeave)
            for (const char* name : threat.things)
                if ((thing = mission.world.Find(name)) && !thing->Get<EmergencyCheckpoint>()) // not the person to be helped
                    return threat;
    return threats.back();
}

void Lose(int number)
{
    // Declared before the mission, because the collision handler refers to it and must not outlive
    // it.
    Handle<SceneObject> hit;
    Mission mission(NameOfLevel(number));
    if (number == 57) // its first step has nobody on board
    {
        // Goes on to the next step, and Load waits until that one is ready for the player.
        mission.Game().LoadLevel(true);
        mission.Load();
    }
    const auto rock = std::ranges::find(rocks, number, &Rock::mission);
    Handle<SceneObject> thing;
    // Chosen once the final step is loaded, since the search looks at the objects in the scene.
    const Threat& threat = ThreatIn(mission, number, thing);
    const char* const name = rock == rocks.end() ? threat.name : rock->name;
    mission.Start();
    mission.RunUntil([&] { return mission.Game().Vehicle->CanDrive(); }, 5); // there may be start lights
    // Keeps the first contact only; whatever the vehicle bounces against later doesn't count. The
    // handler is added after the last load, to the vehicle that is really driven.
    mission.Game().Vehicle->VehicleCollision.Add([&](const Contact& contact) { hit = hit ? hit : contact.object; });
    if (rock != rocks.end())
        RamAt(mission, {rock->x, 0, rock->z}, WayTo(mission, {rock->x, 0, rock->z}));
    else
        threat.strike(mission, thing ? *thing : mission.Game().Vehicle->Object());
    const bool hasEnded = mission.RunUntil(
        [&] {
            // A crash offers to rewind. Declining it here lets the run reach the end screen within
            // the 12 seconds.
            if (GameStateRecorder::IsTurningBack())
                CrashHandling::Instance()->EndGame();
            return mission.Game().GameState() == GameState::EndGameScreen;
        },
        12);
    std::printf("%s %s: %s %s\n", NameOfLevel(number).c_str(), name, mission.Text("cause").c_str(), hit ? hit->Name().c_str() : "");
    EXPECT_TRUE(hasEnded) << NameOfLevel(number) << " " << name;
    EXPECT_EQ(mission.Game().GameResult, GameResult::Failed) << NameOfLevel(number);
    // A picture in this material would cover the scene behind the end screen.
    EXPECT_FALSE(Resources().Load<Material>("materials/story_background")->Texture()) << NameOfLevel(number) << " hides where it ended";
    EXPECT_EQ(mission.Text("cause"), rock == rocks.end() ? threat.cause : "You crashed") << NameOfLevel(number);
    // For a rock the collider's own name has to match. For a rammed object a part of it will do,
    // or another object named in the same threat, as crates and barrels may stand close together.
    if (rock != rocks.end())
        EXPECT_TRUE(hit && hit->Name() == rock->hit) << NameOfLevel(number) << " " << name;
    else if (threat.strike == Ram)
        EXPECT_TRUE(IsPartOf(hit, *thing) || (hit && std::ranges::count(threat.things, hit->Name()) > 0)) // or the crate beside it
            << NameOfLevel(number) << " " << thing->Name() << ", but " << (hit ? hit->Name() : "nothing");
}
}

/// One mission for each kind of threat, and one with a boat in tow.
TEST(LostMission, SaysWhatWentWrong)
{
    // 35 is the one with an entry in rocks, and 57 the one that needs its second step.
    for (const int number : {10, 12, 17, 18, 22, 27, 29, 33, 34, 35, 40, 57})
        Lose(number);
}

TEST(LostMission, AShipThatNobodyWaitsOnLosesNothingButTime)
{
    Mission mission("level34");
    mission.Start();
    // With the checkpoint finished nobody is left to be saved, so the cause has to be that of the
    // clock.
    mission.world.Only<EmergencyCheckpoint>()->SetFinished(true);
    mission.Wait(0.1f);
    LetTimePass(mission);
    // Relies on the order of GameState: all that follows Playing counts as over.
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() > GameState::Playing; }, 2));
    EXPECT_STREQ(TextOf(mission.Game().FailureCause), "Time is up");
}

TEST(LostMission, BelowTheQuayIsWater)
{
    Mission mission("level27");
    mission.Start();
    mission.Put({-16, 1.4f, 8}, 0);
    ASSERT_TRUE(mission.RunUntil([] { return GameStateRecorder::IsTurningBack(); }, 10));
    // The top of the cab, not the origin, has to be above the water level of 0 when the rewind is
    // offered.
    EXPECT_GT(mission.Game().Vehicle->Position().y + mission.Game().VehicleSize.cabBounds.Max().y, 0) << "the quad is out of sight";
    EXPECT_STREQ(TextOf(mission.Game().FailureCause), "You drove into the water");
    // Ends the offer to rewind; the camera is then checked on the end screen, after it has had
    // time to sink.
    CrashHandling::Instance()->EndGame();
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 10));
    EXPECT_GT(CameraSettingsManager::Instance().CarCamera()->Position().y, 0.5f) << "the camera sinks too";
}

TEST(LostMission, WhoLeavesTheAreaDrivesUpTheHills)
{
    for (const auto& [level, place, yaw] : {std::tuple{"level26", Vector3{-205, 1.3f, -70}, 270.0f}, {"level16", {200, 0, -130}, 150.0f}})
    {
        Mission mission(level);
        mission.Start();
        mission.Put(place, yaw);
        mission.world.input->Hold(Key::Up);
        // Compared with the starting height, so level26 has to pass 2.3 and level16 has to pass 1.
        // Flat ground or a wall would let the time run out.
        EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().Vehicle->Position().y > place.y + 1; }, 10)) << level;
    }
}

TEST(LostMission, TheBeachGoesOnPastTheLastBuoy)
{
    Mission mission("level27");
    mission.Start();
    mission.Put({-180, 0.3f, 10}, 270);
    mission.world.input->Hold(Key::Up);
    // Heading 270 leads towards smaller x, so the vehicle has to cover more than 15 from -180
    // without being stopped.
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().Vehicle->Position().x < -195; }, 8));
}

TEST(LostMission, WhoFindsNobodyInTimePutsTheBinocularsAway)
{
    Mission mission("level15");
    mission.Start();
    mission.Game().LoadLevel(true);
    mission.Load();
    // Fetched after the second load, as the search with the binoculars belongs to that step.
    const SceneObject& glasses = *BinocularsCameraCollider::Instance()->binocularColliders;
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 3));
    EXPECT_TRUE(glasses.IsActive());
    mission.Game().ElapsedTime = mission.Game().TimeLimit;
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameAnimation; }, 3));
    // The colliders have to go as soon as the ending begins, not only at the end screen.
    EXPECT_FALSE(glasses.IsActive());
}

TEST(LostMission, TheEngineIdlesWhileKeysTurnTheBinoculars)
{
    Mission mission("level15");
    mission.Start();
    mission.Game().LoadLevel(true);
    mission.Load();
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().IsGameStarted; }, 3));
    mission.world.input->Hold(Key::Up);
    mission.Wait(1);
    // Up is the throttle as well. If it reached the engine during the search, a second of it would
    // drive the revs up.
    EXPECT_LT(mission.Game().Vehicle->Get<Drivetrain>()->rpm, 1500);
}

TEST(LostMission, WhoIsFoundTooLateLeadsNoFurther)
{
    Mission mission("level73");
    mission.Game().LoadLevel(true);
    mission.Load();
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::Playing; }, 5));
    LetTimePass(mission);
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameAnimation; }, 2));
    // Empties the record, so the comparison below sees only what happens after the defeat.
    mission.Story();
    // Taps the person while the ending is already running. A further step would add words such as
    // "preload" or "loaded" to the story.
    mission.world.Only<ClickableTarget>()->OnGotTapped();
    mission.Wait(8);
    EXPECT_EQ(mission.Story(), "EndGameScreen finished");
}

TEST(LostMission, TheLastFindLeadsNoFurtherOnceTheTimeIsUp)
{
    // A second step is entered into the level's list, so that there is somewhere to go if the last
    // find were still accepted.
    Mission mission("level09");
    (*mission.Game().MainLevelSetting->LevelSteps)[1] = "level73a";
    mission.Start();
    mission.Story();
    // The defeat has to come before the finds are marked as visited; the other way round they
    // would count in time.
    mission.Game().Lose(FailureCause::TimeUp);
    for (const Handle<PointOfInterest>& find : mission.world.FindAll<PointOfInterest>())
        find->SetVisited(true); // the boat rolls on
    mission.Wait(8);
    EXPECT_EQ(mission.Story(), "EndGameAnimation swing EndGameScreen finished");
}

/// Run by "tools/missions --lost".
TEST(LostMission, DISABLED_EachIsLostByWhatThreatensInIt)
{
    // GoogleTest skips tests with the DISABLED_ prefix unless told to run them, which keeps these
    // 75 full missions out of an ordinary run.
    for (int number = 1; number <= 75; ++number)
        Lose(number);
}
