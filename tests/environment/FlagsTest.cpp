/*
 * Checks in level20 that a flag's cloth is spread at first and falls together once the main camera
 * stands at it.
 */
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "levels/Mission.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(Flags, AreFurledBeforeTheCamera)
{
    Mission mission("level20");
    mission.world.Get<Visibility>(); // flags that no camera sees don't move
    mission.Start();
    const std::shared_ptr<Mesh> cloth = mission.world.Find("flags")->Get<MeshRenderer>()->SharedMesh();
    // Measured between the last two vertices: over 0.5 when spread, under 0.01 when furled.
    const auto height = [&] { return Distance(cloth->Vertices().back(), *(cloth->Vertices().end() - 2)); };
    EXPECT_GT(height(), 0.5f);
    for (int i = 0; i < 3; ++i)
    {
        // Set anew for each frame, since the vertex moves as the cloth changes.
        Camera::Main()->Object().SetPosition(cloth->Vertices().back());
        mission.world.Frame();
    }
    EXPECT_LT(height(), 0.01f);
}
