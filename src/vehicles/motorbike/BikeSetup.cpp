/*
 * Passes a bike's settings through a SetupExchange, the same calls serving to read and to write
 * the text. Body adds the wheelie and lean values to those of WheeledSetup, and Wheels gives each
 * axle's single wheel, kept as its leftWheel, a section of its own.
 */
#include "BikeSetup.h"

#include "BikeDynamics.h"
#include "BikeWheel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BikeSetup> registered;
}

void BikeSetup::Body(SetupExchange& exchange)
{
    WheeledSetup::Body(exchange);
    const Handle<BikeDynamics> bike = Get<BikeDynamics>();
    exchange("useWheelie", bike->useWheelie)("disableOnSteer", bike->disableOnSteer)("useOnAllGears", bike->useOnAllGears);
    exchange("wheelieStopForce", bike->wheelieStopForce)("maxWheelieAngle", bike->maxWheelieAngle);
    exchange("wheelieCenterOfMass", bike->wheelieCenterOfMass)("chassisVerticalLean", bike->chassisVerticalLean);
    exchange("chassisForwardHorizontalLean", bike->chassisForwardHorizontalLean);
    exchange("chassisReverseHorizontalLean", bike->chassisReverseHorizontalLean);
}

void BikeSetup::Wheels(SetupExchange& exchange)
{
    ForEachAxle([&](Axle& axle, const std::string& name) {
        const Handle<BikeWheel> wheel = axle.leftWheel ? axle.leftWheel->Get<BikeWheel>() : nullptr;
        // An axle whose left wheel is missing or is no BikeWheel gets no section.
        if (!wheel)
            return;
        SceneObject& place = wheel->Object();
        exchange.In("wheels-" + name + "-wheel");
        // Position and rotation are reached through the object's setters, so a function applies
        // the value that was read.
        exchange("position", place.LocalPosition(), [&](const Vector3& value) { place.SetLocalPosition(value); });
        exchange("rotation", place.LocalEulerAngles(), [&](const Vector3& value) { place.SetLocalEulerAngles(value); });
        exchange("useSphereCast", wheel->useSphereCast)("staticFenderModel", wheel->staticFenderModel);
        exchange("RearFenderRotation", wheel->rearFenderRotation)("RearFenderRotationPosition", wheel->rearFenderRotationPosition);
        exchange("mass", wheel->mass);
        // When reading, a radius in the text is passed over, so the wheel keeps the one it has.
        if (!exchange.Reads()) // these two follow from the model
            exchange("radius", wheel->radius)("rimRadius", wheel->rimRadius);
        exchange("width", wheel->width)("bumpStopForceFactor", wheel->springLimits.bumpStopForceFactor);
    });
}
}
