/*
 * Checks painted shadows and daylight by running real levels and reading the meshes, materials and
 * lights that result. Painted shade is recognised by the shader name "Shade" or the object name
 * "passing", and its place is judged from the corners of its mesh. Quality is a shared setting, so
 * the tests select it once the mission exists and then run the world to let it take effect.
 */
#include "engine/render/Environment.h"
#include "engine/render/Light.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Quality.h"
#include "engine/render/ogre/FrameValues.h"
#include "engine/scene/Template.h"
#include "levels/Mission.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

/// A car's shadow reaches a good two metres beyond its side.
TEST(PaintedShade, LiesBesideTheCarAwayFromTheSunUnlessRealShadowsDo)
{
    Mission town("level03");
    // The sun's direction is laid flat and brought to length one, so that the dot product below
    // gives metres along the ground.
    const Vector3 light = town.world.Only<Light>()->Object().Forward(), way = Normalized(Vector3{light.x, 0, light.z});
    const Vector3 car = town.Game().Vehicle->Position();
    // Real shadows replace the painted ones at level 4. It stands between the others so that the
    // change is tried both ways in the same world.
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
                // The mesh may hold other shade too, so corners 6 m or more from the car are left
                // out. A corner 4 m along the light and 3 m aside is 5 m away and gives a reach of
                // 4.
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

TEST(PaintedShade, LiesOnTheQuayAndTheSlopingBeachButNotOnTheWater)
{
    struct Case
    {
        const char* level;
        Vector3 place;
        bool lies;
    };
    // The first two cases share a level, so the place alone decides between shade and none.
    for (const Case& c : {Case{"level22", {96, 1.3f, -2}, true}, {"level22", {96, 7, 14}, false}, {"level58", {-100, 0.7f, 2}, true}})
    {
        Mission harbour(c.level);
        Quality::Current().Select(2);
        Template::Copy("Prefabs/PerLevel/Props/Woman", {.position = c.place});
        harbour.world.Run(1);
        int corners = 0;
        for (const Handle<MeshRenderer>& each : harbour.world.FindAll<MeshRenderer>())
            if (each->Object().Name() == "passing")
                corners = int(std::ranges::count_if(each->SharedMesh()->Vertices(), [&](const Vector3& corner) {
                    // Height is left out of the distance, since the shade may lie lower than the
                    // given place.
                    return std::hypot(corner.x - c.place.x, corner.z - c.place.z) < 14;
                }));
        EXPECT_EQ(corners > 0, c.lies) << c.place.x;
    }
}

/// Slow machines get more light from the sky, but white pavements must not burn out.
TEST(Town, HasItsColoursOnSlowMachinesToo)
{
    using Performance::DevicePerformanceClass;
    Vector4 lit[2];
    for (const DevicePerformanceClass machine : {DevicePerformanceClass::Fast, DevicePerformanceClass::Slow})
    {
        Mission town("level02", false, machine);
        const Environment& around = Environment::Current();
        const Light& sun = *town.world.Only<Light>();
        // The light on level ground: the sky's share plus the sun's, which shrinks as the sun
        // sinks. With a forward y of -0.5 half of its intensity arrives. The comparison serves as
        // the index, 0 for fast and 1 for slow.
        lit[machine == DevicePerformanceClass::Slow] =
            ToLinear(around.ambientSky) * around.ambientIntensity + ToLinear(sun.color) * (sun.intensity * -sun.Object().Forward().y);
    }
    // Each colour is checked by itself: 0.8 on a fast machine must become more than 0.8 and less
    // than 1 on a slow one.
    for (const auto part : {&Vector4::x, &Vector4::y, &Vector4::z})
    {
        EXPECT_GT(lit[1].*part, lit[0].*part);
        EXPECT_LT(lit[1].*part, lit[0].*part * 1.25f);
    }
}
