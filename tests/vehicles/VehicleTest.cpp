/*
 * Places a bare vehicle in a physics world and moves it into zones and walls to see which events
 * it raises. The fixture writes each event into one string, so a test compares both the order and
 * the number of events. Later tests cover leaning on obstacles, freezing trailers with the engine,
 * and the camera mode that zones switch.
 */
#include "vehicles/Vehicle.h"
#include "cameras/CarCameras.h"
#include "cameras/VehicleCameraModeTrigger.h"
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "run/MissionRun.h"
#include "vehicles/Trailer.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct VehicleTest : testing::Test
{
    VehicleTest()
    {
        vehicle = world.New<Vehicle>("vehicle");
        vehicle->Object().SetLayer(Layers::Current().Index("Vehicle"));
        vehicle->Object().Add<BoxCollider>();
        body = vehicle->Object().Add<RigidBody>();
        // Without gravity the vehicle stays where a test puts it, since there is no ground.
        body->SetUsesGravity(false);
        vehicle->EndGameTriggerEntered.Add([this](SceneObject&) { told += vehicle->CorrectApproachAngle() ? "in " : "wrong way "; });
        vehicle->CheckpointTriggerEntered.Add([this](SceneObject&) { told += "checkpoint "; });
        vehicle->EndGameTriggerExited.Add([this](const Handle<SceneObject>&) { told += "out "; });
        vehicle->VehicleCollision.Add([this](const Contact&) { told += "hit "; });
    }
    Handle<SceneObject> Zone(const char* tag, float z, float yaw = 0)
    {
        const Handle<BoxCollider> zone = world.New<BoxCollider>("zone");
        zone->SetSize({4, 4, 4});
        // As a trigger, the zone reports the vehicle without pushing it away.
        zone->SetTrigger(true);
        zone->Object().SetTag(tag);
        zone->Object().SetPose({0, 0, z}, Quaternion::Euler(0, yaw, 0));
        return &zone->Object();
    }
    void DriveTo(float z)
    {
        body->SetPosition({0, 0, z});
        // Contacts are found in physics steps, so moving the body alone raises no event.
        world.Run(0.06f);
    }

    TestWorld world;
    Handle<Vehicle> vehicle;
    Handle<RigidBody> body;
    std::string told;
};
}

TEST_F(VehicleTest, AParkingZoneOfTwoCollidersCountsOnce)
{
    Zone("TruckPlacement", 10);
    Zone("TruckPlacement", 13);
    Zone("Checkpoint", 30);
    // The zones reach from 8 to 12 and from 11 to 15, so at 11.5 the vehicle is in both and at
    // 14.5 in the second alone.
    for (const float z : {0.0f, 8.5f, 11.5f, 14.5f, 20.0f, 30.0f, 40.0f})
        DriveTo(z);
    // Leaving the checkpoint raises the same exit event as leaving the parking zone, hence the
    // second "out".
    EXPECT_EQ(told, "in out checkpoint out ");
    EXPECT_FALSE(vehicle->CorrectApproachAngle());
}

TEST_F(VehicleTest, AZoneThatIsGoneIsLeft)
{
    const std::function<void(SceneObject&)> ways[] = {[](SceneObject& zone) { zone.Get<BoxCollider>()->SetEnabled(false); },
                                                      [](SceneObject& zone) { zone.SetPosition({50, 0, 0}); },
                                                      [](SceneObject& zone) { zone.DestroyNow(); }};
    for (const auto& away : ways)
    {
        const Handle<SceneObject> zone = Zone("TruckPlacement", 0);
        world.Run(0.06f);
        away(*zone);
        world.Run(0.06f);
        // The exchange empties the record, so that each way of vanishing is judged by itself.
        EXPECT_EQ(std::exchange(told, ""), "in out ");
    }
    // An entry is told again, so the vanished zones have left no count behind.
    Zone("TruckPlacement", 0);
    world.Run(0.06f);
    EXPECT_EQ(told, "in ");
}

TEST_F(VehicleTest, TurningInTheZoneIsNoticedAfterTwoSeconds)
{
    // The vehicle faces 0 degrees, far from the zone's 101. Once turned to 90 it is only 11
    // degrees off, which is close enough.
    Zone("TruckPlacement", 10, 101);
    DriveTo(10);
    EXPECT_EQ(told, "wrong way ");
    vehicle->Object().SetEulerAngles({0, 90, 0});
    world.Run(1.5f);
    EXPECT_FALSE(vehicle->CorrectApproachAngle());
    world.Run(0.7f);
    EXPECT_TRUE(vehicle->CorrectApproachAngle());
}

TEST_F(VehicleTest, WheelsAndHarmlessThingsAreNoCollision)
{
    const auto hit = [&](const char* layer, float z) {
        const Handle<BoxCollider> wall = world.New<BoxCollider>("wall");
        wall->Object().SetLayer(Layers::Current().Index(layer));
        wall->Object().SetPosition({0, 0, z});
        // At this distance the two boxes, 1 m long each, overlap by 0.05 m: enough for a contact,
        // but no deep push.
        DriveTo(z - 0.95f);
    };
    hit("Wheels", 50);
    hit("IgnoreVehicleCollisions", 60);
    EXPECT_EQ(told, "");
    hit("Default", 70);
    EXPECT_EQ(told, "hit ");
    vehicle->cancollide = false;
    hit("Default", 80);
    EXPECT_EQ(told, "hit ");
}

TEST_F(VehicleTest, LeansOnWhatDoesNotGiveWay)
{
    const auto touch = [&](const char* layer, bool isLoose, float z) {
        const Handle<BoxCollider> thing = world.New<BoxCollider>("thing");
        thing->Object().SetLayer(Layers::Current().Index(layer));
        thing->Object().SetPosition({0, 0, z});
        if (isLoose)
            thing->Object().Add<RigidBody>()->SetUsesGravity(false);
        DriveTo(z - 0.95f);
        const bool leans = vehicle->LeansOnSomething();
        // Moving back must clear the state, or the next obstacle would seem to be touched already.
        DriveTo(z - 5);
        EXPECT_FALSE(vehicle->LeansOnSomething()) << "it is away again";
        return leans;
    };
    EXPECT_TRUE(touch("Default", false, 50));
    EXPECT_FALSE(touch("IgnoreVehicleCollisions", false, 60));
    // A loose body would give way when pushed, so it is no support.
    EXPECT_FALSE(touch("Default", true, 70));
}

TEST_F(VehicleTest, StoppingTheEngineFreezesItsTrailersToo)
{
    const Handle<GameManager> game = world.New<MissionRun>();
    const Handle<Trailer> trailer = world.New<Trailer>("trailer");
    const Handle<RigidBody> trailerBody = trailer->Object().Add<RigidBody>();
    // This list is the vehicle's only link to the trailer here, so the freeze must come through
    // the game.
    game->Trailers = {trailer};
    vehicle->StopEngine();
    EXPECT_TRUE(body->IsKinematic() && trailerBody->IsKinematic());
    vehicle->StartEngine();
    EXPECT_FALSE(body->IsKinematic() || trailerBody->IsKinematic());
}

TEST_F(VehicleTest, TheCameraModeChangesBetweenTheFirstEntryAndTheLastExit)
{
    using enum CarCameras::CameraMode;
    const Handle<CarCameras> camera = world.New<CarCameras>("camera");
    for (const float z : {10.0f, 12.0f})
        Zone("", z)->Add<VehicleCameraModeTrigger>();
    struct Case
    {
        float z;
        CarCameras::CameraMode mode;
    };
    // The triggers reach from 8 to 12 and from 10 to 14. At 14 the first has been left, yet the
    // mode must stay until the second is left too.
    for (const Case& c : {Case{0, WorldRelative}, {8, TargetRelative}, {11, TargetRelative}, {14, TargetRelative}, {20, WorldRelative}})
    {
        DriveTo(c.z);
        EXPECT_EQ(camera->cameraMode, c.mode) << c.z;
    }
    const Handle<GameManager> game = world.New<MissionRun>();
    DriveTo(11);
    // The restart comes while the vehicle is still inside both triggers. The exits that follow
    // belong to the old try and must leave the mode alone.
    game->GameRestart.Raise();
    EXPECT_EQ(camera->cameraMode, WorldRelative) << "the next try begins on the ground";
    DriveTo(40); // the vehicle has left all triggers
    EXPECT_EQ(camera->cameraMode, WorldRelative);
}
