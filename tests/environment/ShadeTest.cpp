#include "engine/render/Light.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "levels/Mission.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

/// Of what is as high as a car, that's a good two metres beside it.
TEST(PaintedShade, LiesBesideTheCarAwayFromTheSunUnlessRealShadowsDo)
{
    Mission town("level03");
    const Vector3 light = town.world.Only<Light>()->Object().Forward(), way = Normalized(Vector3{light.x, 0, light.z});
    const Vector3 car = town.Game().Vehicle->Position();
    for (const int level : {0, 4, 2})
    {
        Quality::Current().Select(level);
        town.world.Run(0.1f);
        float farthest = 0;
        int shown = 0;
        for (const Handle<MeshRenderer>& each : town.world.FindAll<MeshRenderer>())
            if (each->IsEnabled() && each->SharedMaterial() && each->SharedMaterial()->Shader().name == "Shade")
            {
                ++shown;
                if (each->Object().Name() == "passing")
                    for (const Vector3& corner : each->SharedMesh()->Vertices())
                        if (Distance(corner, car) < 6)
                            farthest = std::max(farthest, Dot(corner - car, way));
            }
        EXPECT_EQ(shown > 1, level != 4) << level;
        if (level != 4)
        {
            EXPECT_GT(farthest, 3) << level;
            EXPECT_LT(farthest, 6) << level;
        }
    }
}
