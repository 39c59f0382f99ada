/*
 * Hands a vehicle's general commands on to the components of its own object. The touch-screen
 * controller gets whether it may drive and how long steering takes, the drivetrain gets the
 * reverse mode, and the sound controller is told when the engine ends. Most overrides also call
 * the base class, so both sides stay in step. Nothing is cached here: each call asks the object
 * for the component again.
 */
#include "WheeledVehicle.h"

#include "Axles.h"
#include "Drivetrain.h"
#include "SoundController.h"
#include "TouchScreenCarController.h"
#include "engine/animation/Animator.h"
#include "vehicles/car/CarSportMode.h"

using namespace engine;

namespace Trevalo
{
void WheeledVehicle::Describe(Fields<WheeledVehicle>& fields)
{
    fields.Base<Vehicle>().Add<&WheeledVehicle::insideWipers, &WheeledVehicle::outsideWipers>();
}

Handle<TouchScreenCarController> WheeledVehicle::CarController() const { return Get<TouchScreenCarController>(); }
// The method bears the name of its type and hides it inside the class, so the type needs its
// namespace.
Handle<Trevalo::Drivetrain> WheeledVehicle::Drivetrain() const { return Get<Trevalo::Drivetrain>(); }
Handle<Trevalo::Axles> WheeledVehicle::Axles() const { return Get<Trevalo::Axles>(); }
Handle<Trevalo::SoundController> WheeledVehicle::SoundController() const { return Get<Trevalo::SoundController>(); }

void WheeledVehicle::SetWipers(bool value)
{
    wipers = value;
    // Either handle may be empty; Wipers() answers from the flag alone.
    for (const Handle<Animator>& animator : {insideWipers, outsideWipers})
        if (animator)
            animator->SetBool("IsOn", value);
}

void WheeledVehicle::SetCanDrive(bool value)
{
    if (const Handle<TouchScreenCarController> controller = CarController())
        controller->canDrive = value;
    Vehicle::SetCanDrive(value);
}

bool WheeledVehicle::ManualReverse() const { return Drivetrain()->autoReverse; }
/// A player who rolls backwards by the gear stick and then switches to keys brakes with the throttle from then on.
void WheeledVehicle::SetManualReverse(bool value)
{
    Trevalo::Drivetrain& drivetrain = *Drivetrain();
    // std::exchange returns the old mode, so the controller takes its direction from the gear only
    // at the change from manual to automatic. Setting automatic again leaves the direction alone.
    if (!std::exchange(drivetrain.autoReverse, !value) && !value)
        CarController()->reverse = drivetrain.gear <= drivetrain.firstReverse;
}

bool WheeledVehicle::IsReversing() const
{
    const Handle<TouchScreenCarController> controller = CarController();
    return controller && controller->reverse;
}

float WheeledVehicle::SteeringSensitivity() const
{
    const Handle<TouchScreenCarController> controller = CarController();
    return controller ? controller->steerTime : Vehicle::SteeringSensitivity();
}

void WheeledVehicle::SetSteeringSensitivity(float value)
{
    Vehicle::SetSteeringSensitivity(value);
    if (const Handle<TouchScreenCarController> controller = CarController())
    {
        const Handle<CarSportMode> sport = Get<CarSportMode>();
        // Only the controller gets the sport factor, while the base class keeps the plain value:
        // 0.5 with a factor of 0.8 steers in 0.4.
        controller->steerTime = sport && sport->IsOn() ? value * sport->steerTime : value;
    }
}

void WheeledVehicle::StopEngine()
{
    Vehicle::StopEngine();
    if (const Handle<Trevalo::SoundController> sound = SoundController())
        sound->Finish();
}

void WheeledVehicle::OnVehicleCollision(const Contact& contact)
{
    CarController()->SetSpeedControl(false);
    Vehicle::OnVehicleCollision(contact);
}
}
