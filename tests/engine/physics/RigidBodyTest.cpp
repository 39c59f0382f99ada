/*
 * Runs rigid bodies through a test world and compares them with mechanics worked out by hand. A
 * frame of default length carries one physics step of 0.02, so an acceleration changes the speed
 * by 0.02 times its value per frame. A pose can be read in two ways: from the body, which gives
 * the simulated one, and from the scene object, which between steps shows a blend of the last two.
 * Code may write either of them, and the other has to follow.
 */
#include "engine/physics/RigidBody.h"
#include "engine/TestWorld.h"
#include "engine/object/Tree.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{
struct RigidBodyTest : testing::Test
{
    RigidBodyTest() { world.Frame(); } // time only advances from the second frame on

    Handle<RigidBody> Box(const Vector3& at, const Vector3& size = Vector3::One())
    {
        const Handle<BoxCollider> box = world.New<BoxCollider>();
        box->SetSize(size);
        box->Object().SetPosition(at);
        return box->Object().Add<RigidBody>();
    }
    Handle<RigidBody> Floating(const Vector3& at)
    {
        const Handle<RigidBody> body = Box(at);
        body->SetUsesGravity(false);
        body->SetAngularDrag(0);
        return body;
    }
    Handle<BoxCollider> Ground()
    {
        const Handle<BoxCollider> ground = world.New<BoxCollider>("ground");
        // With the centre set below, this reaches from y = -2 to 0, so a box of size 1 rests with
        // its centre at 0.5.
        ground->SetSize({100, 2, 100});
        ground->SetCenter({0, -1, 0});
        return ground;
    }

    TestWorld world;
};

/// A component with this callback takes part in every physics step.
struct Restless : Component
{
    void OnContactStay(const Contact&) override {}
};

/// Records a pose during each physics step.
struct StepProbe : Component
{
    Handle<SceneObject> watched;
    std::vector<float> seen;
    void OnPhysicsStep() override { seen.push_back(watched->Position().z); }
};
}

TEST_F(RigidBodyTest, FallsRestsAndWakes)
{
    const Handle<BoxCollider> ground = Ground();
    const Handle<RigidBody> box = Box({0, 3, 0});
    world.Run(0.5f);
    EXPECT_NEAR(box->Velocity().y, -9.81f * 0.5f, 0.01f);
    // The formula is for an even fall. Adding up 25 steps, each with its new speed, gives 1.275
    // instead of 1.226, and 0.06 leaves room for that.
    EXPECT_NEAR(box->Position().y, 3 - 9.81f * 0.125f, 0.06f);
    world.Run(5);
    EXPECT_NEAR(box->Object().Position().y, 0.5f, 0.01f);
    EXPECT_TRUE(box->IsSleeping());
    // Nothing hits the sleeping box here, yet it has to wake. The ground's top is now at -1, so
    // the box comes to rest at -0.5.
    ground->Object().SetPosition({0, -1, 0}); // the ground drops away
    world.Run(2);
    EXPECT_NEAR(box->Position().y, -0.5f, 0.01f);
    EXPECT_TRUE(box->IsSleeping() || SquaredLength(box->Velocity()) < 0.01f);
}

TEST_F(RigidBodyTest, WhatIsHitAtRestFallsAsIfItHadBeenAwake)
{
    const Handle<BoxCollider> ground = Ground();
    // Two equal setups 20 apart. The one that is kept from resting shows how the other has to move
    // once it is hit.
    const Handle<RigidBody> resting = Box({0, 0.5f, 0}, {0.5f, 1, 0.5f}), restless = Box({0, 0.5f, 20}, {0.5f, 1, 0.5f});
    restless->Object().Add<Restless>();
    int ends = 0;
    resting->RestEnded.Add([&] { ++ends; });
    world.Run(4);
    EXPECT_TRUE(resting->IsAtRest());
    EXPECT_FALSE(restless->IsAtRest());
    for (const Handle<RigidBody>& hit : {resting, restless})
        Floating(hit->Position() + Vector3{-2, 0.4f, 0})->SetVelocity({5, 0, 0});
    // The thrown boxes close a gap of 1.25 at speed 5, so they hit after about 13 of these 35
    // frames.
    for (int i = 0; i < 35; ++i)
    {
        world.Frame();
        ASSERT_LT(Distance(resting->Position() + Vector3{0, 0, 20}, restless->Position()), 1e-3f) << i;
    }
    EXPECT_EQ(ends, 1);
    world.Run(10);
    EXPECT_GT(resting->Position().x, 1);
    EXPECT_TRUE(resting->IsAtRest());
    ground->Object().DestroyNow();
    world.Run(1);
    EXPECT_LT(resting->Position().y, -3);
}

TEST_F(RigidBodyTest, IsShownBetweenItsLastTwoSteps)
{
    const Handle<RigidBody> body = Floating({});
    const Handle<SceneObject> mirror = world.NewObject("mirror", &body->Object());
    const Handle<StepProbe> probe = world.New<StepProbe>();
    probe->watched = mirror;
    body->SetVelocity({0, 0, 10});
    world.Clock().SetScale(0.25f);
    float last = -0.2f;
    for (int i = 1; i <= 40; ++i)
    {
        world.Frame(0.02f); // a quarter of a step
        const float shown = mirror->Position().z;
        // The first 8 frames are two steps, in which the blend is still filling up. After that a
        // frame must show 10 * 0.005 = 0.05 more than the one before.
        if (i > 8)
        {
            EXPECT_NEAR(shown - last, 0.05f, 1e-4f) << i;
        }
        last = shown;
    }
    ASSERT_EQ(probe->seen.size(), 10);
    // During a step the object stands at its simulated pose, not the shown one, and that step has
    // not moved it yet: the probe sees 0, 0.2 and so on up to 1.8, and the body ends at 2.
    for (int i = 0; i < 10; ++i)
        EXPECT_NEAR(probe->seen[i], 0.2f * i, 1e-4f);
    EXPECT_NEAR(body->Position().z, 2, 1e-4f);
}

TEST_F(RigidBodyTest, APoseWrittenByCodeHoldsAtOnce)
{
    const Handle<RigidBody> body = Floating({});
    body->SetVelocity({0, 0, 10});
    // Frames of 0.007 add up to about ten and a half steps, so the clock stops in the middle of a
    // blend, which must not overwrite the poses set below.
    world.Run(0.21f, 0.007f);
    world.Clock().SetScale(0); // as during a rewind
    world.Frame();
    for (int i = 0; i < 3; ++i)
    {
        body->Object().SetLocalPosition({0, 0, 50.0f - i});
        body->Object().SetLocalRotation(Quaternion::Euler(0, 90, 0));
        body->SetVelocity({2, 0, 0});
        EXPECT_EQ(body->Position().z, 50 - i);
        world.Frame();
        EXPECT_EQ(body->Object().Position(), Vector3(0, 0, 50.0f - i));
    }
    world.Clock().SetScale(1);
    world.Run(0.5f);
    EXPECT_NEAR(body->Position().x, 1, 0.05f);
    // The new velocity has no z part, so z stays where the last round of the loop put it.
    EXPECT_EQ(body->Position().z, 48);
    EXPECT_NEAR(body->Object().EulerAngles().y, 90, 0.01f);

    // Animating an object's scale must not slow its body down.
    const float from = body->Position().x;
    for (int i = 0; i < 50; ++i)
    {
        body->Object().SetLocalScale(Vector3::One() * (1 + 0.01f * float(i)));
        world.Frame(0.013f);
    }
    EXPECT_NEAR(body->Position().x - from, 2 * 0.65f, 0.05f);
}

TEST_F(RigidBodyTest, ForcesOfAStepAddUp)
{
    const Handle<RigidBody> body = Floating({});
    body->SetMass(2);
    const Vector3 inertia = body->InertiaTensor();
    // For a cube of side 1 this is m * (1 + 1) / 12 about each axis.
    EXPECT_NEAR(inertia.x, 2 * 2 / 12.0f, 1e-4f);
    // Forces at four corners, two of them stronger: they push up and turn the body about z.
    for (const float x : {-1.0f, 1.0f})
        for (const float z : {-1.0f, 1.0f})
            body->AddForceAt({0, x > 0 ? 30.0f : 20.0f, 0}, {x, 0, z});
    body->AddForce({0, 0, 5}, ForceMode::Acceleration);
    world.Frame();
    EXPECT_NEAR(body->Velocity().y, 100 / 2.0f * 0.02f, 1e-4f);
    EXPECT_NEAR(body->Velocity().z, 0.1f, 1e-4f);
    // The torque about z is 2 * 30 - 2 * 20 = 20; about x the forces at z = -1 and z = 1 cancel
    // out.
    EXPECT_NEAR(body->AngularVelocity().z, 20 / inertia.z * 0.02f, 1e-3f);
    const Vector3 spin = body->AngularVelocity();
    world.Frame();
    EXPECT_EQ(body->AngularVelocity(), spin); // forces only last for one step
    body->SetAngularVelocity({});
    body->AddTorque({0, 3, 0}, ForceMode::Acceleration);
    // The torque and the force added below act along frozen axes only, so they must leave no speed
    // behind.
    body->SetFrozen(Freeze::PositionX | Freeze::RotationZ);
    body->AddTorque({0, 0, 100});
    body->AddForce({100, 0, 0});
    world.Frame();
    EXPECT_NEAR(body->AngularVelocity().y, 0.06f, 1e-4f);
    EXPECT_EQ(body->AngularVelocity().z, 0);
    EXPECT_EQ(body->Velocity().x, 0);
    body->SetAngularVelocity({0, 9, 0});
    body->SetMaxAngularSpeed(2);
    world.Frame();
    EXPECT_NEAR(body->AngularVelocity().y, 2, 1e-3f);
}

TEST_F(RigidBodyTest, ChildCollidersFormOneBody)
{
    const Handle<RigidBody> body = Floating({});
    body->SetMass(3);
    const Handle<BoxCollider> arm = world.New<BoxCollider>("arm", &body->Object());
    arm->Object().SetLocalPosition({3, 0, 0});
    arm->SetSize({2, 1, 1}); // twice the volume of the other box
    EXPECT_EQ(arm->Body(), body);
    // Mass follows volume: 1 at x = 0 and 2 at x = 3, so the centre lies at 6 / 3 = 2.
    EXPECT_LT(Distance(body->CenterOfMass(), {2, 0, 0}), 1e-4f);
    // Each box adds its own inertia and its mass times the squared distance to the common centre:
    // 1 * 4 and 2 * 1.
    EXPECT_NEAR(body->InertiaTensor().y, (2 / 12.0f + 4) + (2 * 5 / 12.0f + 2), 1e-3f);
    const auto sum = [&] { return Dot(body->InertiaTensor(), Vector3::One()); };
    const float straight = sum();
    arm->Object().SetLocalRotation(Quaternion::Euler(0, 30, 45));
    EXPECT_NEAR(sum(), straight, 1e-3f); // other axes, but the same sum
    EXPECT_NE(body->InertiaRotation(), Quaternion());
    body->SetCenterOfMass({0, -0.5f, 0});
    EXPECT_EQ(body->WorldCenterOfMass(), Vector3(0, -0.5f, 0));
    // The centre was set by hand, so losing a collider must not change it.
    arm->Object().SetParent({});
    EXPECT_FALSE(arm->Body());
    EXPECT_EQ(body->CenterOfMass(), Vector3(0, -0.5f, 0));
}

TEST_F(RigidBodyTest, ANewMeshResetsTheCentreOfMass)
{
    const auto wedge = [](float height) {
        auto mesh = std::make_shared<Mesh>();
        mesh->SetVertices(std::vector<Vector3>{{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}, {0, height, 0}});
        return mesh;
    };
    const Handle<MeshCollider> hull = world.New<MeshCollider>();
    hull->SetConvex(true);
    hull->SetMesh(wedge(4));
    const Handle<RigidBody> body = hull->Object().Add<RigidBody>();
    EXPECT_NEAR(body->CenterOfMass().y, 1, 1e-4f); // a pyramid's centre lies at a quarter of its height
    body->SetCenterOfMass({0, 0.2f, 0});
    // Another mesh drops the centre that was set by hand, unlike taking a collider away.
    hull->SetMesh(wedge(2));
    EXPECT_NEAR(body->CenterOfMass().y, 0.5f, 1e-4f);
    // The collider has no visible margin: the pyramid lies exactly on the ground.
    Ground();
    body->SetPosition({0, 0.3f, 0});
    world.Run(3);
    EXPECT_NEAR(body->Position().y, 0, 0.003f);
}

TEST_F(RigidBodyTest, KinematicBodiesPushAndCanBeLetGo)
{
    Ground();
    const Handle<RigidBody> table = Box({0, 0.5f, 0}, {4, 1, 4});
    table->SetKinematic(true);
    const Handle<RigidBody> cup = Box({1, 1.5f, 0});
    for (int i = 0; i < 100; ++i)
    {
        // Turning about y carries the cup from x = 1 towards z = -1, by friction alone; the last
        // angle is 89.1.
        table->Object().SetEulerAngles({0, 0.9f * float(i), 0});
        world.Frame();
    }
    EXPECT_NEAR(cup->Object().EulerAngles().y, 89, 5); // the cup turned with the table
    EXPECT_LT(cup->Position().z, -0.8f);
    EXPECT_NEAR(table->Position().y, 0.5f, 0);
    table->SetKinematic(false);
    table->SetPosition({0, 8, 0});
    world.Run(0.5f);
    EXPECT_LT(table->Position().y, 7);
}

TEST_F(RigidBodyTest, TemplatesAndCopiesKeepTheirSettings)
{
    Tree tree;
    SceneObject& object = tree.Add("car");
    RigidBody& set = *static_cast<RigidBody*>(object.Add(TypeOf<RigidBody>()));
    set.SetMass(1200);
    set.SetCenterOfMass({0, -1, 0});
    set.SetFrozen(Freeze::PositionY);
    static_cast<BoxCollider*>(object.Add(TypeOf<BoxCollider>()))->SetSize({2, 2, 2});
    const auto bring = [&] {
        Tree copy;
        copy.AddCopy(tree);
        // Fetched before Enter. The handle outlives the local tree, so the objects must belong to
        // the world by then.
        SceneObject* root = copy.Roots().front();
        copy.Enter(world);
        return Handle<RigidBody>(root->Get<RigidBody>());
    };
    const Handle<RigidBody> first = bring(), second = first->Object().Copy()->Get<RigidBody>();
    for (const Handle<RigidBody>& body : {first, second})
    {
        EXPECT_EQ(body->CenterOfMass(), Vector3(0, -1, 0));
        // For a cube of side 2 this is m * (4 + 4) / 12: 800 at first, and 400 once the mass is
        // halved.
        EXPECT_NEAR(body->InertiaTensor().x, 1200 * 8 / 12.0f, 0.1f); // computed from the box, not copied
        body->SetMass(600);
        EXPECT_NEAR(body->InertiaTensor().x, 600 * 8 / 12.0f, 0.1f);
    }
    world.Run(0.5f);
    EXPECT_EQ(first->Position().y, 0);
}

TEST_F(RigidBodyTest, SlidesOverTrianglesAsOverOneFloor)
{
    std::vector<Vector3> points;
    std::vector<std::uint32_t> corners;
    for (int i = 0; i < 400; ++i)
    {
        // Lays 20 by 20 squares of side 2 from -20 to 20; i = 21, for example, starts at x = -18,
        // z = -18.
        const float x = float(i % 20) * 2 - 20, z = float(i / 20) * 2 - 20;
        // Each square brings its own four points, so neighbours share no index and a seam is an
        // edge that could catch the sliding box.
        points.insert(points.end(), {{x, 0, z}, {x, 0, z + 2}, {x + 2, 0, z + 2}, {x + 2, 0, z}});
        for (const int corner : {0, 1, 2, 0, 2, 3})
            corners.push_back(std::uint32_t(i * 4 + corner));
    }
    auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(points);
    mesh->SetTriangles(corners);
    world.New<MeshCollider>()->SetMesh(mesh);
    const Handle<RigidBody> box = Box({0.3f, 0.5f, -18});
    world.Run(0.5f);
    box->SetVelocity({1.5f, 0, 12});
    for (int i = 0; i < 100; ++i)
    {
        world.Frame();
        EXPECT_LT(box->Position().y, 0.51f);
    }
    EXPECT_GT(box->Position().z, -4);
    EXPECT_GT(box->Object().Up().y, 0.999f);
}

TEST_F(RigidBodyTest, WhatIsMoreThanHalfInsideAHouseOfAStreetComesOut)
{
    std::vector<Vector3> points{{-9, 0, -9}, {-9, 0, 9}, {9, 0, 9}, {9, 0, -9}}; // the street, an open surface
    std::vector<std::uint32_t> corners{0, 1, 2, 0, 2, 3};
    for (const float x : {-5.0f, 5.0f})
    {
        // Taken before the points are added, since the house's own indices count from 0; it is 4
        // for the first house.
        const std::uint32_t first = std::uint32_t(points.size());
        const std::shared_ptr<Mesh> house = BoxMesh();
        for (const Vector3& point : house->Vertices())
            points.push_back(point * 4 + Vector3{x, 2, 0});
        for (const std::uint32_t corner : house->Triangles())
            corners.push_back(first + corner);
    }
    auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(points);
    mesh->SetTriangles(corners);
    world.New<MeshCollider>()->SetMesh(mesh);
    // The house at x = 5 begins at x = 3, so the box at 3.3 has 0.8 of its width inside and must
    // come back to about 2.5. The other box touches neither house and may not be shifted sideways
    // at all.
    const Handle<RigidBody> inside = Box({3.3f, 0.6f, 0}), between = Box({0, 0.6f, 0});
    world.Run(1);
    EXPECT_LT(inside->Position().x, 2.6f);
    EXPECT_EQ(between->Position().x, 0);
    EXPECT_NEAR(between->Position().y, 0.5f, 0.02f);
}

TEST_F(RigidBodyTest, WhatWasThrownOutOfTheWorldMovesAgainOnceItIsBack)
{
    const Handle<RigidBody> ball = Floating({0, 0, 0});
    // A single step at this speed covers 2e7 units, which is how the ball leaves the world.
    ball->SetVelocity({1e9f, 0, 0});
    world.Run(0.1f);
    ball->SetPosition({0, 1, 0});
    ball->SetVelocity({0, 0, 5});
    world.Run(0.5f);
    EXPECT_GT(ball->Position().z, 1);
}

TEST_F(RigidBodyTest, FastThingsDontPassThroughWalls)
{
    const Handle<BoxCollider> wall = world.New<BoxCollider>();
    wall->SetSize({10, 10, 0.1f});
    const Handle<RigidBody> ball = Floating({0, 0, -5.3f});
    ball->SetContinuous(true);
    // That is 2.4 per step, more than ball and wall are thick together (1.1), so single steps
    // could land on either side of the wall without a touch.
    ball->SetVelocity({0, 0, 120});
    world.Run(0.5f);
    EXPECT_LT(ball->Position().z, 0);
}
