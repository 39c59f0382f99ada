/*
 * Checks that a shadow cast straight down from 10 above the ground has a mesh to draw for ground
 * at 0.1 and -0.2, but not at -0.8.
 */
#include "engine/render/BlobShadow.h"
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(BlobShadow, IsSeenThroughShallowWaterOnly)
{
    for (const float ground : {0.1f, -0.2f, -0.8f})
    {
        TestWorld world;
        world.NewObject("ground")->Add<BoxCollider>()->SetSize({10, 0.2f, 10});
        // The box is 0.2 high, so its top lies exactly at the tested height.
        world.Find("ground")->SetPosition({0, ground - 0.1f, 0});
        const Handle<SceneObject> object = world.NewObject("shadow");
        object->SetPose({0, 10 + ground, 0}, Quaternion::Euler(90, 0, 0));
        const Handle<BlobShadow> shadow = object->Add<BlobShadow>();
        world.Frame();
        EXPECT_EQ(bool(shadow->DrawnMesh()), ground > -0.5f) << ground;
    }
}
