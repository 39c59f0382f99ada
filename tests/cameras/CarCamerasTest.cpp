/*
 * Tries a camera rig in a small world that holds little more than the rig, its camera and a
 * target. The fixture gives the rig a first choice of 10 metres straight behind and lets one
 * picture pass. The tests then change wishes or move the target, and either call
 * SetInPlaceImmediately for the final place or let pictures pass to watch the glide. Most of them
 * measure in the target's own space, where the distance behind it is a negative z.
 */
#include "cameras/CarCameras.h"
#include "cameras/ObstaclesCheck.h"

#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"

#include <gtest/gtest.h>

#include <array>

using namespace engine;
using namespace Trevalo;

namespace
{
struct CarCamerasTest : testing::Test
{
    CarCamerasTest()
    {
        const Handle<SceneObject> object = world.NewObject("rig");
        world.New<Camera>("camera", object);
        rig = object->Add<CarCameras>();
        See(0, 0, 10);
        world.Frame();
    }
    void See(float yaw, float pitch, float distance)
    {
        rig->Want(CameraUrgency::Choice, {.target = target, .yawAngle = yaw, .pitchAngle = pitch, .distance = distance}, 0);
    }
    Vector3 FromTarget() const { return target->PointToLocal(rig->Position()); }

    TestWorld world;
    Handle<SceneObject> target = world.NewObject("target");
    Handle<CarCameras> rig;
};
}

TEST_F(CarCamerasTest, StandsWhereItIsWanted)
{
    using enum CarCameras::CameraMode;
    target->SetPose({100, 5, -20}, Quaternion::Euler(0, 90, 30));
    struct Case
    {
        CarCameras::CameraMode mode;
        float yaw, pitch, distance;
        Vector3 place;
    };
    const float half = std::sqrt(0.5f);
    // The target is rolled by 30 degrees, so 10 metres straight up in the world read 10 * sin 30 =
    // 5 and 10 * cos 30 = 8.66 in its own space. The last two rows hit the limits: 3 metres become
    // 5, and a pitch of 100 with 1000 metres becomes 90 with 100.
    for (const Case& c : {Case{TargetRelative, 0, 0, 10, {0, 0, -10}},
                          {TargetRelative, 90, 0, 10, {-10, 0, 0}},
                          {TargetRelative, 0, 45, 10, {0, 10 * half, -10 * half}},
                          {WorldRelative, 0, 90, 10, {5, 10 * std::sqrt(0.75f), 0}},
                          {TargetRelative, 0, 0, 3, {0, 0, -5}},
                          {TargetRelative, 0, 100, 1000, {0, 100, 0}}})
    {
        rig->Want(CameraUrgency::Leap, {.cameraMode = c.mode}, 0);
        See(c.yaw, c.pitch, c.distance);
        rig->SetInPlaceImmediately();
        EXPECT_LT(Distance(FromTarget(), c.place), 1e-3f) << c.yaw << " " << c.pitch << " " << c.distance;
    }
}

TEST_F(CarCamerasTest, FollowsAlikeAtAnyFrameRate)
{
    const auto drive = [&](float frame) {
        target->SetPosition({});
        See(0, 0, 10);
        rig->SetInPlaceImmediately();
        See(0, 0, 20);
        // The bound lies below 2 so that rounding in the sum can't add a 41st step of 0.05
        // seconds.
        for (float time = 0; time < 1.99f; time += frame)
        {
            target->SetPosition(target->Position() + Vector3{0, 0, 20 * frame});
            world.Frame(frame);
        }
        return FromTarget().z;
    };
    const float slow = drive(0.05f), fast = drive(0.01f);
    // The gap stops growing when dampening times gap equals the target's 20 metres per second. A
    // dampening of 5 would leave the camera 4 metres behind its wished 20, at -24.
    EXPECT_NEAR(slow, -20 - 20 / rig->targetPositionDampening, 0.02f) << "behind by its speed / damping";
    EXPECT_NEAR(slow, fast, 0.01f);
}

TEST_F(CarCamerasTest, GlidesToAnotherViewWithoutAJerk)
{
    rig->SetInPlaceImmediately();
    const Handle<SceneObject> next = world.NewObject("next");
    next->SetPose({0, 0, 4}, Quaternion::Euler(0, 60, 0));
    rig->Choose({.target = next, .yawAngle = 60, .pitchAngle = 0, .distance = 20});
    constexpr float frame = 1 / 60.0f;
    float turn = 0, shift = 0;
    for (int i = 0; i < 180; ++i)
    {
        const Vector3 place = rig->Position();
        const Quaternion look = rig->Rotation();
        world.Frame(frame);
        const float turned = Angle(look, rig->Rotation()) / frame, shifted = Distance(place, rig->Position()) / frame;
        // The exchange stores the new speed and hands out that of the picture before, so the limit
        // is on the change between two pictures.
        EXPECT_LT(std::abs(turned - std::exchange(turn, turned)), 15) << "degrees per second, in picture " << i;
        EXPECT_LT(std::abs(shifted - std::exchange(shift, shifted)), 4) << "metres per second, in picture " << i;
    }
    EXPECT_LT(Distance(next->PointToLocal(rig->Position()), Quaternion::Euler(0, 60, 0) * Vector3{0, 0, -20}), 0.1f);
}

TEST_F(CarCamerasTest, APausedGameStillEasesItsDistance)
{
    rig->SetInPlaceImmediately();
    const Vector3 before = rig->Position();
    // A picture of no length must leave the place exactly as it was. A division by its duration
    // could show up here as a NaN, which equals nothing.
    world.Frame(0);
    EXPECT_EQ(rig->Position(), before);
    GameTime().SetScale(0);
    See(0, 0, 20);
    world.Run(3);
    EXPECT_NEAR(FromTarget().z, -20, 0.01f);
}

TEST_F(CarCamerasTest, CatchesUpAtOnceWhenTheGamePauses)
{
    rig->SetInPlaceImmediately();
    const float near = FromTarget().z;
    for (int i = 0; i < 120; ++i)
    {
        target->SetPosition(target->Position() + Vector3{0, 0, 0.4f});
        world.Frame();
    }
    EXPECT_LT(FromTarget().z, near - 3);
    GameTime().SetScale(0);
    world.Frame();
    EXPECT_NEAR(FromTarget().z, near, 0.05f);
}

TEST_F(CarCamerasTest, ZonesAndObstaclesGiveItsLimitsBack)
{
    See(0, 0, 50);
    const auto settled = [&] {
        rig->SetInPlaceImmediately();
        return -FromTarget().z;
    };
    EXPECT_NEAR(settled(), 50, 1e-3f);
    rig->Want(CameraUrgency::Zone, {.distanceMax = 30});
    rig->Want(CameraUrgency::Obstacle, {.distanceMin = 1, .distanceMax = 2});
    EXPECT_NEAR(settled(), 2, 1e-3f);
    rig->Want(CameraUrgency::Vehicle, {.distanceMax = 40}); // the vehicle's own limit changes in the meantime
    // An empty wish withdraws the former one of that urgency. The zone's 30 then applies again to
    // the unchanged choice of 50, and after the zone the vehicle's new 40.
    rig->Want(CameraUrgency::Obstacle, {});
    EXPECT_NEAR(settled(), 30, 1e-3f);
    rig->Want(CameraUrgency::Zone, {});
    EXPECT_NEAR(settled(), 40, 1e-3f);
}

TEST_F(CarCamerasTest, TheMostUrgentWishCountsUntilItIsWithdrawn)
{
    using enum CameraUrgency;
    See(0, 18, 10);
    struct Case
    {
        CameraUrgency urgency;
        CameraWish wish;
        float pitch, distance;
    };
    const std::array cases{Case{Obstacle, {.distanceMax = 7}, 40, 7},
                           Case{Attention, {.pitchAngle = 40, .distance = 12, .pitchAngleMax = 90, .distanceMax = 100}, 40, 12},
                           Case{Zone, {.pitchAngleMax = 11, .distanceMax = 6}, 11, 6}, Case{Rise, {.pitchAngle = 72}, 72, 10}};
    for (const Case& c : cases)
        rig->Want(c.urgency, c.wish);
    // From the top: the obstacle limits 12 to 7 but names no pitch, so 40 stays. Without it the
    // attention's own limits of 90 and 100 outweigh the zone's. Then the zone cuts the rise's 72
    // to 11 and the chosen 10 to 6, and last the rise alone gives 72.
    for (const Case& c : cases)
    {
        EXPECT_EQ(rig->pitchAngle, c.pitch);
        EXPECT_EQ(rig->distance, c.distance);
        rig->Want(c.urgency, {});
    }
    EXPECT_EQ(rig->pitchAngle, 18);
}

TEST_F(CarCamerasTest, WhoLooksAroundGoesOnFromWhatHeSees)
{
    target->SetRotation(Quaternion::Euler(0, 60, 0));
    rig->Want(CameraUrgency::Attention, {.target = world.NewObject("crash"), .yawAngle = 90, .pitchAngle = 40, .distance = 12});
    rig->LookAround(target);
    // The view pointed to 90 degrees in the world, which is 30 from the vehicle's 60. Turned by 10
    // and -5 it must face 100 with a pitch of 35, without a jump to the former choice.
    rig->Turn(10, -5);
    EXPECT_LT(Angle(rig->GetTargetRotation(), Quaternion::Euler(35, 100, 0)), 0.1f);
    EXPECT_EQ(rig->distance, 12);
}

TEST_F(CarCamerasTest, StaysOutOfWalls)
{
    const auto settled = [&] {
        world.Run(3);
        return -FromTarget().z;
    };
    const Handle<SceneObject> point = world.NewObject("point", &rig->Object());
    point->SetLocalPosition({0, 0, -1});
    rig->Object().Add<ObstaclesCheck>()->cameraColliders = {point};
    rig->Want(CameraUrgency::Vehicle, {.distanceMin = 2});
    const Handle<BoxCollider> wall = world.New<BoxCollider>("wall");
    wall->SetSize({20, 20, 1});
    // The wall is 1 metre thick, so its near face lies at place. The camera stops 0.4 metres
    // before it, and 1.1 shows that a wall outweighs the vehicle's minimum of 2.
    for (const auto& [place, distance] : {std::pair{3.0f, 2.6f}, {1.5f, 1.1f}, {30.0f, 10.0f}}) // the last wall hides nothing
    {
        wall->Object().SetPosition({0, 0, -place - 0.5f});
        EXPECT_NEAR(settled(), distance, 0.01f) << place;
    }
    wall->Object().SetPosition({0, 0, -5});
    wall->SetSize({0.3f, 20, 0.3f});
    EXPECT_NEAR(settled(), 10, 0.01f) << "a post hides nothing";
}

TEST_F(CarCamerasTest, LooksAtAPointAndBack)
{
    int finished = 0;
    rig->LookAtAnimationFinished.Add([&] { ++finished; });
    rig->SetInPlaceImmediately();
    // The animation turns the camera inside the rig, so the angle between the two tells how far it
    // looks aside; 0 means that it is back.
    const auto offAxis = [&] { return Angle(rig->camera->Rotation(), rig->Rotation()); };
    rig->StartLookAtAnimation({10, 0, 0}, 2);
    rig->StartLookAtAnimation({-10, 0, 0}, 2); // ignored while the first animation runs
    world.Run(0.5f);
    EXPECT_GT(offAxis(), 30);
    EXPECT_GT(rig->camera->Object().Forward().x, 0);
    rig->StartLookFromAnimation();
    world.Run(0.6f);
    EXPECT_LT(offAxis(), 0.01f);
    EXPECT_EQ(finished, 1);
}
