/*
 * Measures what a physics step costs with many vehicles and puts Bullet's own raycast vehicle
 * beside them as a baseline. Each benchmark builds its world, runs it for a while unmeasured so
 * that the vehicles get going, and then times single frames or steps. Circle replaces the drivers
 * of the game's vehicles with one that steers in circles.
 */
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Template.h"
#include "vehicles/car/KeltoCar.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"

#include <BulletDynamics/Vehicle/btRaycastVehicle.h>
#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>

#include <memory>

using namespace engine;
using namespace Trevalo;

namespace
{
constexpr int count = 100;
constexpr float step = GameClock::Step();

// Ten to a row, 8 apart in x and 9 in z: car 0 stands at -36, -40 and car 99 at 36, 41.
Vector3 Place(int i, float height) { return {float(i % 10) * 8 - 36, height, float(i / 10) * 9 - 40}; }

/// Drives in circles, so that the cars stay on the ground plane and never come to rest.
class Circling : public CarController
{
protected:
    // Asking for the gear already engaged means that no shift is requested.
    DriverInput GetInput() override { return {.throttle = 0.6f, .steer = 1, .targetGear = drivetrain->gear}; }
};

void Circle(SceneObject& car)
{
    // The existing drivers go at once, so that Circling is the one left to steer the car.
    for (const Handle<CarController>& driver : car.GetAll<CarController>())
        driver->DestroyNow();
    car.Add<Circling>();
    car.Get<CarDynamics>()->SetController("external");
    car.Get<Drivetrain>()->blockWheels = false;
}

/// Reported to show that the cars really drive.
double MeanSpeed(const World& world)
{
    // Metres per second times 3.6 give km/h, so 10 becomes 36. There must be at least one car,
    // since the sum is divided by their number.
    double sum = 0;
    const std::vector<Handle<CarDynamics>> cars = world.FindAll<CarDynamics>();
    for (const Handle<CarDynamics>& car : cars)
        sum += Length(car->body->Velocity()) * 3.6f;
    return sum / double(cars.size());
}

/// One physics step of 100 complete cars with four wheels each, including the solver.
void HundredCars(benchmark::State& state)
{
    TestWorld world;
    const Handle<BoxCollider> ground = world.New<BoxCollider>("ground");
    ground->SetSize({900, 2, 900});
    // The box is 2 high, so its top lies at height 0.
    ground->Object().SetPosition({0, -1, 0});
    for (int i = 0; i < count; ++i)
    {
        const Handle<SceneObject> car = KeltoCar::CreateNewCar();
        car->SetPosition(Place(i, 0.6f));
        Circle(*car);
    }
    world.Run(2);
    for (auto _ : state)
        world.Frame();
    state.counters["km/h"] = MeanSpeed(world);
}
BENCHMARK(HundredCars)->Unit(benchmark::kMicrosecond);

/// Baseline for the benchmark above: Bullet's own vehicle.
struct PlainVehicle
{
    // The order matters: body takes the address of pose, and vehicle those of body and caster. For
    // the same reason the object must not move in memory, so the benchmark holds each one by
    // unique_ptr.
    btDefaultMotionState pose;
    btRigidBody body;
    btDefaultVehicleRaycaster caster;
    btRaycastVehicle vehicle;
    btRaycastVehicle::btVehicleTuning tuning;

    PlainVehicle(btDiscreteDynamicsWorld& world, btCollisionShape& shape, const btVector3& inertia, const Vector3& place)
        : pose(btTransform(btQuaternion::getIdentity(), {place.x, place.y, place.z})), body(1000, &pose, &shape, inertia), caster(&world),
          vehicle({}, &body, &caster)
    {
        body.setActivationState(DISABLE_DEACTIVATION);
        world.addRigidBody(&body);
        world.addVehicle(&vehicle);
        vehicle.setCoordinateSystem(0, 1, 2);
        // Set before addWheel, which copies the tuning into the wheel.
        tuning.m_suspensionStiffness = 20;
        // Wheels 0 and 1 are at the front, z 1.5, and steer; 2 and 3 at the back are driven. Odd
        // ones sit at x 0.65, even ones at -0.65.
        for (int i = 0; i < 4; ++i)
            vehicle.addWheel({i % 2 ? 0.65f : -0.65f, -0.1f, i < 2 ? 1.5f : -1.5f}, {0, -1, 0}, {-1, 0, 0}, 0.2f, 0.34f, tuning, i < 2);
        for (int i = 0; i < 4; ++i)
        {
            vehicle.setSteeringValue(i < 2 ? 0.5f : 0, i);
            vehicle.applyEngineForce(i < 2 ? 0 : 400, i);
        }
    }
};

void HundredPlainBulletVehicles(benchmark::State& state)
{
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher(&configuration);
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world(&dispatcher, &broadphase, &solver, &configuration);
    // Bullet takes half the size, so this equals the 900 by 2 by 900 ground of the benchmark
    // above.
    btBoxShape plane({450, 1, 450});
    btRigidBody ground(0, nullptr, &plane);
    ground.setWorldTransform(btTransform(btQuaternion::getIdentity(), {0, -1, 0}));
    world.addRigidBody(&ground);
    btBoxShape box({0.75f, 0.25f, 2});
    btVector3 inertia;
    box.calculateLocalInertia(1000, inertia);
    std::vector<std::unique_ptr<PlainVehicle>> vehicles;
    for (int i = 0; i < count; ++i)
        vehicles.push_back(std::make_unique<PlainVehicle>(world, box, inertia, Place(i, 0.6f)));
    // With 0 substeps allowed, Bullet makes one step of exactly the given length per call.
    for (int i = 0; i < 100; ++i)
        world.stepSimulation(step, 0);
    for (auto _ : state)
        world.stepSimulation(step, 0);
    state.counters["km/h"] = vehicles.front()->vehicle.getCurrentSpeedKmHour();
    // The world keeps plain pointers, and the vehicles, declared after it, are destroyed before
    // it.
    for (const std::unique_ptr<PlainVehicle>& vehicle : vehicles)
    {
        world.removeVehicle(&vehicle->vehicle);
        world.removeRigidBody(&vehicle->body);
    }
    world.removeRigidBody(&ground);
}
BENCHMARK(HundredPlainBulletVehicles)->Unit(benchmark::kMicrosecond);

/// Twenty of the game's finished vehicles on the yard's ground.
void TwentyOnTheYard(benchmark::State& state, const char* vehicle, bool withTrailer)
{
    TestWorld world;
    Template::Copy("models/yard");
    for (int i = 0; i < 20; ++i)
    {
        const Vector3 place{float(i % 4) * 24 - 36, 0.2f, float(i / 4) * 24 - 48};
        const Handle<SceneObject> made = Template::Copy(vehicle, {.position = place});
        if (withTrailer)
        {
            const Handle<ConfigurableJoint> hitch =
                Template::Copy("vehicles/trailer", {.position = place - Vector3{0, 0, 7.5f}})->Add<ConfigurableJoint>();
            // Relative to the trailer, which stands 7.5 behind: the hitch lies 4.2 behind the
            // towing vehicle's origin.
            hitch->SetAnchor({0, 0.8f, 3.3f});
            hitch->turnX = hitch->turnY = hitch->turnZ = {-80, 80};
            hitch->SetConnectedBody(made->Get<RigidBody>());
        }
        Circle(*made);
    }
    world.Run(2);
    for (auto _ : state)
        world.Frame();
    state.counters["km/h"] = MeanSpeed(world);
}
BENCHMARK_CAPTURE(TwentyOnTheYard, Cars, "vehicles/classic", false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(TwentyOnTheYard, Motorbikes, "vehicles/motorbike", false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(TwentyOnTheYard, TrucksWithTrailers, "vehicles/truck", true)->Unit(benchmark::kMicrosecond);
}
