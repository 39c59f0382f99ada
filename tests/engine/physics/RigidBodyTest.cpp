#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{
struct RigidBodyTest : testing::Test
{
    Handle<RigidBody> Box(const Vector3& at, const Vector3& size = Vector3::One())
    {
        const Handle<BoxCollider> box = world.New<BoxCollider>();
        box->SetSize(size);
        box->Object().SetPosition(at);
        return box->Object().Add<RigidBody>();
    }
    void Ground()
    {
        const Handle<BoxCollider> ground = world.New<BoxCollider>("ground");
        ground->SetSize({100, 2, 100});
        ground->SetCenter({0, -1, 0});
    }
    RigidBodyTest() { world.Frame(); } // time begins with the second
    TestWorld world;
};
}

TEST_F(RigidBodyTest, FallsAndComesToRest)
{
    Ground();
    const Handle<RigidBody> box = Box({0, 3, 0});
    world.Run(0.5f);
    EXPECT_NEAR(box->Velocity().y, -9.81f * 0.5f, 0.01f);
    EXPECT_NEAR(box->Position().y, 3 - 9.81f * 0.125f, 0.06f);
    world.Run(5);
    EXPECT_NEAR(box->Object().Position().y, 0.5f, 0.01f);
    EXPECT_TRUE(box->IsSleeping());
    box->AddForce({0, 50, 0});
    EXPECT_FALSE(box->IsSleeping());
}
