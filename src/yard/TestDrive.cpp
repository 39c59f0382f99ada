/*
 * Keeps every car parked but one, and moves its own object behind that one as a camera. Entering a
 * car parks the current one, turns on the controller and sounds of the next, and measures it for
 * the camera. The camera follows in the late update, after Tab may have changed the car.
 */
#include "TestDrive.h"

#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/physics/Collider.h"
#include "vehicles/car/SettingsMenu.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/SoundController.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;
using namespace Trevalo;

namespace Yard
{
namespace
{
const Registered<TestDrive> registered;
}

void TestDrive::Describe(Fields<TestDrive>& fields) { fields.Add<&TestDrive::cars, &TestDrive::distance, &TestDrive::height>(); }

void TestDrive::OnStart()
{
    for (const Handle<CarDynamics>& car : cars)
    {
        car->Get<Drivetrain>()->blockWheels = false; // there is no mission to wait for
        Park(*car);
    }
    // Parks the first car once more, then wakes it.
    Enter(0);
    // Begins at the car's heading, so that the camera needn't swing round at first.
    yaw = cars[0]->Object().EulerAngles().y;
}

void TestDrive::Park(CarDynamics& car)
{
    car.carController->SetEnabled(false);
    car.Get<SoundController>()->SetEnabled(false);
    for (const Handle<Wheel>& wheel : car.axles->allWheels)
        wheel->brake = wheel->handbrake = 1;
}

void TestDrive::Enter(std::size_t next)
{
    Park(*cars[current]);
    current = next;
    cars[current]->carController->SetEnabled(true);
    cars[current]->Get<SoundController>()->SetEnabled(true);
    if (const Handle<SettingsMenu> menu = Get<SettingsMenu>())
        menu->selectedCar = &cars[current]->Object();
    size = 1;
    // Measures the diagonal of the box: 6 by 2 by 1.9 m give about 6.6 m, thus size 1. Cars under
    // about 3.6 m count as 0.55.
    if (const Handle<Collider> form = cars[current]->FindBelow<Collider>())
        size = std::max(Length(form->WorldBounds().Size()) / 6.6f, 0.55f);
}

void TestDrive::OnUpdate()
{
    if (Input().WentDown(Key::Tab))
        Enter((current + 1) % cars.size());
}

void TestDrive::OnLateUpdate()
{
    const SceneObject& car = cars[current]->Object();
    yaw = SmoothDampAngle(yaw, car.EulerAngles().y, yawSpeed, 0.25f, GameTime().Delta());
    const Vector3 middle = car.Position() + Vector3::Up() * (1.1f * size);
    // Uses only the smoothed heading, so the car's pitch and roll don't shake the camera.
    const Vector3 back = Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, -distance * size};
    // At size 1 the camera is 1.1 + 1.5 = 2.6 m above the car's position.
    Object().SetPosition(middle + back + Vector3::Up() * ((height - 1.1f) * size));
    Object().LookAt(middle);
}
}
