#pragma once

#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Template.h"
#include "vehicles/car/KeltoCar.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/Wheel.h"

namespace Trevalo
{
/// The test car made of boxes, or a vehicle of the game, on a wide plane and ready to drive with keys.
struct TestCar
{
    engine::TestWorld world;
    engine::Handle<engine::SceneObject> car;
    engine::Handle<engine::RigidBody> body;
    engine::Handle<CarDynamics> dynamics;
    engine::Handle<Drivetrain> drivetrain;
    engine::Handle<Axles> axles;

    explicit TestCar(float uphill = 0, std::string_view content = {})
    {
        world.Get<engine::InputSystem>();
        const engine::Handle<engine::BoxCollider> ground = world.New<engine::BoxCollider>("ground");
        ground->SetSize({3000, 2, 3000});
        ground->Object().SetEulerAngles({-uphill, 0, 0});
        car = content.empty() ? KeltoCar::CreateNewCar() : engine::Template::Copy(content);
        car->SetPose(ground->Object().Up() * (content.empty() ? 1.55f : 1.05f), ground->Object().Rotation());
        body = car->Get<engine::RigidBody>();
        dynamics = car->Get<CarDynamics>();
        drivetrain = car->Get<Drivetrain>();
        axles = car->Get<Axles>();
        world.Frame();
        drivetrain->blockWheels = false;
        world.Run(1);
    }

    float Speed() const { return engine::Dot(body->Velocity(), car->Forward()) * 3.6f; } ///< km/h, negative backwards
    void Hold(engine::Key key) { world.input->Hold(key); }
    void Release(engine::Key key) { world.input->Release(key); }
    /// Runs until the test is true, for `most` seconds at most. Returns the seconds that it took.
    template <class Test>
    float Until(float most, Test test)
    {
        float time = 0;
        for (; time < most && !test(); time += engine::GameClock::Step())
            world.Frame();
        return time;
    }
};
}
