/*
 * Checks what the player gets to see, by casting rays from the camera to the things that matter
 * and by asking where they land in the picture. One group of tests places a lone vehicle in an
 * empty world and measures its views; the others run real missions, push the vehicle by setting
 * its velocity before a frame, and read the camera rig afterwards. Crashes carries the common
 * course of the latter: place an obstacle, drive into it, look at the picture, then drive on from
 * shortly before the crash. The rig moves smoothly, so most checks come after some waiting.
 */
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "cameras/ClearView.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Template.h"
#include "levels/CampaignDriver.h"
#include "levels/Mission.h"
#include "navigation/EmergencyCheckpoint.h"
#include "traffic/people/PedestrianBehaviour.h"
#include "vehicles/CarProximitySensor.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

#include <array>

using namespace engine;
using namespace Trevalo;

namespace
{
// The ray ends half a metre before its goal, so that the surface of the thing looked at doesn't
// count as hiding it: over 10 metres, only the first 9.5 are tested. Both points must therefore
// lie more than 0.5 apart. Only colliders on the named layers can hide something, and triggers
// can't.
bool IsFree(const Vector3& from, const Vector3& to, std::initializer_list<std::string_view> hiding)
{
    const Vector3 way = to - from;
    return !World::Current().Get<Physics>().Raycast({from, Normalized(way)}, Length(way) - 0.5f, Layers::Current().Mask(hiding),
                                                    Triggers::Ignore);
}

/// A player's vehicle alone on the road, with the camera as the vehicle's settings place it.
struct Seen
{
    // The views are read from the vehicle's settings, while the sensors they refer to are found in
    // the prefab. The short frame comes before the rays of edge, which need the vehicle's
    // colliders in the physics world.
    explicit Seen(VehicleType type)
    {
        whole = Template::Copy("Prefabs/PerLevel/Vehicles/" + std::string(NameOf(type)) + "/Normal/Car");
        rig = world.New<CarCameras>("rig");
        camera = rig->Object().Add<Camera>();
        camera->fieldOfView = 52;
        rig->camera = camera;
        views = VehicleSettingsManager::Instance().LoadVehicleSettings(GameDifficulty::Normal, type)->CameraSettings.OutsideCameraPositions;
        world.Frame(0.001f);
        const Handle<Vehicle> vehicle = whole->FindBelow<Vehicle>();
        // Finds one end of the vehicle with a ray from 20 metres away, 0.8 above its origin, back
        // towards it along z. A side of 1 gives the front and -1 the rear, both as a world z. A
        // miss gives 0, which looks like a real value, so the test compares both ends.
        const auto edge = [&](float side) {
            const auto hit = world.Get<Physics>().Raycast({vehicle->Position() + Vector3{0, 0.8f, side * 20}, {0, 0, -side}}, 20,
                                                          Layers::Current().Mask({"Vehicle"}), Triggers::Ignore);
            return hit ? hit->point.z : 0;
        };
        front = edge(1);
        rear = edge(-1);
    }
    // Takes the first view with this position, and the vehicle must have one, as the result of the
    // search is dereferenced unchecked. If no sensor fits the view's target, the rig keeps what it
    // had. The final call spares the test the rig's gradual movement.
    void LookFrom(RelativeCameraPosition position)
    {
        const OutsideCameraSetting& view = *std::ranges::find(views, position, &OutsideCameraSetting::RelativePosition);
        // Views name their target in other terms than the sensors do; whatever is neither the back
        // nor the front sensor counts as the centre.
        const RelativeCameraPosition side = view.Target == CameraTarget::SensorBack    ? RelativeCameraPosition::Back
                                            : view.Target == CameraTarget::SensorFront ? RelativeCameraPosition::Front
                                                                                       : RelativeCameraPosition::Center;
        for (const Handle<CarProximitySensor>& sensor : whole->FindAllBelow<CarProximitySensor>())
            if (sensor->relativePosition == side)
                rig->Choose(
                    {.target = &sensor->Object(), .yawAngle = view.YawAngle, .pitchAngle = view.PitchAngle, .distance = view.Distance});
        rig->SetInPlaceImmediately();
    }

    // Declared first, the world exists before the handles into it and is destroyed after them.
    TestWorld world;
    Handle<SceneObject> whole;
    Handle<CarCameras> rig;
    Handle<Camera> camera;
    std::vector<OutsideCameraSetting> views;
    float front = 0, rear = 0;
};
}

TEST(Attention, LittleRoadIsHiddenBeforeTheBumperAndTheWayBackIsInThePicture)
{
    using enum VehicleType;
    struct Case
    {
        VehicleType type;
        // The longest stretch of road before the bumper, in metres, that the vehicle itself may
        // hide from a camera behind it.
        float hidden;
    };
    for (const Case& c : {Case{ClassicAmerican, 2.5f},
                          {Quad, 2.5f},
                          {Quad_Stretchers, 2.5f},
                          {CrossMotorbike, 2.5f},
                          {Marvoss, 5.5f},
                          {Ambulance, 5.5f},
                          {FireTruck, 5.5f},
                          {BigFiretruck, 5.5f},
                          {Six_Wheeler, 5.5f}})
    {
        Seen seen(c.type);
        seen.LookFrom(RelativeCameraPosition::Back);
        float hidden = 0;
        // Walks along the ground in steps of 0.1 and keeps the farthest hidden point, not the
        // first visible one. If the road shows at 1 metre but is hidden again at 3, about 3 is the
        // result.
        for (float ahead = 0; ahead < 25; ahead += 0.1f)
            if (!IsFree(seen.camera->Position(), {0, 0, seen.front + ahead}, {"Vehicle"}))
                hidden = ahead;
        EXPECT_LE(hidden, c.hidden) << NameOf(c.type);
        // If both rays had missed the vehicle, front and rear would be 0 and the other checks
        // would measure from the wrong place.
        EXPECT_GT(seen.front - seen.rear, 1) << NameOf(c.type);
        // Heights in the picture run from 0 at the lower edge to 1 at the upper one, so the tail
        // must stand a little above the lower edge.
        EXPECT_GT(seen.camera->WorldToViewport({0, 0, seen.rear}).y, 0.03f) << NameOf(c.type) << " has its tail below the picture";

        // Seen from the front, for driving backwards, the picture must include the road 5 metres
        // behind the tail, and the front of the vehicle must stay below the upper 28 percent.
        seen.LookFrom(RelativeCameraPosition::Front);
        EXPECT_GT(seen.camera->WorldToViewport({0, 0, seen.rear - 5}).y, 0.03f) << NameOf(c.type);
        EXPECT_LT(seen.camera->WorldToViewport({0, 1, seen.front}).y, 0.72f) << NameOf(c.type) << " is under the plates of the HUD";
    }
}

/// On one side everything is visible, but a wall leaves only two metres of room; on the other, a post hides what was hit.
TEST(Attention, TheCameraKeepsAwayFromWhatItShows)
{
    TestWorld world;
    const auto stand = [&](const Vector3& place, const Vector3& size) {
        const Handle<BoxCollider> box = world.New<BoxCollider>("box");
        box->SetSize(size);
        box->Object().SetPosition(place);
        return box;
    };
    // The wall is 0.2 thick, so its near face is 2.4 from the point aimed at, far less than the
    // wished distance of 9.
    stand({2.5f, 0, 0}, {0.2f, 20, 20});
    stand({-2, 0, 1}, {0.3f, 20, 0.3f});
    world.Frame();
    const LayerMask walls = Layers::Current().Mask({"Default"});
    const Subject crash{.way = Vector3::Forward(), .distance = 9, .points = {{{0, 0, 1}, walls}, {{0, 0, -1}, walls}}};
    // The names tell where the camera stands, the headings where it looks. With a heading of -90
    // it looks towards negative x and so stands at positive x, by the wall; with 90 it stands on
    // the side of the post.
    const Look fromTheWall{-90, 0}, fromTheStreet{90, 0};
    EXPECT_EQ(ClearestLook(crash, std::array{fromTheWall, fromTheStreet}).heading, 90);

    const int cars = Layers::Current().Index("TrafficCar");
    // The second scene is 20 metres up, above the wall and the post, which end at a height of 10.
    // The box covers z from 1.5 to 5.5 and so stands beside the line from the camera to the point
    // at z = 1, without cutting it.
    stand({-6, 20, 3.5f}, {3, 3, 4})->Object().SetLayer(cars);
    world.Frame();
    Subject higher{.aim = {0, 20, 0}, .distance = 9, .points = {{{0, 20, 1}, walls}}};
    const std::array looks{fromTheStreet, Look{0, 0}};
    EXPECT_EQ(ClearestLook(higher, looks).heading, 90);
    // The points are tested against the walls' layer alone, so the car changes nothing until its
    // layer is also named as covering. The same two looks then give the other answer.
    higher.covering = 1u << cars;
    EXPECT_EQ(ClearestLook(higher, looks).heading, 0) << "a car beside it fills half of the picture";
}

namespace
{
/// Lets the vehicle crash repeatedly on an empty car park.
struct Crashes
{
    Mission mission;
    const Vector3 place{-50, 0.1f, -66};
    Handle<SceneObject> obstacle;

    explicit Crashes(const std::string& level = "level01") : mission(level) { mission.Start(); }

    const CarCameras& Rig() const { return *CameraSettingsManager::Instance().CarCamera(); }
    // Only boxes use the width. Above 1 it makes a wall 0.4 thick, otherwise a square post: 7
    // gives 7 by 12 by 0.4, and 0.3 gives 0.3 by 12 by 0.3. The walker is one the level already
    // has, so there must be at least one, and it must not be destroyed between crashes.
    void Place(const std::string& what, float width)
    {
        if (what == "walker")
        {
            Traffic_v2::PedestrianBehaviour& walker = *mission.world.FindAll<Traffic_v2::PedestrianBehaviour>().front();
            walker.maxMoveSpeed = 0; // otherwise the pedestrian would run away
            obstacle = &walker.Object();
        }
        else if (what == "car")
            obstacle = Template::Copy("Prefabs/PerLevel/Props/IvoryHatchback");
        else
        {
            const Handle<BoxCollider> box = mission.world.New<BoxCollider>(what);
            box->SetSize({width, 12, width > 1 ? 0.4f : width});
            // Raises the box by half its height, so that it stands on its position instead of
            // being half sunk in the ground.
            box->SetCenter({0, 6, 0});
            obstacle = &box->Object();
        }
        obstacle->SetPosition(place);
    }
    /// Drives into the obstacle with this side of the vehicle first, in degrees: 0 is the front, 90 the right.
    bool Hit(float side, float frame)
    {
        // This direction is in the vehicle's own space. The vehicle is turned by -side, which
        // cancels it out, so it travels along the world's z whichever side leads. With 90, it
        // faces negative x and its right side points at the obstacle.
        const Vector3 way = Quaternion::Euler(0, side, 0) * Vector3::Forward();
        mission.Put(place - Vector3::Forward() * 5.5f, -side);
        mission.Wait(0.5f);
        // The velocity is set anew before each frame, so neither friction nor the brakes can stop
        // the approach. At 7 metres a second the 5.5 metres take less than one second; after three
        // without a crash the result is false. With frames of 1/8 second, one step covers almost
        // 0.9 metres.
        for (float time = 0; time < 3 && !GameStateRecorder::IsTurningBack(); time += frame)
        {
            mission.Game().Vehicle->Rigidbody()->SetVelocity(mission.Game().Vehicle->Rotation() * way * 7);
            mission.world.Frame(frame);
        }
        return GameStateRecorder::IsTurningBack();
    }
    // Goes back to 0.3 seconds before the end of the recording and ends the rewind there. The time
    // has to be set first, since play resumes from it. Invulnerability is ended at once so that
    // the next Hit can crash again, and the frame gives the camera a chance to react.
    void DriveOn()
    {
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        recorder.SetTime(recorder.RecordingEndTime() - 0.3f);
        recorder.StopRewind(StopRewindMethod::Regular);
        CrashHandling::Instance()->StopInvulnerability();
        mission.world.Frame(1 / 60.0f);
    }
};
}

TEST(Attention, WhateverIsHitIsSeenBesideTheVehicle)
{
    // One mission serves for 24 crashes in a row, so DriveOn and the removal of the obstacle must
    // leave it ready for the next.
    Crashes crashes;
    for (const std::string what : {"post", "car", "wall", "walker"})
        for (const float frame : {1 / 60.0f, 1 / 8.0f})
            for (const float side : {0.0f, 90.0f, 180.0f})
            {
                const std::string story = what + " " + std::to_string(int(side)) + (frame > 0.1f ? ", at 8 frames a second" : "");
                crashes.Place(what, what == "wall" ? 7 : 0.3f);
                ASSERT_TRUE(crashes.Hit(side, frame)) << story;
                for (float time = 0; time < 1; time += frame)
                    crashes.mission.world.Frame(frame);
                const Camera& camera = *crashes.Rig().camera;
                // Raised by half a metre, so that the ray doesn't end at the ground. The crash
                // place is only there after a crash, which the assertion above has made sure of.
                const Vector3 hit = *crashes.mission.Game().CrashPlace + Vector3::Up() * 0.5f;
                const Vector3 vehicle = crashes.mission.Game().Vehicle->Position() + Vector3::Up();
                EXPECT_TRUE(IsFree(camera.Position(), hit, {"Default", "Vehicle", "TrafficCar"})) << story;
                // The vehicle's own layer is left out here, because this ray ends within the
                // vehicle and would be stopped by its body.
                EXPECT_TRUE(IsFree(camera.Position(), vehicle, {"Default", "TrafficCar"})) << story;
                for (const Vector3& each : {hit, vehicle})
                {
                    const Vector3 at = camera.WorldToViewport(each);
                    // The range is narrower in height than in width: the lowest 37 percent and the
                    // highest fifth of the picture don't count as well visible.
                    EXPECT_TRUE(at.x > 0.1f && at.x < 0.9f && at.y > 0.37f && at.y < 0.8f) << story << ": " << at.x << " " << at.y;
                }
                crashes.DriveOn();
                // 0.6 is the cosine of about 53 degrees, so after driving on the camera must again
                // look roughly the way the vehicle faces, its downward tilt included.
                EXPECT_GT(Dot(camera.Object().Forward(), crashes.mission.Game().Vehicle->Object().Forward()), 0.6f) << story;
                if (what != "walker") // the same pedestrian is used again
                    crashes.obstacle->DestroyNow();
            }
}

TEST(Attention, WhoHasCrashedMayLookAround)
{
    Crashes crashes;
    crashes.Place("wall", 7);
    ASSERT_TRUE(crashes.Hit(0, 1 / 60.0f));
    crashes.mission.Wait(0.5f);
    // Far more than allowed, to show that the zoom works after a crash and stops at the vehicle's
    // greatest distance.
    CameraSettingsManager::Instance().CarCamera()->Zoom(1000);
    EXPECT_EQ(crashes.Rig().distance, VehicleSettingsManager::Instance().CurrentVehicleSettings->CameraSettings.OutsideMaxDistance);
    const float before = crashes.Rig().yawAngle;
    InputSource& input = *crashes.mission.world.input;
    input.TouchDown({640, 330});
    crashes.mission.Wait(0.05f);
    // Drags the finger 135 pixels to the right in nine steps. The waits between them let frames
    // pass, so that the drag arrives as movement and not as one jump.
    for (int i = 1; i < 10; ++i)
    {
        input.TouchMove({640 + 15.0f * float(i), 330});
        crashes.mission.Wait(0.05f);
    }
    input.TouchUp();
    crashes.mission.Wait(0.5f);
    EXPECT_GT(std::abs(crashes.Rig().yawAngle - before), 15);

    using enum RelativeCameraPosition;
    for (const RelativeCameraPosition next : {Back, Right})
    {
        // The key is held for a moment, since a press and release between two frames could go
        // unnoticed. The first press gives Back and the second Right.
        input.Hold(Key::V);
        crashes.mission.Wait(0.05f);
        input.Release(Key::V);
        crashes.mission.Wait(0.1f);
        EXPECT_EQ(CameraSettingsManager::Instance().CurrentCameraPosition(), next);
    }
    // Looking around must not end the rewind: the player still has his choice to make.
    EXPECT_TRUE(GameStateRecorder::IsTurningBack());
}

TEST(Attention, WhoDrivesOnAfterAShortTapBackSeesTheVehicle)
{
    Crashes crashes;
    crashes.Place("wall", 7);
    // Starts 25 metres to the left of the obstacle, facing it. At 15 metres a second the crash
    // comes well within the 180 frames, which are three seconds.
    crashes.mission.Put(crashes.place - Vector3::Right() * 25, 90);
    for (int i = 0; i < 180 && !GameStateRecorder::IsTurningBack(); ++i)
    {
        crashes.mission.Game().Vehicle->Rigidbody()->SetVelocity({15, 0, 0});
        crashes.mission.world.Frame(1 / 60.0f);
    }
    ASSERT_TRUE(crashes.mission.GoOn(0.05f)); // the button goes farther back than the player did
    // There is no waiting before these checks: the vehicle must be in the picture from the first
    // frame on, while the camera is still on its way back. A z above 0 means that it is before the
    // camera; behind it, x and y alone could mislead.
    for (int i = 0; i < 30; ++i)
    {
        crashes.mission.world.Frame(1 / 60.0f);
        const Vector3 at = crashes.Rig().camera->WorldToViewport(crashes.mission.Game().Vehicle->Position() + Vector3::Up());
        ASSERT_TRUE(at.z > 0 && at.x > 0.1f && at.x < 0.9f && at.y > 0.1f && at.y < 0.9f) << "frame " << i << ": " << ToText(at);
    }
}

TEST(Attention, WhoDrivesWithAnotherViewHasItAgainAfterACrash)
{
    Crashes crashes;
    crashes.Place("wall", 7);
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // The crash has a wish of its own for the camera, which must hide the player's choice without
    // overwriting it. The position and the distance of 14 are therefore checked only after driving
    // on, and for two positions, so that falling back to a fixed view wouldn't pass.
    for (const RelativeCameraPosition chosen : {RelativeCameraPosition::Center, RelativeCameraPosition::Back})
    {
        cameras.SetOutsideCameraPosition(chosen);
        cameras.CarCamera()->Zoom(14);
        ASSERT_TRUE(crashes.Hit(0, 1 / 60.0f));
        ASSERT_FALSE(cameras.CarCamera()->ShowsTheWay());
        crashes.DriveOn();
        EXPECT_EQ(cameras.CurrentCameraPosition(), chosen);
        EXPECT_EQ(cameras.CarCamera()->WishOf(CameraUrgency::Choice).distance, 14);
    }
}

TEST(Attention, WhoGivesUpSeesTheEndFromOneSideWhicheverWayHeStillRolls)
{
    Crashes crashes;
    crashes.Place("wall", 7);
    ASSERT_TRUE(crashes.Hit(0, 1 / 60.0f));
    crashes.mission.Wait(0.5f);
    CrashHandling::Instance()->EndGame();
    const float before = crashes.Rig().yawAngle;
    for (int i = 0; i < 60; ++i)
    {
        // The vehicle faces along positive z here, so this rolls it backwards. A view that
        // followed the direction of travel would swing to the other side within this second.
        crashes.mission.Game().Vehicle->Rigidbody()->SetVelocity({0, 0, -3});
        crashes.mission.world.Frame(1 / 60.0f);
    }
    EXPECT_NEAR(crashes.Rig().yawAngle, before, 20); // the camera swings slowly
}

TEST(Attention, WhoGivesUpIsSeenFromTheSideOnWhichNoHouseStands)
{
    for (const bool hasHouse : {false, true})
    {
        Crashes crashes;
        crashes.Place("wall", 7);
        ASSERT_TRUE(crashes.Hit(0, 1 / 60.0f));
        crashes.mission.Wait(0.5f);
        // Measured in the world and not relative to the vehicle, as the house is placed by it.
        const float before = crashes.Rig().Rotation().EulerAngles().y;
        const Handle<BoxCollider> house = crashes.mission.world.New<BoxCollider>("house");
        // Without a house the box has no size, so both runs take the same steps and differ only in
        // the obstacle.
        house->SetSize(hasHouse ? Vector3{6, 24, 6} : Vector3());
        // A camera with the heading h stands at the target minus its forward direction. The house
        // is thus where the camera would come to stand, 13 metres away, after turning by 30
        // degrees to greater headings.
        house->Object().SetPosition(crashes.Rig().TargetPosition() + Quaternion::Euler(0, before + 30, 0) * Vector3{0, 0, -13});
        CrashHandling::Instance()->EndGame();
        crashes.mission.Wait(1.2f);
        // DeltaAngle takes the shorter way round, so passing from 359 to 1 counts as 2. The turn
        // must be negative with the house in the way, and not negative without it.
        EXPECT_EQ(DeltaAngle(before, crashes.Rig().Rotation().EulerAngles().y) < 0, hasHouse);
    }
}

TEST(Attention, BackwardsTheViewStaysHighAlsoBeforeAHouse)
{
    Crashes crashes;
    crashes.Place("wall", 14);
    // Turned by 180 degrees, the vehicle has its tail towards the wall. In 150 frames at 2.2
    // metres a second it backs up by 5.5 of the 10 metres and so doesn't reach it.
    crashes.mission.Put(crashes.place - Vector3::Forward() * 10, 180);
    Vehicle& vehicle = *crashes.mission.Game().Vehicle;
    // Positive speeds go backwards, negative ones ahead. One frame passes with each call.
    const auto back = [&](float speed) {
        vehicle.Rigidbody()->SetVelocity(vehicle.Object().Forward() * -speed);
        crashes.mission.world.Frame(1 / 60.0f);
    };
    float lowest = 99;
    int hidden = 0;
    for (int i = 0; i < 150; ++i)
    {
        back(2.2f);
        if (i < 60)
            continue; // until the camera has settled
        const Vector3 eye = crashes.Rig().Position();
        // The lowest eye and the number of hidden frames are gathered over the whole way, so that
        // a short dip of the camera is noticed too.
        lowest = std::min(lowest, eye.y);
        hidden += !IsFree(eye, vehicle.Position() + Vector3::Up() * 2, {"Default"});
    }
    EXPECT_FALSE(GameStateRecorder::IsTurningBack());
    EXPECT_GT(lowest, 4.5f);
    EXPECT_EQ(hidden, 0);

    const auto position = [] { return CameraSettingsManager::Instance().CurrentCameraPosition(); };
    // Standing still keeps the view to the rear, and so does changing gear at a standstill. Only
    // the frame in which the vehicle really moves ahead brings back the view from behind.
    back(0);
    EXPECT_EQ(position(), RelativeCameraPosition::Front);
    PlayerInput::Instance().GearUp();
    back(0);
    EXPECT_EQ(position(), RelativeCameraPosition::Front) << "he has only braked, and may want to go on";
    back(-1.5f);
    EXPECT_EQ(position(), RelativeCameraPosition::Back);
}

TEST(Attention, TheCameraStaysOutOfABoatWithItsSternAtAWall)
{
    Mission mission("level06");
    mission.Start();
    const Vector3 wall{-60, 0, 90}, half = mission.Game().VehicleSize.totalBounds.extents;
    // The stern comes to lie 0.8 from the middle of the wall, which is 0.6 from its face.
    mission.Put(wall + Vector3::Forward() * (half.z + 0.8f), 0);
    mission.Wait(1); // until the camera has settled
    // The wall appears only after the camera has settled behind the boat, so the rig has to leave
    // a place that has become impossible.
    const Handle<BoxCollider> box = mission.world.New<BoxCollider>("wall");
    box->SetSize({14, 24, 0.4f});
    box->Object().SetPosition(wall);
    // A renderer that belongs to the vehicle, with a material of its own whose alpha can be
    // watched. It shows whether the boat is made transparent while the camera is close.
    const Handle<MeshRenderer> guest = mission.world.New<MeshRenderer>("guest");
    guest->SetSharedMaterial(std::make_shared<Material>("Standard"));
    guest->Object().SetParent(&mission.Game().Vehicle->Object());
    float nearest = 99, clearest = 1;
    // The condition is never met, so this runs for the full three seconds and uses the condition
    // to look at the state in between.
    mission.RunUntil(
        [&] {
            clearest = std::min(clearest, guest->SharedMaterial()->Color().a);
            const Vector3 eye = mission.Game().Vehicle->Object().PointToLocal(CameraSettingsManager::Instance().CarCamera()->Position());
            // In the boat's space, the first value is the height above its top and the second the
            // distance behind its stern. One of them above 0 is enough to be outside, hence the
            // greater one; the smallest over time is the worst moment. With half = 4 in z and 1 in
            // y, an eye at height 1 and z = -3 gives -1, which is inside.
            nearest = std::min(nearest, std::max(eye.y - 2 * half.y, -eye.z - half.z));
            return false;
        },
        3);
    EXPECT_GT(nearest, 0);
    EXPECT_LT(clearest, 1) << "he floats in a boat of glass";
}

TEST(Attention, WhoBacksIntoTheFireStationSeesWhereHeGoes)
{
    Mission mission("level62");
    mission.Start();
    mission.Put({-106, 0.1f, -58}, 90);
    Vehicle& vehicle = *mission.Game().Vehicle;
    // 100 frames at 2 metres a second take the vehicle about 3.3 metres backwards.
    for (int i = 0; i < 100; ++i)
    {
        vehicle.Rigidbody()->SetVelocity(vehicle.Object().Forward() * -2);
        mission.world.Frame(1 / 60.0f);
    }
    // A point 1.5 metres behind the tail, where the vehicle will be next.
    const Vector3 behind = vehicle.Position() - vehicle.Object().Forward() * (mission.Game().VehicleSize.totalBounds.extents.z + 1.5f);
    EXPECT_TRUE(IsFree(CameraSettingsManager::Instance().CarCamera()->Position(), behind + Vector3::Up() * 0.5f, {"Default"}))
        << ToText(behind);
}

TEST(Attention, BackingUpToAWallEndsTheLowViewOfAMissionsStart)
{
    Mission mission("level41");
    // Start isn't called here, and the key is down from the beginning: the view of the mission's
    // start must still stand when the vehicle begins to back up.
    mission.world.input->Hold(Key::Down);
    mission.Wait(2);
    // Taken in the vehicle's space, so that the height of the ground doesn't matter.
    const Vector3 eye = mission.Game().Vehicle->Object().PointToLocal(CameraSettingsManager::Instance().CarCamera()->Position());
    EXPECT_GT(eye.y, 10);
}

TEST(Attention, WhoCrawlsAheadInATruckSeesTheCrateBeforeItsBumper)
{
    Mission mission("level62");
    mission.Start();
    mission.Put({-50, 0.1f, -66}, 90);
    Vehicle& vehicle = *mission.Game().Vehicle;
    const Handle<SceneObject> crate = Template::Copy("Prefabs/PerLevel/Props/Crate");
    // The crate lies 3.2 metres beyond the front of the cab, where a truck's own body can hide it
    // from the usual view.
    crate->SetPosition(vehicle.Position() + vehicle.Object().Forward() * (mission.Game().VehicleSize.cabBounds.Max().z + 3.2f));
    mission.Wait(2);
    const CarCameras& rig = *CameraSettingsManager::Instance().CarCamera();
    // Only the vehicle counts as hiding, as the ray ends near the crate's top and the crate must
    // not stand in its own way.
    EXPECT_TRUE(IsFree(rig.Position(), crate->Position() + Vector3::Up() * 0.9f, {"Vehicle"}));

    crate->DestroyNow();
    mission.Wait(3);
    // The comparison is exact: with the crate gone, the pitch must arrive at its setting and not
    // just come near it.
    EXPECT_EQ(rig.pitchAngle, CameraSettingsManager::Instance().SettingOf(RelativeCameraPosition::Back)->PitchAngle);
}

TEST(Attention, WhoStandsWithHisBackToAHouseIsSeenFromAboveItAndThenFromBehind)
{
    Crashes crashes;
    crashes.Place("wall", 14);
    // At 5 metres from the wall there is no room for the usual distance behind the vehicle, so the
    // camera has to rise. At 25 metres, further below, there is room again and the usual pitch
    // must return.
    crashes.mission.Put(crashes.place - Vector3::Forward() * 5, 180);
    crashes.mission.Wait(3);
    const Vehicle& vehicle = *crashes.mission.Game().Vehicle;
    EXPECT_GT(crashes.Rig().Position().y, 7);
    EXPECT_TRUE(IsFree(crashes.Rig().Position(), vehicle.Position() + Vector3::Up() * 2, {"Default"}));
    crashes.mission.Put(crashes.place - Vector3::Forward() * 25, 180);
    crashes.mission.Wait(3);
    EXPECT_EQ(crashes.Rig().pitchAngle, CameraSettingsManager::Instance().SettingOf(RelativeCameraPosition::Back)->PitchAngle);
}

TEST(Attention, WhoBacksUpToAHouseAndDrivesOnSeesHisVehicleAndSoonTheRoad)
{
    Crashes crashes("level57"); // a mission with a quad
    crashes.Place("wall", 14);
    // 215 is 35 degrees off the straight line, so the quad backs up to the wall at a slant.
    crashes.mission.Put(crashes.place - Vector3::Forward() * 4.5f, 215);
    crashes.mission.Wait(1);
    const Vehicle& vehicle = *crashes.mission.Game().Vehicle;
    float nearest = 99;
    // Holds one key for a time and keeps the smallest distance between camera and vehicle. That
    // value is carried over from backing up to driving on, so the change between the two is
    // covered as well.
    const auto drive = [&](Key key, float seconds) {
        crashes.mission.world.input->Hold(key);
        crashes.mission.RunUntil(
            [&] {
                nearest = std::min(nearest, Distance(crashes.Rig().Position(), vehicle.Position() + Vector3::Up()));
                return false;
            },
            seconds);
        crashes.mission.world.input->Release(key);
    };
    drive(Key::Down, 1.3f);
    drive(Key::Up, 2.5f);
    EXPECT_GT(nearest, 4);
    // A camera still looking down steeply would show the vehicle but little of the road.
    EXPECT_LT(crashes.Rig().Rotation().EulerAngles().x, 40);
}

TEST(Attention, ARescueIsShownUntilItEndsUnlessThePlayerLooksElsewhere)
{
    using enum RelativeCameraPosition;
    enum class Looks
    {
        Anywhere,
        FromTheCabin,
        Aside
    };
    struct Case
    {
        Looks looks;
        RelativeCameraPosition after;
    };
    // The player changes to the cabin early in the rescue, but looks aside only in the middle of
    // it. Left must then outlast the rescue, while the other two cases end with Back.
    for (const Case& c : {Case{Looks::Anywhere, Back}, {Looks::FromTheCabin, Back}, {Looks::Aside, Left}})
    {
        Mission mission("level17");
        mission.SendPeopleHome();
        CampaignDriver driver(*mission.world.input);
        CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        // Waits until one checkpoint has reached this part, with 1 as the whole, for at most 60
        // seconds. The answer of HasEnded isn't needed; it is called so that the driver takes part
        // in the mission while time passes.
        const auto driveUntil = [&](float part) {
            return mission.RunUntil(
                [&] {
                    mission.HasEnded(driver);
                    const auto all = mission.world.FindAll<EmergencyCheckpoint>();
                    return std::ranges::any_of(all, [&](const auto& each) { return each->percentFinished >= part; });
                },
                60);
        };
        ASSERT_TRUE(driveUntil(0.01f));
        if (c.looks == Looks::FromTheCabin)
            cameras.ChangeCameraType(CameraType::Cabin);
        ASSERT_TRUE(driveUntil(0.4f));
        if (c.looks == Looks::Aside)
            cameras.SetOutsideCameraPosition(Left);
        ASSERT_TRUE(driveUntil(0.8f));
        EXPECT_EQ(cameras.CurrentCamType(), c.looks == Looks::FromTheCabin ? CameraType::Cabin : CameraType::Outside);
        // While the rescue is shown, the camera doesn't show the way. A look from the cabin or
        // aside takes that display away.
        EXPECT_EQ(cameras.CarCamera()->ShowsTheWay(), c.looks != Looks::Anywhere);
        EXPECT_EQ(cameras.CurrentCameraPosition(), c.after);
        ASSERT_TRUE(driveUntil(1));
        // The end of the rescue must not change the position either, so it is checked once more
        // shortly afterwards.
        mission.Wait(0.1f);
        EXPECT_EQ(cameras.CurrentCameraPosition(), c.after);
    }
}
