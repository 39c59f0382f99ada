/*
 * Checks when components are told that their object comes into view or leaves it, and that a
 * renderer's bounds are current without a frame. A watcher writes down each call, and the whole
 * log is compared after every frame, so a call too many fails as well as a missing one.
 */
#include "engine/render/Visibility.h"
#include "engine/TestWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
struct Watcher : Component
{
    std::string log;
    void OnVisible(bool visible) override { log += visible ? "+" : "-"; }
};

std::shared_ptr<Mesh> Triangle()
{
    auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(std::array<Vector3, 3>{{{0, 0, 0}, {0, 1, 0}, {1, 0, 0}}});
    mesh->SetTriangles(std::array<std::uint32_t, 3>{0, 1, 2});
    return mesh;
}
}

TEST(Visibility, TellsWhenTheFirstCameraSeesAnObjectAndTheLastOneStops)
{
    TestWorld world;
    world.Get<Visibility>();
    world.New<Camera>("front");
    const Handle<Camera> back = world.New<Camera>("back");
    // The cameras look in opposite directions from the same place, one along +z and the other
    // along -z.
    back->Object().SetEulerAngles({0, 180, 0});
    const Handle<Watcher> watcher = world.New<Watcher>("thing");
    SceneObject& thing = watcher->Object();
    const Handle<MeshRenderer> renderer = thing.Add<MeshRenderer>();
    renderer->SetSharedMesh(Triangle());

    const auto frame = [&](const char* expected) {
        world.Frame();
        EXPECT_EQ(watcher->log, expected);
    };
    // Beside both cameras: an object that has never been seen gets no call at all, not even a "-".
    thing.SetPosition({100, 0, 0});
    frame("");
    thing.SetPosition({0, 0, 10});
    frame("+");
    thing.SetPosition({0, 0, -10}); // from one camera to the other
    frame("+");
    thing.SetLayer(3);
    // Bit 3 is cleared, so the only camera facing the object no longer shows its layer.
    back->layers = ~(1u << 3);
    frame("+-");
    back->layers = ~0u;
    frame("+-+");
    EXPECT_TRUE(renderer->IsVisible());
    back->SetEnabled(false);
    frame("+-+-");
    // The disabled camera counts for a single frame; the next one without it brings the "-".
    back->DrawOnce();
    frame("+-+-+");
    frame("+-+-+-");
}

TEST(Renderer, HasBoundsOfThisVeryMoment)
{
    TestWorld world;
    const Handle<SceneObject> parent = world.NewObject("parent");
    const Handle<MeshRenderer> renderer = world.New<MeshRenderer>("child", parent);
    renderer->SetSharedMesh(Triangle());
    renderer->SetEnabled(false);
    parent->SetPosition({5, 0, 0});
    parent->SetLocalScale({2, 2, 2});
    // The corner at (1, 1) is doubled and moved by 5, which gives (7, 2). No frame has run, and
    // the renderer is disabled.
    EXPECT_EQ(renderer->WorldBounds(), Bounds::FromMinMax({5, 0, 0}, {7, 2, 0}));
    renderer->Mesh().SetVertices(std::array<Vector3, 3>{{{0, 0, 0}, {0, 3, 0}, {1, 0, 0}}});
    EXPECT_EQ(renderer->WorldBounds(), Bounds::FromMinMax({5, 0, 0}, {7, 6, 0}));
}
}
