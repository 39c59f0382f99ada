/*
 * Checks how a Camera turns places into pixels and back, how a changed projection shows in that,
 * and which cameras are listed and found as the main one. Pixels count from the lower left corner
 * of a 1280 × 720 picture, and their z is the depth in front of the camera.
 */
#include "engine/render/Camera.h"
#include "engine/TestWorld.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
void ExpectNear(const Vector3& a, const Vector3& b, float most = 0.01f)
{
    EXPECT_LT(Distance(a, b), most) << a.x << " " << a.y << " " << a.z << ", not " << b.x << " " << b.y << " " << b.z;
}
}

TEST(Camera, FindsPlacesOnTheScreenAndBack)
{
    TestWorld world;
    const Handle<Camera> camera = world.New<Camera>();
    camera->Object().SetPose({10, 2, 0}, Quaternion::Euler(0, 90, 0)); // looks along +x: its right is −z
    struct Case
    {
        bool orthographic;
        Vector3 place;
        Vector3 pixel; ///< of 1280 × 720
    };
    // At 90° the picture's half height equals the depth. For {20, 12, -10} that is 10 up, the
    // upper edge at 720, and 10 to the right, 10 × 36 pixels from the middle at 640, so 1000. The
    // orthographic half height is 5 at any depth.
    for (const Case& c : {Case{false, {20, 2, 0}, {640, 360, 10}}, Case{false, {20, 12, -10}, {1000, 720, 10}},
                          Case{false, {0, 2, -10}, {280, 360, -10}}, // behind it: mirrored
                          Case{true, {20, 2, 0}, {640, 360, 10}}, Case{true, {50, 7, -5}, {1000, 720, 40}}})
    {
        camera->orthographic = c.orthographic;
        camera->fieldOfView = 90;
        const Vector3 pixel = camera->WorldToScreen(c.place);
        ExpectNear(pixel, c.pixel);
        ExpectNear(camera->ScreenToWorld(pixel), c.place);
        // A ray goes forwards and can't reach a place behind the camera.
        if (pixel.z < 0)
            continue;
        const Ray ray = camera->ScreenRay({pixel.x, pixel.y});
        EXPECT_NEAR(ray.origin.x, 10 + camera->nearClip, 0.001f);
        // Measured from the ray's own origin on the near plane, which in the orthographic case is
        // also shifted sideways.
        ExpectNear(ray.At(Distance(ray.origin, c.place)), c.place);
    }
}

TEST(Camera, MirrorsWithItsProjection)
{
    TestWorld world;
    const Handle<Camera> camera = world.New<Camera>();
    const Vector3 before = camera->WorldToScreen({1, 1, 5});
    // Multiplied on the right, the scaling acts before the projection: x flips about the middle,
    // while height and depth stay.
    camera->SetProjection(camera->Projection() * Matrix4::Scaling({-1, 1, 1}));
    ExpectNear(camera->WorldToScreen({1, 1, 5}), {1280 - before.x, before.y, 5});
}

TEST(Camera, ListsThoseThatAreOnInTheOrderOfDrawing)
{
    TestWorld world;
    const Handle<Camera> hud = world.New<Camera>("hud"), main = world.New<Camera>("main"), off = world.New<Camera>("off");
    hud->order = 10;
    off->SetEnabled(false);
    off->Object().SetTag("MainCamera");
    // The only camera with the tag is disabled, so it doesn't count.
    EXPECT_FALSE(Camera::Main());
    main->Object().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), main);
    EXPECT_EQ(Camera::All(), (std::vector{main, hud}));
}
}
