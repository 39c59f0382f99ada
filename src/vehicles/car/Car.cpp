#include "Car.h"

#include "TouchScreenCarController.h"
#include "audio/SoundController.h"
#include "engine/animation/Animator.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/Drivetrain.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Car> registered;
}

void Car::Describe(Fields<Car>& fields) { fields.Base<Vehicle>().Add<&Car::insideWipers, &Car::outsideWipers>(); }

Handle<TouchScreenCarController> Car::CarController() const { return Get<TouchScreenCarController>(); }
Handle<Trevalo::Drivetrain> Car::Drivetrain() const { return Get<Trevalo::Drivetrain>(); }
Handle<Trevalo::Axles> Car::Axles() const { return Get<Trevalo::Axles>(); }
Handle<Trevalo::SoundController> Car::SoundController() const { return Get<Trevalo::SoundController>(); }

void Car::SetWipers(bool value)
{
    wipers = value;
    for (const Handle<Animator>& animator : {insideWipers, outsideWipers})
        if (animator)
            animator->SetBool("IsOn", value);
}

void Car::SetCanDrive(bool value)
{
    CarController()->canDrive = value;
    Vehicle::SetCanDrive(value);
}

bool Car::ManualReverse() const { return Drivetrain()->autoReverse; }
void Car::SetManualReverse(bool value) { Drivetrain()->autoReverse = !value; }

float Car::SteeringSensitivity() const
{
    const Handle<TouchScreenCarController> controller = CarController();
    return controller ? controller->steerTime : Vehicle::SteeringSensitivity();
}

void Car::SetSteeringSensitivity(float value)
{
    Vehicle::SetSteeringSensitivity(value);
    if (const Handle<TouchScreenCarController> controller = CarController())
        controller->steerTime = value;
}

void Car::StopEngine()
{
    Vehicle::StopEngine();
    if (const Handle<Trevalo::SoundController> sound = SoundController())
        sound->Finish();
}

void Car::OnVehicleCollision(const Contact& contact)
{
    CarController()->SetSpeedControl(false);
    Vehicle::OnVehicleCollision(contact);
}
}
