#include "TestCar.h"
#include "engine/Slower.h"
#include "engine/data/ResourceStore.h"
#include "engine/math/Approach.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "vehicles/car/CarDamage.h"
#include "vehicles/car/CarDamageBones.h"
#include "vehicles/car/Dents.h"
#include "vehicles/car/VehicleDamageManager.h"

#include <gtest/gtest.h>

#include <ctime>

using namespace engine;
using namespace Trevalo;

TEST(Dents, GiveWayAroundTheBlowAndSpringBack)
{
    const std::vector<Vector3> made{{0, 0, 0}, {0.25f, 0, 0}, {0.5f, 0, 0}};
    std::vector<Vector3> points = made;
    const Dents dents(made);
    const DentSettings exact{.noise = 0};
    EXPECT_TRUE(dents.Push(points, {}, {0, 0, -0.2f}, exact));
    for (const auto& [i, depth] : {std::pair{0, 0.2f}, {1, 0.1f}, {2, 0.0f}})
        EXPECT_NEAR(-points[i].z, depth, 1e-5f) << i;
    for (int i = 0; i < 20; ++i)
        dents.Push(points, points[0], {0, 0, -0.2f}, exact);
    EXPECT_NEAR(Distance(points[0], made[0]), 0.5f, 1e-5f); // and no deeper
    int steps = 0;
    while (!dents.Restore(points, 0.2f, 0.002f) && steps < 100)
        ++steps;
    EXPECT_LT(steps, 40);
}

namespace
{
/// Metres that a part's points have moved: (on the side that was hit, on the other).
std::pair<float, float> Dent(const SceneObject& part, const Mesh& made, float front)
{
    const Mesh& now = *part.Get<MeshRenderer>()->SharedMesh();
    float hit = 0, other = 0;
    for (std::size_t i = 0; i < made.Vertices().size(); ++i)
        (made.Vertices()[i].z > front ? hit : other) =
            std::max(made.Vertices()[i].z > front ? hit : other, Distance(made.Vertices()[i], now.Vertices()[i]));
    return {hit, other};
}
}

TEST(Damage, AWallAtFiftyDentsTheNoseAlone)
{
    for (const char* type : {"ClassicAmerican", "Marvoss"})
    {
        TestCar car(0, "vehicles/classic"); // for its ground
        car.car->DestroyNow();
        const auto place = [&](float x) {
            const Handle<SceneObject> whole = Template::Copy(std::string("Prefabs/PerLevel/Vehicles/") + type + "/Normal/Car");
            whole->SetPosition({x, 1.05f, 0});
            return whole->FindBelow<CarDynamics>();
        };
        const Handle<CarDynamics> hit = place(0), spared = place(20);
        const Handle<BoxCollider> wall = car.world.New<BoxCollider>("wall");
        wall->SetSize({8, 6, 1});
        wall->Object().SetPosition({0, 3, 12});
        car.world.Run(0.5f);
        SceneObject& body = *hit->Object().FindPath("model/body");
        const Mesh made = *spared->Object().FindPath("model/body")->Get<MeshRenderer>()->SharedMesh();
        hit->body->SetVelocity({0, 0, 14});
        std::clock_t before = 0, most = 0; // of the processor, so that others don't count
        for (int frame = 0; frame < 75; ++frame)
        {
            const std::clock_t start = std::clock();
            car.world.Frame();
            const std::clock_t took = std::clock() - start;
            most = frame > 0 ? std::max(most, took - before) : most;
            before = took;
        }
        EXPECT_LT(double(most) / CLOCKS_PER_SEC, 0.005 * slower) << type << ": the impact is felt as a jerk";

        const auto [nose, tail] = Dent(body, made, 0);
        EXPECT_GT(nose, 0.05f) << type;
        EXPECT_LE(nose, 0.5f) << type;
        EXPECT_EQ(tail, 0) << type;
        EXPECT_EQ(spared->Object().FindPath("model/body")->Get<MeshRenderer>()->SharedMesh()->Vertices(), made.Vertices())
            << "the second car of the model";
        EXPECT_EQ(place(-20)->Object().FindPath("model/body")->Get<MeshRenderer>()->SharedMesh()->Vertices(), made.Vertices())
            << "the car after a restart";
        for (std::size_t i = 0; i < hit->axles->allWheels.size(); ++i)
        {
            const auto mesh = [i](const CarDynamics& of) { return of.axles->allWheels[i]->model->FindBelow<MeshRenderer>()->SharedMesh(); };
            EXPECT_EQ(mesh(*hit)->Vertices(), mesh(*spared)->Vertices()) << "a wheel stays round";
        }
        if (const Handle<CarDamageBones> parts = hit->Get<CarDamageBones>())
        {
            EXPECT_LT(parts->carHitPointsPercent(), 1);
            EXPECT_FALSE(hit->Object().FindPath("model/lamp_head_left")) << "it fell off";
            EXPECT_TRUE(hit->Object().FindPath("model/lamp_tail_left"));
        }
    }
}

TEST(Damage, ACollisionCostsTenToAHundred)
{
    struct Case
    {
        float speed;
        int penalty;
    };
    for (const Case& c : {Case{0.5f, 10}, Case{57.9f, 57}, Case{250, 100}})
        EXPECT_EQ(VehicleDamageManager::PenaltyFor(c.speed), c.penalty) << c.speed;
}
