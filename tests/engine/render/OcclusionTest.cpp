/*
 * Checks when a wall hides a box from a camera at the origin that looks along +z. LargeFaces picks
 * the wall's triangles once; then each case begins a new Occlusion with the camera's matrix, adds
 * the wall in its place and asks about the box.
 */
#include "engine/render/Occlusion.h"

#include "engine/TestWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(Occlusion, AWallHidesOnlyWhatIsWhollyBehindIt)
{
    TestWorld world;
    const Handle<Camera> camera = world.New<Camera>();
    Mesh wall;
    wall.SetVertices(std::vector<Vector3>{{-5, -5, 0}, {-5, 5, 0}, {5, 5, 0}, {5, -5, 0}, {5, -4, 0}});
    wall.SetTriangles(std::vector<std::uint32_t>{0, 1, 2, 0, 2, 3, 0, 3, 4});
    // Two corners are the same, so this triangle has no area. The other three give the nine points
    // expected below.
    wall.SetTriangles(std::vector<std::uint32_t>{3, 4, 4}, 1);
    const std::vector<Vector3> faces = Occlusion::LargeFaces(wall);
    ASSERT_EQ(faces.size(), 9u) << "without the one that has no area";

    struct Case
    {
        const char* what;
        Vector3 wall;
        float turn;
        Vector3 box;
        bool isHidden;
    };
    // A wall at 10 that reaches 5 to the side covers 10 at twice the distance. The box at 8 is
    // therefore hidden, while the one at 9.5 sticks out.
    for (const Case& c : {Case{"behind it", {0, 0, 10}, 0, {0, 0, 20}, true},
                          {"before it", {0, 0, 10}, 0, {0, 0, 5}, false},
                          {"through it", {0, 0, 10}, 0, {0, 0, 10.5f}, false},
                          {"looks out at its side", {0, 0, 10}, 0, {9.5f, 0, 20}, false},
                          {"just behind its edge", {0, 0, 10}, 0, {8, 0, 20}, true},
                          {"a wall seen from its back", {0, 0, 10}, 180, {0, 0, 20}, false},
                          {"a long wall that begins beside the camera", {2, 0, 4}, 80, {8, 0, 20}, true},
                          {"in the street along it", {2, 0, 4}, 80, {-2, 0, 20}, false}})
    {
        Occlusion occlusion;
        occlusion.Begin(camera->Projection() * camera->WorldToCamera());
        // With nothing added, nothing may be hidden.
        EXPECT_FALSE(occlusion.Hides({c.box, {1, 1, 1}})) << c.what << ", without a wall";
        occlusion.Add(Matrix4::Pose(c.wall, Quaternion::Euler({0, c.turn, 0})), faces);
        EXPECT_EQ(occlusion.Hides({c.box, {1, 1, 1}}), c.isHidden) << c.what;
    }
}
}
