/*
 * Builds the wheel lists that the rest of the car loops over, and sets the wheels up at the start.
 * OnCreate fills the lists through SetWheels, so they exist before OnStart uses them.
 */
#include "Axles.h"

#include "Wheel.h"
#include "engine/data/Log.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Axles> registered;
}

void Axle::Describe(Fields<Axle>& fields)
{
    // The list of wheels is left out because SetWheels rebuilds it from the left and right wheel.
    fields.Add<&Axle::leftWheel, &Axle::rightWheel, &Axle::powered, &Axle::suspensionTravel, &Axle::suspensionRate, &Axle::bumpRate,
               &Axle::reboundRate, &Axle::fastBumpFactor, &Axle::fastReboundFactor, &Axle::antiRollBarRate, &Axle::brakeFrictionTorque,
               &Axle::handbrakeFrictionTorque, &Axle::maxSteeringAngle, &Axle::forwardGripFactor, &Axle::sidewaysGripFactor, &Axle::camber,
               &Axle::tires, &Axle::tiresPressure, &Axle::optimalTiresPressure>();
}

void Axles::Describe(Fields<Axles>& fields) { fields.Add<&Axles::frontAxle, &Axles::rearAxle, &Axles::otherAxles>(); }

void Axles::SetWheels()
{
    allWheels.clear();
    ForEach([&](Axle& axle) {
        // Wheels of the other axles count as rear wheels here.
        const bool isFront = &axle == &frontAxle;
        if (axle.leftWheel)
            axle.leftWheel->wheelPos = isFront ? WheelPos::FRONT_LEFT : WheelPos::REAR_LEFT;
        if (axle.rightWheel)
            axle.rightWheel->wheelPos = isFront ? WheelPos::FRONT_RIGHT : WheelPos::REAR_RIGHT;
        axle.wheels.clear();
        // Leaves out missing wheels, so code that loops over the lists needs no null check.
        for (const Handle<Wheel>& wheel : {axle.leftWheel, axle.rightWheel})
            if (wheel)
                axle.wheels.push_back(wheel);
        axle.camber = std::clamp(axle.camber, -10.0f, 10.0f);
        allWheels.insert(allWheels.end(), axle.wheels.begin(), axle.wheels.end());
    });
    // Relies on ForEach going front, rear, others. With two front wheels and one rear wheel, the
    // others begin at index 3.
    otherWheels.assign(allWheels.begin() + std::ptrdiff_t(frontAxle.wheels.size() + rearAxle.wheels.size()), allWheels.end());
}

int Axles::NumberOfWheelsOnGround() const
{
    return int(std::ranges::count_if(allWheels, [](const Handle<Wheel>& wheel) { return wheel->onGroundDown; }));
}

void Axles::OnStart()
{
    CheckWheels();
    for (const Handle<Wheel>& wheel : allWheels)
        wheel->SetUp();
}

void Axles::CheckWheels() const
{
    const auto report = [&](const Handle<Wheel>& wheel, const char* name) {
        if (!wheel)
            Log().Warning(std::string("KeltoCar: ") + name + " wheel not assigned  (" + Object().Name() + ")");
        return !wheel;
    };
    // Report returns true for a missing wheel, and || stops there, so only the first missing one
    // is logged. Other axles are not checked.
    report(frontAxle.leftWheel, "front left") || report(frontAxle.rightWheel, "front right") || report(rearAxle.leftWheel, "rear left") ||
        report(rearAxle.rightWheel, "rear right");
}
}
