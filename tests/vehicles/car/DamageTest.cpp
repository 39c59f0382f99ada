/*
 * Checks how bodywork is dented, how much a collision costs and how a recorded crash is taken
 * back. The crash tests place two cars of one type through Wall, throw one against a wall and use
 * the other, which shares the model, as the measure of an undamaged shape. Dent compares meshes
 * point by point, so both have to hold the same vertices in the same order. For the rewind, the
 * recorders are set up before the crash and fed after each frame; then they are moved to chosen
 * times.
 */
#include "TestCar.h"
#include "engine/Slower.h"
#include "engine/data/ResourceStore.h"
#include "engine/math/Approach.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "mission/recording/IntervalFrameRecorder.h"
#include "vehicles/car/CarDamage.h"
#include "vehicles/car/CarDamageBones.h"
#include "vehicles/car/Dents.h"
#include "vehicles/car/EmergencyLights.h"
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
    // With noise at 0 the depth falls off evenly with the distance from the blow: 0.2 at the
    // centre, 0.1 at 0.25 m and nothing at 0.5 m.
    EXPECT_TRUE(dents.Push(points, {}, {0, 0, -0.2f}, exact));
    for (const auto& [i, depth] : {std::pair{0, 0.2f}, {1, 0.1f}, {2, 0.0f}})
        EXPECT_NEAR(-points[i].z, depth, 1e-5f) << i;
    // Twenty blows of 0.2 would add up to 4 m; the dent has to stop at 0.5.
    for (int i = 0; i < 20; ++i)
        dents.Push(points, points[0], {0, 0, -0.2f}, exact);
    EXPECT_NEAR(Distance(points[0], made[0]), 0.5f, 1e-5f); // the deepest dent possible
    int steps = 0;
    while (!dents.Restore(points, 0.2f, 0.002f) && steps < 100)
        ++steps;
    EXPECT_LT(steps, 40);
}

namespace
{
/// Largest distances in metres by which a part's points have moved: in front of `front`, and behind it.
std::pair<float, float> Dent(const Mesh& now, const Mesh& made, float front)
{
    float hit = 0, other = 0;
    // The undamaged position decides the group, so a point pushed back past front still counts as
    // hit. The choice is made twice, to read and to write the same maximum.
    for (std::size_t i = 0; i < made.Vertices().size(); ++i)
        (made.Vertices()[i].z > front ? hit : other) =
            std::max(made.Vertices()[i].z > front ? hit : other, Distance(made.Vertices()[i], now.Vertices()[i]));
    return {hit, other};
}
}

namespace
{
const Mesh& BodyOf(const CarDynamics& car) { return *car.Object().FindBelow("body")->Get<MeshRenderer>()->SharedMesh(); }

/// Two of the player's cars of one type, one of them in front of a wall.
struct Wall : TestCar
{
    std::string type;
    Handle<CarDynamics> hit, spared;

    // The base class builds its world together with a vehicle, but that car is destroyed here. Use
    // hit and spared afterwards, not the inherited members that refer to the first car.
    explicit Wall(std::string kind) : TestCar(0, "vehicles/classic"), type(std::move(kind)) // provides the ground
    {
        EmergencyLights::emergencyLightsSwitch = false; // an earlier test may have left them on
        car->DestroyNow();
        hit = Place(0);
        spared = Place(20);
        const Handle<BoxCollider> wall = world.New<BoxCollider>("wall");
        wall->SetSize({8, 6, 1});
        wall->Object().SetPosition({0, 3, 12});
        world.Run(0.5f);
    }
    Handle<CarDynamics> Place(float x) const
    {
        const Handle<SceneObject> whole = Template::Copy("Prefabs/PerLevel/Vehicles/" + type + "/Normal/Car");
        whole->SetPosition({x, 1.05f, 0});
        if (const Handle<CarDamage> damage = whole->FindBelow<CarDamage>())
            damage->meshCollider = whole->FindBelow<MeshCollider>(); // the content doesn't set it
        return whole->FindBelow<CarDynamics>();
    }
    /// Hits the wall at 50 km/h.
    void Crash(const std::function<void()>& frame)
    {
        // The wall's face is at z 11.5, which 14 m/s covers in about 0.8 s; 75 frames of 0.02 s
        // leave time for the impact to play out. The callback has to advance the world itself.
        hit->body->SetVelocity({0, 0, 14});
        for (int i = 0; i < 75; ++i)
            frame();
    }
};

/// The largest increase in CPU seconds from one frame to the next.
double Jerk(const char* type)
{
    Wall wall(type);
    std::clock_t before = 0, most = 0;
    wall.Crash([&] {
        const std::clock_t start = std::clock();
        wall.world.Frame();
        const std::clock_t took = std::clock() - start;
        // The first frame has no predecessor to compare with, so before is still 0 and it is left
        // out.
        most = before > 0 ? std::max(most, took - before) : most;
        before = took;
    });
    return double(most) / CLOCKS_PER_SEC;
}
}

TEST(Damage, AWallAtFiftyDentsTheNoseAlone)
{
    for (const char* type : {"ClassicAmerican", "Marvoss"})
    {
        const double jerk = std::min({Jerk(type), Jerk(type), Jerk(type)}); // other programs disturb
        EXPECT_LT(jerk, 0.005 * slower) << type << ": the impact is felt";
        Wall wall(type);
        const Mesh made = BodyOf(*wall.spared);
        wall.Crash([&] { wall.world.Frame(); });

        const auto [nose, tail] = Dent(BodyOf(*wall.hit), made, 0);
        EXPECT_GT(nose, 0.05f) << type;
        EXPECT_LE(nose, 0.5f) << type;
        EXPECT_EQ(tail, 0) << type;
        // A dent belongs to one car: neither its twin nor a car placed afterwards may take it over
        // from the shared model.
        EXPECT_EQ(BodyOf(*wall.spared).Vertices(), made.Vertices()) << "the second car of the model";
        EXPECT_EQ(BodyOf(*wall.Place(-20)).Vertices(), made.Vertices()) << "the car after a restart";
        for (std::size_t i = 0; i < wall.hit->axles->allWheels.size(); ++i)
        {
            const auto mesh = [i](const CarDynamics& of) { return of.axles->allWheels[i]->model->FindBelow<MeshRenderer>()->SharedMesh(); };
            EXPECT_EQ(mesh(*wall.hit)->Vertices(), mesh(*wall.spared)->Vertices()) << "a wheel stays round";
        }
        if (const Handle<CarDamageBones> parts = wall.hit->Get<CarDamageBones>())
        {
            EXPECT_LT(parts->carHitPointsPercent(), 1);
            EXPECT_FALSE(wall.hit->Object().FindPath("model/lamp_head_left")->IsActive()) << "it fell off";
            EXPECT_TRUE(wall.hit->Object().FindPath("model/lamp_tail_left")->IsActive());
        }
    }
}

TEST(Damage, WhoTakesACrashBackDrivesAWholeCar)
{
    for (const char* type : {"ClassicAmerican", "Marvoss", "CrossMotorbike"})
    {
        Wall wall(type);
        const auto recorders = wall.hit->Object().GetAll<IntervalFrameRecorder>();
        const auto form = [](const CarDynamics& car) { return car.Object().FindBelow<MeshCollider>()->Mesh()->Vertices(); };
        const auto lamps = [&] { return wall.hit->Object().FindAllBelow<MeshRenderer>().size(); };
        // Calls one method, given as a pointer to member, on all recorders of the car, so that
        // they stay at the same time.
        const auto tell = [&](auto what, float time) {
            for (const Handle<IntervalFrameRecorder>& recorder : recorders)
                ((*recorder).*what)(time);
        };
        tell(&IntervalFrameRecorder::InitObject, 30);
        float time = 0;
        const Mesh& made = BodyOf(*wall.spared);
        const std::size_t shown = lamps();
        wall.Crash([&] {
            wall.world.Frame();
            tell(&IntervalFrameRecorder::RecordFrame, time += 0.02f);
        });
        const float nose = Dent(BodyOf(*wall.hit), made, 0).first;
        const std::size_t left = lamps();
        // The collider changes its form just for types that have a CarDamage; the visible body is
        // dented in any case.
        EXPECT_EQ(form(*wall.hit) != form(*wall.spared), bool(wall.hit->Get<CarDamage>())) << type;
        EXPECT_GT(nose, 0.05f) << type;
        tell(&IntervalFrameRecorder::StartRewind, time);
        // Goes to a time before the impact, on to the end and back again: the dent and the lost
        // lamps have to return exactly as they were and then vanish once more.
        for (const auto& [to, dent, parts] : {std::tuple{0.1f, 0.0f, shown}, {time, nose, left}, {0.2f, 0.0f, shown}})
        {
            tell(&IntervalFrameRecorder::SetFrame, to);
            EXPECT_EQ(Dent(BodyOf(*wall.hit), made, 0).first, dent) << type << " at " << to;
            EXPECT_EQ(lamps(), parts) << type << " at " << to;
        }
        tell(&IntervalFrameRecorder::StopRewind, 0.2f);
        EXPECT_EQ(form(*wall.hit), form(*wall.spared)) << type;
        if (const Handle<CarDamageBones> parts = wall.hit->Get<CarDamageBones>())
            EXPECT_EQ(parts->carHitPointsPercent(), 1);
    }
}

TEST(Damage, ACollisionCostsTenToAHundred)
{
    struct Case
    {
        float speed;
        int penalty;
    };
    // Fractions are dropped, so 57.9 costs 57; below 10 and above 100 the limits apply.
    for (const Case& c : {Case{0.5f, 10}, Case{57.9f, 57}, Case{250, 100}})
        EXPECT_EQ(VehicleDamageManager::PenaltyFor(c.speed), c.penalty) << c.speed;
}

TEST(BoneTransform, FollowsItsBoneOnTheAxesThatCount)
{
    TestWorld world;
    const Handle<BoneTransform> flap = world.New<BoneTransform>("flap");
    flap->targetTransform = world.NewObject("bone");
    flap->targetTransform->SetPosition({1, 2, 3});
    // The axes work as masks. The bone's position arrives on x and y but not on z. The bone isn't
    // turned, so the 20 degrees about y are the flap's own, while its 10 about x are cleared.
    flap->positionAxis = {1, 1, 0};
    flap->rotationAxis = {0, 1, 1};
    flap->Object().SetEulerAngles({10, 20, 0});
    world.Frame();
    EXPECT_EQ(flap->Position(), (Vector3{1, 2, 0}));
    EXPECT_LT(Distance(flap->Object().EulerAngles(), {0, 20, 0}), 0.01f);
}
