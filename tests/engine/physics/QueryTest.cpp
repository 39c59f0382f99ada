/*
 * Aims rays and swept spheres at colliders whose surfaces can be worked out by hand, and compares
 * distance, point and normal. No frame is run here: objects are placed and queried at once, so a
 * query has to see the latest poses, sizes and layers without a physics step in between. Default
 * boxes and spheres are 1 wide and a capsule is 2 high, so a ray from 5 above a box ends after
 * 4.5.
 */
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Mesh.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;

namespace
{
constexpr float endless = std::numeric_limits<float>::infinity();

struct QueryTest : testing::Test
{
    template <class T>
    Handle<T> Put(const Vector3& at)
    {
        const Handle<T> made = world.New<T>();
        made->Object().SetPosition(at);
        return made;
    }
    // Normalises the direction, so distances are in world units whatever length is passed.
    // Triggers are left out unless asked for.
    std::optional<Hit> Cast(const Vector3& from, const Vector3& to, LayerMask layers = allLayers, Triggers triggers = Triggers::Ignore)
    {
        return world.Get<Physics>().Raycast({from, Normalized(to)}, endless, layers, triggers);
    }

    TestWorld world;
};

/// A square of two triangles in the x-z plane whose front is up.
std::shared_ptr<Mesh> Floor(float half)
{
    auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(std::vector<Vector3>{{-half, 0, -half}, {-half, 0, half}, {half, 0, half}, {half, 0, -half}});
    // The winding decides the front: for half = 1, (b - a) x (c - a) is (0, 0, 2) x (2, 0, 2) =
    // (0, 4, 0), which points up.
    mesh->SetTriangles(std::vector<std::uint32_t>{0, 1, 2, 0, 2, 3});
    return mesh;
}
}

TEST_F(QueryTest, RaysMeetEveryFormWhereItIs)
{
    Put<BoxCollider>({0, 0, 0});
    Put<SphereCollider>({10, 0, 0});
    Put<CapsuleCollider>({20, 0, 0});
    const Handle<MeshCollider> hull = Put<MeshCollider>({30, 0, 0});
    hull->SetConvex(true);
    auto roof = std::make_shared<Mesh>(); // a pyramid of height 2
    // No triangles are set, so the convex hull has to come from the points alone.
    roof->SetVertices(std::vector<Vector3>{{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}, {0, 2, 0}});
    hull->SetMesh(roof);
    Put<MeshCollider>({0, -5, 0})->SetMesh(Floor(5000));

    struct Case
    {
        Vector3 from, to;
        float distance;
        Vector3 normal;
    };
    const Vector3 up = Vector3::Up(), down = -up, slope = Normalized(Vector3{0, 1, -2});
    // The far starts check precision: the error must stay below 1e-3 even after 900 or 1000 units.
    // At height 1 the pyramid reaches 0.5 to each side, so a ray from z = -3 goes 2.5.
    for (const Case& c : {Case{{0.4f, 5, 0.4f}, down, 4.5f, up}, Case{{0, 0, -900}, {0, 0, 1}, 899.5f, {0, 0, -1}},
                          Case{{10, 5, 0}, down, 4.5f, up}, Case{{10, 0, 1000}, {0, 0, -1}, 999.5f, {0, 0, 1}},
                          Case{{20, 5, 0}, down, 4, up}, Case{{20, 0.3f, -3}, {0, 0, 1}, 2.5f, {0, 0, -1}},
                          Case{{30, 1, -3}, {0, 0, 1}, 2.5f, slope}, Case{{4000, 95, 3000}, down, 100, up}})
    {
        const std::optional<Hit> hit = Cast(c.from, c.to);
        ASSERT_TRUE(hit) << c.from.x;
        EXPECT_NEAR(hit->distance, c.distance, 1e-3f) << c.from.x;
        EXPECT_LT(Distance(hit->normal, c.normal), 1e-3f) << c.from.x;
        EXPECT_LT(Distance(hit->point, c.from + c.to * c.distance), 1e-3f);
    }
}

TEST_F(QueryTest, RaysSkipBackFacesAndWhatTheyStartIn)
{
    const Handle<MeshCollider> floor = Put<MeshCollider>({});
    floor->SetMesh(Floor(10));
    EXPECT_FALSE(Cast({1, -1, 1}, {0, 1, 0}));
    floor->Object().SetLocalScale({1, -1, 1}); // its mirrored front looks down
    EXPECT_TRUE(Cast({1, -1, 1}, {0, 1, 0}));
    // Switched off because the rays below run within its plane.
    floor->SetEnabled(false);

    const Handle<BoxCollider> box = Put<BoxCollider>({0, 0, 0});
    const Handle<SphereCollider> behind = Put<SphereCollider>({0, 0, 5});
    // The ray starts inside the box, so the box is passed over and the sphere is the first hit.
    EXPECT_EQ(Cast({}, {0, 0, 1})->collider, behind);
    EXPECT_EQ(Cast({0, 0, 5}, {0, 0, -1})->collider, box);
}

TEST_F(QueryTest, SeesWhatChangedInTheSameCall)
{
    const Handle<BoxCollider> box = Put<BoxCollider>({0, 0, 5});
    const Handle<SceneObject> parent = world.NewObject();
    box->Object().SetParent(parent);
    // Reads the hit without a check, so the box must be in the ray's way whenever this is called.
    const auto distance = [&] { return Cast({}, {0, 0, 1})->distance; };
    EXPECT_FLOAT_EQ(distance(), 4.5f);
    parent->SetPosition({0, 0, 2});
    EXPECT_FLOAT_EQ(distance(), 6.5f);
    // The centre is at 5 + 2 = 7 and the front half of 3 before it: 7 - 1.5 = 5.5.
    box->SetSize({1, 1, 3});
    EXPECT_FLOAT_EQ(distance(), 5.5f);
    parent->SetLocalScale({1, 1, 2}); // the box is now 6 long, 2 + 2 * 5 away
    EXPECT_FLOAT_EQ(distance(), 9);
    EXPECT_EQ(box->WorldBounds(), Bounds::FromSize({0, 0, 12}, {1, 1, 6}));
    const Handle<RigidBody> body = box->Object().Add<RigidBody>();
    EXPECT_EQ(Cast({}, {0, 0, 1})->body, body);
    body->SetPosition({0, 0, 20});
    EXPECT_FLOAT_EQ(distance(), 17);
    EXPECT_FLOAT_EQ(box->WorldBounds().Min().z, 17);
    box->Object().SetActive(false);
    EXPECT_FALSE(Cast({}, {0, 0, 1}));
}

TEST_F(QueryTest, LayersAndTriggersAreTheCallersChoice)
{
    Layers& layers = world.Get<Layers>();
    layers.SetName(7, "Water");
    EXPECT_EQ(layers.Index("Water"), 7);
    EXPECT_EQ(layers.Index("Lava"), -1);
    const Handle<BoxCollider> water = Put<BoxCollider>({0, 0, 5});
    water->SetTrigger(true);
    EXPECT_FALSE(Cast({}, {0, 0, 1}));
    water->Object().SetLayer(7);
    // An unknown name must not spoil the mask: the water is still found through it.
    EXPECT_TRUE(Cast({}, {0, 0, 1}, layers.Mask({"Water", "Lava"}), Triggers::Hit));
    EXPECT_FALSE(Cast({}, {0, 0, 1}, ~layers.Mask({"Water"}), Triggers::Hit));
}

TEST_F(QueryTest, SweptSpheresGoAsFarAsTheirCentre)
{
    const Handle<BoxCollider> box = Put<BoxCollider>({0, 0, 5});
    Put<MeshCollider>({0, -3, 0})->SetMesh(Floor(50));
    const Physics& physics = world.Get<Physics>();
    // Unlike the fixture's Cast, this passes the direction on as it is, so callers give unit
    // vectors.
    const auto cast = [&](const Vector3& from, const Vector3& to, AtStart atStart = AtStart::LeaveOut) {
        return physics.SphereCast({from, to}, 0.5f, endless, allLayers, Triggers::Ignore, atStart);
    };
    struct Case
    {
        Vector3 from, to;
        float distance;
        Vector3 point;
    };
    // The distance is how far the centre travels, not how far away the touched point lies. Passing
    // 0.3 above the edge, the sphere meets it sqrt(0.25 - 0.09) = 0.4 early: 4.5 - 0.4 = 4.1.
    for (const Case& c : {Case{{0, 0, 0}, {0, 0, 1}, 4, {0, 0, 4.5f}}, Case{{9, 2, 9}, {0, -1, 0}, 4.5f, {9, -3, 9}},
                          Case{{0, 0.8f, 0}, {0, 0, 1}, 4.1f, {0, 0.5f, 4.5f}}, // past the edge, 0.3 above it
                          Case{{0.8f, 0.5f, 0}, {0, 0, 1}, 4.1f, {0.5f, 0.5f, 4.5f}}})
    {
        const std::optional<Hit> hit = cast(c.from, c.to);
        ASSERT_TRUE(hit);
        EXPECT_NEAR(hit->distance, c.distance, 1e-3f);
        EXPECT_LT(Distance(hit->point, c.point), 1e-3f) << c.distance;
    }
    EXPECT_FALSE(cast({0, 1.1f, 0}, {0, 0, 1}));

    // The centre starts 0.3 above the top, so the sphere already overlaps the box. Report gives
    // distance 0 and the nearest point; the default leaves the box out.
    const std::optional<Hit> touched = cast({0, 0.8f, 5}, {0, 0, 1}, AtStart::Report);
    ASSERT_TRUE(touched);
    EXPECT_EQ(touched->distance, 0);
    EXPECT_EQ(touched->point, Vector3(0, 0.5f, 5));
    EXPECT_FALSE(cast({0, 0.8f, 5}, {0, 0, 1}));

    Put<SphereCollider>({0, 0, 9});
    std::array<Hit, 2> hits;
    const Ray ahead{{}, {0, 0, 1}};
    // The sphere behind is reached after 9 - 0.5 - 0.5 = 8, so a length of 7 misses it and 20
    // finds both.
    EXPECT_EQ(physics.SphereCastAll(ahead, 0.5f, 7, allLayers, Triggers::Ignore, hits), 1);
    EXPECT_EQ(hits[0].collider, box);
    EXPECT_EQ(physics.SphereCastAll(ahead, 0.5f, 20, allLayers, Triggers::Ignore, hits), 2);
}
