/*
 * Builds small jointed setups, lets the world run and checks that the joined bodies stay within
 * what the joint allows. Positions are measured between anchor points or in the parent's space, so
 * they show the joint's error and not the movement of the whole. Joints are also changed or
 * destroyed between frames, and the bodies must follow the new state.
 */
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/RigidBody.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{
struct JointTest : testing::Test
{
    JointTest() { world.Frame(); }
    Handle<RigidBody> Box(const Vector3& at, Handle<SceneObject> parent = {})
    {
        const Handle<BoxCollider> box = world.New<BoxCollider>("", parent);
        box->Object().SetLocalPosition(at);
        return box->Object().Add<RigidBody>();
    }
    TestWorld world;
};
}

TEST_F(JointTest, ATankStaysOnItsCar)
{
    const Handle<RigidBody> car = Box({0, 5, 0});
    car->SetMass(1200);
    const Handle<RigidBody> tank = Box({0.3f, 0, -0.4f}, &car->Object()); // inside the car's own box
    tank->SetMass(40);
    tank->Object().Add<FixedJoint>()->SetConnectedBody(car);
    car->SetAngularVelocity({0, 2, 0});
    for (int i = 0; i < 50; ++i)
    {
        // 3000 on a mass of 1240 for 50 steps of 0.02 gives a speed of about 2.4 if the joint
        // pulls the tank along, hence the check for more than 2.
        car->AddForce({3000, 0, 0});
        // Goes round three values, so the joint has to hold while the car's centre of mass keeps
        // shifting.
        car->SetCenterOfMass({0, -0.1f, 0.01f * float(i % 3)});
        world.Frame();
        EXPECT_LT(Distance(tank->Object().LocalPosition(), {0.3f, 0, -0.4f}), 0.02f) << i;
    }
    EXPECT_GT(car->Velocity().x, 2);
    tank->Object().Get<FixedJoint>()->DestroyNow();
    world.Run(0.5f);
    EXPECT_GT(Distance(tank->Object().LocalPosition(), {0.3f, 0, -0.4f}), 0.3f); // pushed out of the car's box
}

TEST_F(JointTest, ALampSwingsOnItsHingeUpToItsLimit)
{
    const Handle<RigidBody> lamp = Box({0, 5, 0});
    const Handle<ConfigurableJoint> joint = lamp->Object().Add<ConfigurableJoint>();
    joint->SetAnchor({0, 2, 0});
    // A start at speed 5 would lift a pendulum by 25 / 19.62 = 1.27, nearly 70 degrees at length
    // 2, so the swing really runs into the limits.
    joint->turnX = {-20, 40};
    float most = 0, least = 0;
    lamp->SetVelocity({1, 0, -5}); // the hinge allows no sideways movement
    for (int i = 0; i < 200; ++i)
    {
        world.Frame();
        // Brings the angle into -180 to 180, so that 340 counts as -20.
        const float turn = std::remainder(lamp->Object().EulerAngles().x, 360.0f);
        most = std::max(most, turn);
        least = std::min(least, turn);
        EXPECT_LT(Distance(lamp->Object().PointToWorld({0, 2, 0}), {0, 7, 0}), 0.05f);
        EXPECT_NEAR(lamp->Object().Position().x, 0, 0.02f);
    }
    EXPECT_NEAR(most, 40, 3);
    EXPECT_NEAR(least, -20, 3);
}

TEST_F(JointTest, ATowRopeTakesItsBodyAndAnchorsWhileItRuns)
{
    const Handle<RigidBody> boat = Box({}), towed = Box({0, 0, -5});
    boat->SetUsesGravity(false);
    towed->SetUsesGravity(false);
    const Handle<ConfigurableJoint> rope = boat->Object().Add<ConfigurableJoint>();
    rope->turnX = rope->turnY = rope->turnZ = JointLimit::Free();
    // Frozen, the boat cannot be drawn towards the towed body, so the whole correction shows in
    // the other one.
    boat->SetFrozen(Freeze::All);
    rope->SetConnectedAnchor({0, 0, 5});
    rope->SetAnchor({});
    rope->SetConnectedBody(towed);
    world.Run(0.2f);
    EXPECT_LT(Distance(towed->Position(), {0, 0, -5}), 0.01f);
    rope->SetConnectedAnchor({0, 0, 3}); // pulls the towed body nearer
    world.Run(1);
    EXPECT_LT(Distance(towed->Object().PointToWorld({0, 0, 3}), boat->Position()), 0.02f);
    towed->Object().DestroyNow(); // the joint ends with it, and holds on to nothing else
    boat->SetFrozen(Freeze::None);
    boat->SetVelocity({1, 0, 0});
    world.Run(1);
    EXPECT_NEAR(boat->Position().x, 1, 0.05f);
}

TEST_F(JointTest, WhoIsPushedAgainstHisLeastDistanceStaysLevel)
{
    const Handle<RigidBody> boat = Box({}), towed = Box({0, 0, -5});
    boat->SetFrozen(Freeze::All);
    towed->SetUsesGravity(false);
    const Handle<ConfigurableJoint> pole = boat->Object().Add<ConfigurableJoint>();
    pole->moveY = pole->turnX = pole->turnY = pole->turnZ = JointLimit::Free();
    pole->moveZ = {3, 6};
    pole->SetConnectedAnchor({0, 0.5f, 0.5f}); // above the boat's centre
    pole->SetConnectedBody(towed);
    float fastest = 0;
    for (int i = 0; i < 300; ++i)
    {
        // The push acts at the centre while the limit holds a point 0.5 above it. Together they
        // tip the body, and its turns are free, so the joint does not stop that directly. Up().y
        // above 0.9 allows about 25 degrees.
        towed->AddForceAt({0, 0, 2}, towed->Position());
        world.Frame();
        fastest = std::max(fastest, Length(towed->Velocity()));
    }
    EXPECT_LT(fastest, 3);
    EXPECT_GT(towed->Object().Up().y, 0.9f);
}

TEST_F(JointTest, AHitchTwistsAndSwingsWithinItsLimits)
{
    const Handle<RigidBody> box = Box({0, 5, 0});
    const Handle<CharacterJoint> joint = box->Object().Add<CharacterJoint>();
    joint->Set({.anchor = {0, 0, 0.5f}, .lowTwistLimit = {-10}, .highTwistLimit = {30}, .swing1Limit = {50}, .swing2Limit = {5}});
    box->SetUsesGravity(false);
    struct Case
    {
        Vector3 push;
        int angle;
        float most;
    };
    // Each case pushes about one axis until a limit stops it: x twists between -10 and 30, y and z
    // swing up to 50 and 5. The first element names Case so that the type of the list can be
    // deduced.
    for (const Case& c : {Case{{40, 0, 0}, 0, 30}, {{-40, 0, 0}, 0, -10}, {{0, 40, 0}, 1, 50}, {{0, 0, 40}, 2, 5}})
    {
        // Pose and spin are reset because the case before left the box pressed against its limit.
        box->Object().SetPose({0, 5, 0}, {});
        box->SetAngularVelocity({});
        for (int i = 0; i < 100; ++i)
        {
            box->AddTorque(c.push);
            world.Frame();
        }
        EXPECT_NEAR(std::remainder(box->Object().EulerAngles()[c.angle], 360.0f), c.most, 3) << c.angle;
        EXPECT_LT(Distance(box->Object().PointToWorld({0, 0, 0.5f}), {0, 5, 0.5f}), 0.02f);
    }
}
