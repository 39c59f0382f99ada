/*
 * Times raycasts against a generated town, through the engine and through Bullet alone, and whole
 * physics steps with cars and boxes. Town and Rays use fixed seeds, so both raycast benchmarks get
 * the same triangles and rays, and the difference in time is what the engine adds. Their "hits"
 * counters give the share of rays that hit something and show whether both do the same work.
 */
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"
#include "engine/render/Mesh.h"

#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>

#include <random>

using namespace engine;

namespace
{
/// Streets between blocks of houses: 100,000 triangles on a square kilometre.
std::shared_ptr<Mesh> Town()
{
    std::vector<Vector3> points;
    std::vector<std::uint32_t> corners;
    std::mt19937 random(1);
    // Adds two triangles with four vertices of their own. The corners must go round so that (b -
    // a) × (c - a) points out of the house, or up for ground and roofs; all calls below keep to
    // this.
    const auto quad = [&](const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d) {
        const std::uint32_t first = std::uint32_t(points.size());
        points.insert(points.end(), {a, b, c, d});
        for (const std::uint32_t i : {0, 1, 2, 0, 2, 3})
            corners.push_back(first + i);
    };
    constexpr int cells = 90;
    constexpr float size = 1000.0f / cells;
    for (int i = 0; i < cells; ++i)
        for (int j = 0; j < cells; ++j)
        {
            const float x = float(i) * size, z = float(j) * size;
            quad({x, 0, z}, {x, 0, z + size}, {x + size, 0, z + size}, {x + size, 0, z});
            // Every fifth row and column stays a street. Of 90 × 90 cells, 72 × 72 get a house of
            // nine quads, so there are 8,100 × 2 + 5,184 × 18 = 109,512 triangles.
            if (i % 5 == 0 || j % 5 == 0)
                continue;
            // Houses are 3 to 22 metres high and keep a metre of distance from the edge of their
            // cell. The strips below end at a height of 3, so they never rise above the roof.
            const float h = 3 + float(random() % 20), a = x + 1, b = x + size - 1, c = z + 1, d = z + size - 1;
            quad({a, h, c}, {a, h, d}, {b, h, d}, {b, h, c});
            quad({a, 0, c}, {a, h, c}, {b, h, c}, {b, 0, c});
            quad({b, 0, d}, {b, h, d}, {a, h, d}, {a, 0, d});
            for (int window = 0; window < 3; ++window)
            {
                const float y = float(window), near = c + 2, far = d - 2;
                quad({a, y, far}, {a, y + 1, far}, {a, y + 1, near}, {a, y, near});
                quad({b, y, near}, {b, y + 1, near}, {b, y + 1, far}, {b, y, far});
            }
        }
    auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(points);
    mesh->SetTriangles(corners);
    return mesh;
}

/// As wheels and cameras cast them: short, mostly down.
std::vector<Ray> Rays()
{
    std::mt19937 random(2);
    std::uniform_real_distribution<float> place(10, 990), tilt(-0.5f, 0.5f);
    std::vector<Ray> rays(4096);
    for (Ray& ray : rays)
        ray = {{place(random), 25, place(random)}, Normalized(Vector3{tilt(random), -1, tilt(random)})};
    return rays;
}
constexpr float length = 40;

void RaycastTown(benchmark::State& state)
{
    TestWorld world;
    world.New<MeshCollider>()->SetMesh(Town());
    const Physics& physics = world.Get<Physics>();
    const std::vector<Ray> rays = Rays();
    std::size_t i = 0, hits = 0;
    for (auto _ : state)
        hits += physics.Raycast(rays[++i % rays.size()], length, allLayers, Triggers::Ignore).has_value();
    state.counters["hits"] = double(hits) / double(state.iterations());
}
BENCHMARK(RaycastTown);

/// Baseline for the benchmark above: the same rays in plain Bullet.
void RaycastTownPlainBullet(benchmark::State& state)
{
    const std::shared_ptr<Mesh> town = Town();
    std::vector<int> corners(town->Triangles().begin(), town->Triangles().end());
    std::vector<Vector3> points = town->Vertices();
    // Bullet reads the arrays in place, so both must outlive the shape and stay unchanged. The
    // strides of 12 bytes are three ints per triangle and three floats per point.
    btTriangleIndexVertexArray access(int(corners.size() / 3), corners.data(), 12, int(points.size()), &points[0].x, 12);
    btBvhTriangleMeshShape shape(&access, true);
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher(&configuration);
    btDbvtBroadphase broadphase;
    btCollisionWorld world(&dispatcher, &broadphase, &configuration);
    btCollisionObject object;
    object.setCollisionShape(&shape);
    world.addCollisionObject(&object);
    const std::vector<Ray> rays = Rays();
    std::size_t i = 0, hits = 0;
    for (auto _ : state)
    {
        const Ray& ray = rays[++i % rays.size()];
        const Vector3 end = ray.At(length);
        const btVector3 from(ray.origin.x, ray.origin.y, ray.origin.z), to(end.x, end.y, end.z);
        // Has to be new for each ray, since it keeps the closest hit so far and would ignore
        // farther ones of the next ray.
        btCollisionWorld::ClosestRayResultCallback result(from, to);
        world.rayTest(from, to, result);
        hits += result.hasHit();
    }
    // The object is destroyed before the world, whose destructor still visits the objects it
    // contains.
    world.removeCollisionObject(&object);
    state.counters["hits"] = double(hits) / double(state.iterations());
}
BENCHMARK(RaycastTownPlainBullet);

/// 20 cars on four wheels each drive about among 100 boxes.
void PhysicsStep(benchmark::State& state)
{
    TestWorld world;
    world.New<MeshCollider>()->SetMesh(Town());
    std::vector<Handle<WheelCollider>> wheels;
    for (int i = 0; i < 20; ++i)
    {
        const Handle<SceneObject> car = world.NewObject("car");
        // A spacing of 55.5 metres is about five cells, so all cars start on street crossings: car
        // 7 stands at x = 116, z = 60.5.
        car->SetPosition({5 + 55.5f * float(i % 5), 1, 5 + 55.5f * float(i / 5)});
        car->Add<BoxCollider>()->SetSize({1.8f, 1, 4.2f});
        car->Add<RigidBody>()->SetMass(1300);
        for (const Vector3& at : {Vector3{-0.8f, -0.2f, 1.4f}, {0.8f, -0.2f, 1.4f}, {-0.8f, -0.2f, -1.4f}, {0.8f, -0.2f, -1.4f}})
        {
            wheels.push_back(world.New<WheelCollider>("wheel", car));
            wheels.back()->Object().SetLocalPosition(at);
        }
    }
    std::vector<Handle<RigidBody>> boxes;
    for (int i = 0; i < 100; ++i)
    {
        const Handle<BoxCollider> box = world.New<BoxCollider>();
        // Two layers of 10 × 5 boxes. Box 73 is at x = 6.7, y = 1.7, z = 24.4.
        box->Object().SetPosition({4.0f + float(i % 10) * 0.9f, 0.6f + float(i / 50) * 1.1f, 20 + 2.2f * float(i / 10 % 5)});
        boxes.push_back(box->Object().Add<RigidBody>());
    }
    int frame = 0;
    for (auto _ : state)
    {
        if (++frame % 100 == 0)
            for (std::size_t i = 0; i < wheels.size(); ++i)
            {
                // Reverses the torque every 100 frames, so the cars keep moving without driving
                // far away: -300 from frame 100, 300 from frame 200. The first two wheels of each
                // car are the front ones, which steer.
                wheels[i]->motorTorque = frame % 200 == 0 ? 300 : -300;
                wheels[i]->steerAngle = i % 4 < 2 ? 20 : 0;
            }
        for (const Handle<RigidBody>& box : boxes) // keeps all boxes awake
            box->Wake();
        world.Frame();
    }
}
BENCHMARK(PhysicsStep)->Unit(benchmark::kMicrosecond);
}
