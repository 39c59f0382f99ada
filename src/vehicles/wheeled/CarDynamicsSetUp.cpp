// Selects a car's controller, and applies its axles' settings to the wheels.
#include "AxisCarController.h"
#include "Axles.h"
#include "CarDynamics.h"
#include "ControllerFollower.h"
#include "Drivetrain.h"
#include "FuelTank.h"
#include "MouseCarController.h"
#include "Wheel.h"
#include "engine/data/Log.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "vehicles/driver/MobileCarController.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
// Returns the first controller of that kind, or an empty handle if there is none.
Handle<CarController> CarDynamics::FindController(Controller kind) const
{
    for (const Handle<CarController>& found : Object().GetAll<CarController>())
    {
        CarController* const each = found.Get();
        // Whatever is none of the three known classes counts as external. A class derived from one
        // of them counts as its base.
        const Controller its = dynamic_cast<AxisCarController*>(each)     ? Controller::axis
                               : dynamic_cast<MouseCarController*>(each)  ? Controller::mouse
                               : dynamic_cast<MobileCarController*>(each) ? Controller::mobile
                                                                          : Controller::external;
        if (its == kind)
            return found;
    }
    return {};
}

// Makes one controller active and silences the rest. A missing axis, mouse or mobile controller is
// added to the car, but an external one has to exist already: otherwise carController stays empty
// and all the car's controllers end up disabled.
void CarDynamics::SetController(std::string_view strcontroller)
{
    const std::optional<Controller> kind = Parse<Controller>(strcontroller);
    if (!kind)
        return;
    controller = *kind;
    carController = FindController(controller);
    if (!carController && controller != Controller::external)
        carController = controller == Controller::axis    ? Handle<CarController>(Object().Add<AxisCarController>())
                        : controller == Controller::mouse ? Handle<CarController>(Object().Add<MouseCarController>())
                                                          : Handle<CarController>(Object().Add<MobileCarController>());
    for (const Handle<CarController>& each : Object().GetAll<CarController>())
    {
        // Clears the throttle of the controllers that are put aside, so that none keeps an old
        // pedal position.
        if (each != carController)
            each->throttle = 0;
        each->SetEnabled(each == carController);
    }
    // The drivetrain holds its own copy of the throttle, which would otherwise outlast the change
    // of controller.
    if (drivetrain)
        drivetrain->throttle = 0;
    if (carController && controller == Controller::mouse)
        carController->smoothInput = false;
    // Inactive followers are included, or they would still hold the previous controller when they
    // wake up. The drivetrain is a follower too.
    for (const Handle<ControllerFollower>& follower : Object().FindAllBelow<ControllerFollower>(Including::Inactive))
        follower->carController = carController;
}

// Copies each axle's settings to its wheels, so values set directly on a wheel are lost when this
// runs again.
void CarDynamics::SetWheelsParams()
{
    // The front and rear axles are not in otherAxles, hence the 2.
    const int axlesNumber = int(axles->otherAxles.size()) + 2;
    axles->ForEach([&](const Axle& axle) {
        for (const Handle<Wheel>& handle : axle.wheels)
        {
            Wheel& wheel = *handle;
            // Any wheel that isn't the axle's right one is treated as a left one.
            const bool isRight = handle == axle.rightWheel;
            wheel.forwardGripFactor = axle.forwardGripFactor;
            wheel.sidewaysGripFactor = axle.sidewaysGripFactor;
            wheel.suspensionTravel = axle.suspensionTravel;
            wheel.suspensionRate = axle.suspensionRate;
            wheel.damper = {axle.bumpRate, axle.reboundRate, axle.fastBumpFactor, axle.fastReboundFactor};
            wheel.pressure = axle.tiresPressure;
            wheel.optimalPressure = axle.optimalTiresPressure;
            // The rear axle steers against the front: a setting of 10 becomes -10 there. The axle
            // is recognised by its address, so it must be the very object in axles, not a copy.
            wheel.maxSteeringAngle = &axle == &axles->rearAxle ? -axle.maxSteeringAngle : axle.maxSteeringAngle;
            wheel.axleWheelsLength = int(axle.wheels.size());
            wheel.axlesNumber = axlesNumber;
            // Camber is mirrored between the sides: 2 on the left is -2 on the right.
            wheel.deltaCamber = isRight ? -axle.deltaCamber : axle.deltaCamber;
            wheel.camber = isRight ? -axle.camber : axle.camber;
            // Comes last, when the wheel has all its new settings.
            wheel.InitWheel();
        }
    });
}

void CarDynamics::SetBrakes()
{
    // Without the clamp, a balance of 1.2 would give the rear axle a negative share of -0.4.
    frontRearBrakeBalance = Clamp01(frontRearBrakeBalance);
    frontRearHandBrakeBalance = Clamp01(frontRearHandBrakeBalance);
    axles->ForEach([&](const Axle& axle) {
        // The axle with the greater share brakes at full strength.
        const auto share = [&](float balance) {
            // A balance of 0.65 gives the front 1 and the rear 2 * 0.35 = 0.7; 0.5 gives both full
            // strength; 0 leaves the front unbraked. Other axles ignore the balance.
            return &axle == &axles->frontAxle  ? 2 * std::min(balance, 0.5f)
                   : &axle == &axles->rearAxle ? 2 * std::min(1 - balance, 0.5f)
                                               : 1;
        };
        for (const Handle<Wheel>& wheel : axle.wheels)
        {
            wheel->brakeFrictionTorque = axle.brakeFrictionTorque * share(frontRearBrakeBalance);
            wheel->handbrakeFrictionTorque = axle.handbrakeFrictionTorque * share(frontRearHandBrakeBalance);
        }
    });
}

void CarDynamics::SetTiresType()
{
    SetTires(axles->frontAxle, "Tires ", "front axle (");
    SetTires(axles->rearAxle, "Tires ", "rear axle (");
    for (std::size_t i = 0; i < axles->otherAxles.size(); ++i)
        SetTires(axles->otherAxles[i], "Tires  ", "other axle" + std::to_string(i + 1) + " (");
}

void CarDynamics::SetTires(const Axle& axle, const std::string& start, const std::string& place)
{
    // The warning is logged once for each wheel that is refused, and such a wheel goes on with the
    // coefficients it already has.
    for (const Handle<Wheel>& wheel : axle.wheels)
        if (!LoadTiresData(*wheel, axle.tires))
            Log().Warning(logName + ": " + start + "\"" + NameOf(axle.tires) + "\" not found. Using standard tires data on " + place +
                          Object().Name() + ")");
}

bool CarDynamics::LoadTiresData(Wheel& w, Tires tires)
{
    const bool tiresFound = Takes(tires);
    if (tiresFound)
        w.coefficients.Take(tires);
    // Runs after a refusal as well, so the ideal slip values belong to whatever coefficients the
    // wheel now holds.
    w.CalculateIdealSlipRatioIdealSlipAngle(20);
    return tiresFound;
}

// Adds the sizes up axis by axis without regard to overlap: boxes 2 and 1 long give 3. Colliders
// on the wheel layer and those of fuel tanks are left out.
Vector3 CarDynamics::BoundingSize(const std::vector<Handle<Collider>>& colliders)
{
    Vector3 sum;
    for (const Handle<Collider>& collider : colliders)
        if (collider->Object().Layer() != Layers::Current().Index("Wheel") && !collider->Get<FuelTank>())
            sum += collider->WorldBounds().Size();
    return sum;
}
}
