/*
 * Checks floating bodies, wave trails and moving water textures without loading a level.
 * FloatingBox is called directly with a pose and a time step, and its forces are compared with
 * values worked out by hand. The others are components in a TestWorld, which are moved or left
 * alone and read after the world has run. Pond supplies the water and the bodies for the test that
 * drops things.
 */
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Layers.h"
#include "environment/PoolWater.h"
#include "environment/WaterPropPhysics.h"
#include "environment/WaterScript.h"
#include "environment/WaveTrail.h"
#include "vehicles/boats/FloatingBox.h"
#include "vehicles/boats/WaterSurface.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
TEST(FloatingBox, IsLiftedByWhatOfItIsUnderWater)
{
    struct Case
    {
        float height, share;
    };
    // The box is one metre high around its position and the water stands at 0, so the share is 0.5
    // minus the height, kept within 0 and 1: a height of -0.25 gives 0.75, and -3 gives 1.
    for (const Case& c : {Case{0, 0.5f}, Case{0.5f, 0}, Case{2, 0}, Case{-0.25f, 0.75f}, Case{-3, 1}})
    {
        FloatingBox box;
        box.size = {1, 1, 1};
        const WaterForces forces = box.Step({.position = {0, c.height, 0}}, {}, 0.02f);
        // A cubic metre wholly under water is lifted by 9000 * 9.81 = 88290, and at height 0 by
        // half of that.
        EXPECT_FLOAT_EQ(forces.lift.force.y, 9000 * 9.81f * c.share) << c.height;
    }
}

TEST(FloatingBox, IsRightedAtItsLowerEnd)
{
    FloatingBox box;
    box.size = {2, 1, 4};
    // The left side lies deeper, so the lift must act at a negative x to turn the box level again.
    const WaterForces leaning = box.Step({.rotation = Quaternion::Euler(0, 0, 20)}, {}, 0.02f); // its right side up
    EXPECT_LT(leaning.lift.at.x, -0.1f);
    const WaterForces nodding = box.Step({.rotation = Quaternion::Euler(20, 0, 0)}, {}, 0.02f); // its front down
    EXPECT_GT(nodding.lift.at.z, 0.1f);
}

TEST(FloatingBox, IsPushedUpOnlyWhileItSinks)
{
    FloatingBox box;
    box.size = {1, 1, 1};
    box.underwaterForce = 10;
    // At -0.6 the top of the box is at -0.1, so all of it is under water.
    const FloatingPose sinking{.position = {0, -0.6f, 0}, .velocity = {0, -1, 0}, .mass = 100};
    const float first = box.Step(sinking, {}, 0.02f).central.y;
    // The same pose gives a greater force the second time because the box keeps a total between
    // steps. The order of the calls therefore matters.
    EXPECT_GT(box.Step(sinking, {}, 0.02f).central.y, first); // the force grows step by step
    // As soon as the box rises, the push gathered so far is gone: the force points down and the
    // total is back at zero.
    EXPECT_EQ(box.Step({.position = {0, -0.6f, 0}, .velocity = {0, 1, 0}, .mass = 100}, {}, 0.02f).central.y, -4 * 500);
    EXPECT_EQ(box.underwaterForceTotal, Vector3());
}

struct Pond
{
    Pond()
    {
        const Handle<BoxCollider> collider = world.New<BoxCollider>("water");
        collider->SetSize({100, 20, 100});
        // The collider is 20 high, so its top is 10 above its centre: -7 + 10 = 3.
        collider->Object().SetPosition({0, -7, 0}); // its surface stands at 3
        collider->Object().Add<WaterSurface>();
    }
    // The size goes to the water physics alone and not to the collider. An empty size thus makes a
    // body that has a collider but isn't carried.
    Handle<RigidBody> Drop(const Vector3& size)
    {
        const Handle<RigidBody> body = world.New<RigidBody>("prop");
        body->SetMass(30);
        body->Object().SetPosition({0, 5, 0});
        body->Object().Add<BoxCollider>();
        const Handle<WaterPropPhysics> floats = body->Object().Add<WaterPropPhysics>();
        floats->size = size;
        floats->volume = 60;
        floats->drag = {0.05f, 0.1f, 0.05f};
        return body;
    }
    TestWorld world;
};

TEST(WaterProp, ComesToRestOnTheSurface)
{
    Pond pond;
    const Handle<RigidBody> barrel = pond.Drop({1, 1, 1}), stone = pond.Drop({});
    pond.world.Run(12);
    EXPECT_NEAR(barrel->Position().y, 3, 0.1f);
    // The water ends at -17, so a stone below -50 has fallen right through it.
    EXPECT_LT(stone->Position().y, -50) << "without a size the water carried it";
}

TEST(WaveTrail, IsAsLongAsItsLastSeconds)
{
    TestWorld world;
    const Handle<WaveTrail> trail = world.New<WaveTrail>();
    const Mesh& mesh = *trail->Get<MeshRenderer>()->SharedMesh();
    // Standing still must add no sections, and a single section makes no mesh.
    world.Run(1);
    EXPECT_EQ(trail->Sections().size(), 1u);
    EXPECT_TRUE(mesh.Vertices().empty());
    // 500 steps of 0.04 make 20 m in ten seconds, yet the trail may only be 4 m long, which is two
    // seconds at 2 m/s. Three seconds of rest then empty it.
    for (int i = 0; i < 500; ++i)
    {
        trail->Object().Move({0, 0, 0.04f}); // 2 m/s
        world.Frame();
    }
    EXPECT_NEAR(mesh.LocalBounds().Size().z, 4, 0.2f);
    EXPECT_NEAR(mesh.LocalBounds().Size().x, 2, 0.1f);
    world.Run(3);
    EXPECT_TRUE(mesh.Vertices().empty());
}

TEST(WaveTrail, IsNotSeenOnLand)
{
    TestWorld world;
    const Handle<BoxCollider> bank = world.New<BoxCollider>("sand");
    bank->Object().SetLayer(Layers::Current().Index("SandBank"));
    bank->Object().SetPosition({0, 0, 10});
    const Handle<WaveTrail> trail = world.New<WaveTrail>();
    world.Frame();
    for (const float ahead : {5.0f, 10.0f, 15.0f})
    {
        trail->Object().SetPosition({0, 0, ahead});
        world.Frame();
        // The comparison counts as a number: the strength must be 1 at 5 and 15, and 0 over the
        // sand at 10.
        EXPECT_EQ(trail->Sections().back().strength, ahead != 10) << ahead;
    }
}

TEST(WaterScript, DriftsToAndFroAndOn)
{
    TestWorld world;
    const Handle<MeshRenderer> renderer = world.New<MeshRenderer>();
    const auto material = std::make_shared<Material>("Water");
    renderer->SetSharedMaterial(material);
    renderer->Object().Add<WaterScript>();
    float least = 0, most = 0;
    for (int i = 0; i < 100; ++i)
    {
        world.Run(1);
        least = std::min(least, material->TextureOffset().x);
        most = std::max(most, material->TextureOffset().x);
    }
    // 100 seconds at 50 frames each are 5000 frames, so y runs steadily to -2.5 while x only
    // swings within a narrow range.
    EXPECT_NEAR(material->TextureOffset().y, -0.0005f * 5000, 0.01f);
    EXPECT_LT(most - least, 0.3f);
    EXPECT_GT(most - least, 0.01f);
}

TEST(PoolWater, BeginsAnewAfterAWholeTexture)
{
    TestWorld world;
    const Handle<MeshRenderer> renderer = world.New<MeshRenderer>();
    renderer->SetSharedMaterial(std::make_shared<Material>("Water"));
    renderer->Object().Add<Kestrain::Gaming::Engine::PoolWater>();
    float last = 0, drops = 0;
    for (int i = 0; i < 500; ++i)
    {
        world.Frame();
        const float offset = renderer->Material().TextureOffset().x;
        // The offset falls only when it begins anew, so this counts the restarts.
        drops += offset < last;
        EXPECT_LT(offset, 1.03f);
        last = offset;
    }
    // Ten seconds at half a texture each make five textures. Between 3 and 6 restarts pass.
    EXPECT_NEAR(drops, 4.5f, 1.5f); // the offset grows by half a texture per second
}
}
