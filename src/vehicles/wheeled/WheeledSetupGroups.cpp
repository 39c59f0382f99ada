// The contents of all setup texts, key by key, for reading and writing.
#include "CarController.h"
#include "CarDynamics.h"
#include "Drivetrain.h"
#include "ForceFeedback.h"
#include "FuelTank.h"
#include "Wheel.h"
#include "WheeledSetup.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/RigidBody.h"

#include <stdexcept>

using namespace engine;

namespace Trevalo
{
namespace
{
// Keeps a wrong number in the text from asking for a huge list of ratios.
constexpr int mostGears = 1000;
// Gears above this have no key: they are neither read nor written.
constexpr int mostGearsInText = 20;

/// A property with a getter and a setter.
template <class C, class G, class S>
void Property(SetupExchange& exchange, const char* key, C& object, G (C::*get)() const, S set)
{
    // The getter's value is what gets written; a value that was read goes through the setter
    // instead of straight into a field.
    exchange(key, (object.*get)(), [&](G value) { (object.*set)(value); });
}
}

void WheeledSetup::Body(SetupExchange& exchange)
{
    RigidBody& body = *cardynamics->body;
    exchange.In("body");
    Property(exchange, "weight", body, &RigidBody::Mass, &RigidBody::SetMass);
    Property(exchange, "drag", body, &RigidBody::Drag, &RigidBody::SetDrag);
    Property(exchange, "angularDrag", body, &RigidBody::AngularDrag, &RigidBody::SetAngularDrag);
    exchange("weightRepartition", cardynamics->frontRearWeightRepartition);
    const Handle<SceneObject>& marker = cardynamics->centerOfMass;
    // The marker's place counts if there is a marker, otherwise the body's own centre. A place
    // from the text goes through SetCenterOfMass in both cases.
    exchange("centerOfMass", marker ? marker->LocalPosition() : body.CenterOfMass(),
             [&](const Vector3& place) { cardynamics->SetCenterOfMass(place); });
    exchange("inertiaFactor", cardynamics->inertiaFactor);
}

void WheeledSetup::Engine(SetupExchange& exchange)
{
    Drivetrain& engine = *drivetrain;
    exchange.In("engine");
    // Shared by both directions because its turn differs: written before the speeds, but read only
    // after the torque curve, which decides whether the peaks are used at all.
    const auto peaks = [&] {
        exchange("maxPower", engine.maxPower)("maxPowerRPM", engine.maxPowerRPM);
        exchange("maxTorque", engine.maxTorque)("maxTorqueRPM", engine.maxTorqueRPM);
    };
    if (!exchange.Reads())
        peaks();
    // Has to come before ReadTorqueCurve, which fills in maxRPM only if it is still 0.
    exchange("minRPM", engine.minRPM)("maxRPM", engine.maxRPM);
    if (exchange.Reads())
    {
        ReadTorqueCurve();
        // With a curve in the text, its peak values are ignored and the engine keeps those it has.
        if (!engine.engineTorqueFromFile)
            peaks();
    }
    exchange("revLimiter", engine.revLimiter)("revLimiterTime", engine.revLimiterTime);
    exchange("engineInertia", engine.engineInertia)("engineFrictionFactor", engine.engineFrictionFactor);
    exchange("engineOrientation", engine.engineOrientation)("canStall", engine.canStall);
    Property(exchange, "fuelConsumptionAtCostantSpeed", engine, &Drivetrain::FuelConsumptionAtCostantSpeed,
             &Drivetrain::SetFuelConsumptionAtCostantSpeed);
    Property(exchange, "fuelConsumptionSpeed", engine, &Drivetrain::FuelConsumptionSpeed, &Drivetrain::SetFuelConsumptionSpeed);
}

// Collects the points in a local list first, so a bad line stops the loading before the
// drivetrain's curve is touched. The key can occur many times, once for each point, so it is
// searched for line by line instead of through the exchange.
void WheeledSetup::ReadTorqueCurve()
{
    std::vector<TorquePoint> points;
    for (const std::string_view line : Split(setupFile.text, '\n')) // in any section, and even in comments
    {
        if (line.find("torque-curve") == std::string_view::npos)
            continue;
        const std::vector<std::string_view> parts = Split(line, '=');
        // "torque-curve=1000,150" gives the point "1000,150", thus 1000 rpm and a torque of 150. A
        // line without "=" gives an empty point and fails below.
        const std::string_view point = parts.size() > 1 ? parts[1] : std::string_view();
        const std::size_t comma = point.find(',');
        const std::optional<float> rpm = ParseFloat(point.substr(0, comma));
        // Without a comma there is no torque, and the line is refused even if the speed is a
        // number.
        const std::optional<float> torque = comma != std::string_view::npos ? ParseFloat(point.substr(comma + 1)) : std::nullopt;
        if (!rpm || !torque)
            throw std::runtime_error("torque-curve can't be \"" + std::string(point) + "\"");
        points.push_back({*rpm, *torque});
    }
    // A text without points also clears a curve that was loaded earlier, and Engine then reads the
    // peaks instead.
    drivetrain->engineTorqueFromFile = !points.empty();
    drivetrain->torqueRPMValues = std::move(points);
    if (drivetrain->maxRPM != 0)
        return;
    // The last point with torque in the order of the text wins, not the one with the highest
    // speed: 1000,150 then 6000,200 then 7000,0 gives 6000. The points should therefore be listed
    // by rising speed.
    for (const TorquePoint& point : drivetrain->torqueRPMValues)
        if (point.torque > 0)
            drivetrain->maxRPM = point.rpm;
}

// The gears are read right after the type but written at the end, so the order of calls differs
// between the two directions.
void WheeledSetup::Transmission(SetupExchange& exchange)
{
    Drivetrain& gearbox = *drivetrain;
    exchange.In("transmission");
    if (exchange.Reads())
    {
        const std::optional<Drivetrain::Transmissions> type = Parse<Drivetrain::Transmissions>(exchange.Word("transmissionType"));
        // An unknown type keeps the current one without a message, and so does XWD, which a text
        // can't choose.
        if (type && *type != Drivetrain::Transmissions::XWD)
            gearbox.transmission = *type;
        Gears(exchange);
    }
    else
        exchange.WriteWord("transmissionType", NameOf(gearbox.transmission));
    exchange("finalDriveRatio", gearbox.finalDriveRatio)("drivetrainInertia", gearbox.drivetrainInertia);
    if (hasWheelPairs)
        exchange("differentialLockCoefficient", gearbox.differentialLockCoefficient);
    exchange("shifter", gearbox.shifter)("automatic", gearbox.automatic);
    exchange("autoReverse", gearbox.autoReverse)("shiftDownRPM", gearbox.shiftDownRPM);
    // A "0" in the text leaves the current shiftUpRPM alone. The word itself is compared, so "0.0"
    // would be taken as a value. When writing, the value always goes out.
    if (!exchange.Reads() || exchange.Word("shiftUpRPM") != "0")
        exchange("shiftUpRPM", gearbox.shiftUpRPM);
    exchange("shiftTime", gearbox.shiftTime)("clutchMaxTorque", gearbox.clutchMaxTorque)("autoClutch", gearbox.autoClutch);
    exchange("engageRPM", gearbox.engageRPM)("disengageRPM", gearbox.disengageRPM);
    if (!exchange.Reads())
        Gears(exchange);
}

// The list holds two entries more than there are forward gears: index 0 is reverse, index 1 has no
// key, and gear n is at n + 1. Five gears thus make seven entries, with "gear-ratio-1" at index 2.
void WheeledSetup::Gears(SetupExchange& exchange)
{
    std::vector<float>& ratios = drivetrain->gearRatios;
    // The count has to be read before the ratios, as it sizes the list that they go into.
    exchange("gears", int(ratios.size()) - 2, [&](int count) {
        // The exception ends the whole loading in LoadSetup, which logs it.
        if (count < 0 || count > mostGears)
            throw std::runtime_error("gears of transmission can't be \"" + std::to_string(count) + "\"");
        // Replaces all old ratios with 0, so a text that gives a count should also give each
        // ratio; one that is left out stays 0.
        ratios.assign(std::size_t(count) + 2, 0.0f);
    });
    if (!ratios.empty())
        exchange("gear-ratio-r", ratios[0]);
    // With seven entries this runs for gears 1 to 5. The addition on the left side of the
    // comparison also keeps short or empty lists from wrapping around below zero.
    for (int gear = 1; gear <= mostGearsInText && std::size_t(gear) + 1 < ratios.size(); ++gear)
        exchange("gear-ratio-" + std::to_string(gear), ratios[std::size_t(gear) + 1]);
}

void WheeledSetup::Suspensions(SetupExchange& exchange)
{
    ForEachAxle([&](Axle& axle, const std::string& name) {
        // Each axle has a section of its own, such as "suspensions-frontAxle" or
        // "suspensions-otherAxle1".
        exchange.In("suspensions-" + name);
        exchange("suspensionTravel", axle.suspensionTravel)("suspensionRate", axle.suspensionRate);
        exchange("bumpRate", axle.bumpRate)("reboundRate", axle.reboundRate);
        exchange("fastBumpFactor", axle.fastBumpFactor)("fastReboundFactor", axle.fastReboundFactor);
        if (hasWheelPairs)
            exchange("camber", axle.camber)("antiRollBarRate", axle.antiRollBarRate);
        exchange("maxSteeringAngle", axle.maxSteeringAngle);
    });
}

void WheeledSetup::Brakes(SetupExchange& exchange)
{
    ForEachAxle([&](Axle& axle, const std::string& name) {
        exchange.In("brakes-" + name);
        exchange("brakeFrictionTorque", axle.brakeFrictionTorque)("handbrakeFrictionTorque", axle.handbrakeFrictionTorque);
    });
    // Leaves the last axle's section; the two balances apply to the whole vehicle.
    exchange.In("brakes");
    exchange("frontRearBrakeBalance", cardynamics->frontRearBrakeBalance);
    exchange("frontRearHandBrakeBalance", cardynamics->frontRearHandBrakeBalance);
}

void WheeledSetup::Tyres(SetupExchange& exchange)
{
    ForEachAxle([&](Axle& axle, const std::string& name) {
        exchange.In("tires-" + name);
        TireType(exchange, axle);
        exchange("forwardGripFactor", axle.forwardGripFactor)("sidewaysGripFactor", axle.sidewaysGripFactor);
        exchange("tiresPressure", axle.tiresPressure)("optimalTiresPressure", axle.optimalTiresPressure);
    });
}

// Lower case makes the spelling in the text irrelevant. A type that is unknown, or that this
// vehicle doesn't take, gives a warning and keeps the old tyres, while the rest of the text is
// still loaded. A missing or empty type is passed over silently.
void WheeledSetup::TireType(SetupExchange& exchange, Axle& axle)
{
    if (!exchange.Reads())
        return exchange.WriteWord("tireType", NameOf(axle.tires));
    const std::string name = exchange.Word("tireType");
    const std::optional<Tires> tires = Parse<Tires>(Lower(name));
    if (tires && cardynamics->Takes(*tires))
        axle.tires = *tires;
    else if (!name.empty())
        Log().Warning(cardynamics->logName + ": tire type \"" + name + "\" in setup file \"" + filePath + "\" doesn't exist");
}

void WheeledSetup::ControllerType(SetupExchange& exchange)
{
    exchange.In("controllerType");
    if (!exchange.Reads())
        return exchange.WriteWord("controller", NameOf(cardynamics->controller));
    const std::string name = Lower(exchange.Word("controller"));
    // SetController is called in any case: with an unknown name it gets the current controller's
    // name, so the choice stays as it is.
    cardynamics->SetController(Parse<CarDynamics::Controller>(name) ? name : NameOf(cardynamics->controller));
}

void WheeledSetup::Controllers(SetupExchange& exchange)
{
    for (const CarDynamics::Controller kind : ValuesOf<CarDynamics::Controller>())
    {
        // Kinds of controller that the vehicle doesn't have are skipped, so their sections are
        // neither read nor written.
        Handle<CarController> controller = cardynamics->FindController(kind);
        // For the external kind, a controller on this very object serves if the vehicle doesn't
        // name one.
        if (!controller && kind == CarDynamics::Controller::external)
            controller = Get<CarController>();
        if (!controller)
            continue;
        CarController& driver = *controller;
        exchange.In(NameOf(kind) + "Controller");
        exchange("smoothInput", driver.smoothInput)("throttleTime", driver.throttleTime);
        exchange("throttleReleaseTime", driver.throttleReleaseTime)("maxThrottleInReverse", driver.maxThrottleInReverse);
        exchange("brakesTime", driver.brakesTime)("brakesReleaseTime", driver.brakesReleaseTime);
        exchange("steerTime", driver.steerTime)("steerReleaseTime", driver.steerReleaseTime);
        exchange("veloSteerTime", driver.veloSteerTime)("veloSteerReleaseTime", driver.veloSteerReleaseTime);
        exchange("steerCorrectionFactor", driver.steerCorrectionFactor)("steerAssistance", driver.steerAssistance);
        exchange("SteerAssistanceMinVelocity", driver.SteerAssistanceMinVelocity);
        exchange("TCS", driver.TCS)("TCSThreshold", driver.TCSThreshold)("TCSMinVelocity", driver.TCSMinVelocity);
        exchange("ABS", driver.ABS)("ABSThreshold", driver.ABSThreshold)("ABSMinVelocity", driver.ABSMinVelocity);
        exchange("ESP", driver.ESP)("ESPStrength", driver.ESPStrength)("ESPMinVelocity", driver.ESPMinVelocity);
    }
}

void WheeledSetup::PhysicMaterials(SetupExchange& exchange)
{
    // Only changes surfaces that the vehicle already lists; the text can't add one. Entries with
    // the same surface type share a section.
    for (MyPhysicMaterial& surface : cardynamics->physicMaterials)
    {
        exchange.In("physicMaterials-" + NameOf(surface.surfaceType));
        exchange("grip", surface.grip)("rollingFriction", surface.rollingFriction)("staticFriction", surface.staticFriction);
        exchange("isSkidSmoke", surface.isSkidSmoke)("isSkidMark", surface.isSkidMark)("isDirty", surface.isDirty);
    }
}

void WheeledSetup::FuelTanks(SetupExchange& exchange)
{
    for (std::size_t i = 0; i < fuelTanks.size(); ++i)
    {
        FuelTank& tank = *fuelTanks[i];
        // Tanks are numbered from 1 in the order in which SetComponent found them, so a changed
        // order of the objects gives a tank another one's values.
        exchange.In("fuelTank-" + std::to_string(i + 1));
        Property(exchange, "tankCapacity", tank, &FuelTank::TankCapacity, &FuelTank::SetTankCapacity);
        Property(exchange, "currentFuel", tank, &FuelTank::CurrentFuel, &FuelTank::SetCurrentFuel);
        Property(exchange, "tankWeight", tank, &FuelTank::TankWeight, &FuelTank::SetTankWeight);
        Property(exchange, "fuelDensity", tank, &FuelTank::FuelDensity, &FuelTank::SetFuelDensity);
    }
}

void WheeledSetup::Feedback(SetupExchange& exchange)
{
    // This switch belongs to CarDynamics and is exchanged even if the vehicle has no ForceFeedback
    // component; only the keys after it need one.
    exchange.In("forcefeedback")("enabled", cardynamics->enableForceFeedback);
    if (!forceFeedback)
        return;
    exchange("factor", forceFeedback->factor)("multiplier", forceFeedback->multiplier);
    exchange("smoothingFactor", forceFeedback->smoothingFactor)("clampValue", forceFeedback->clampValue);
    exchange("invertForcefeedback", forceFeedback->invertForceFeedback);
}

// Reading adds a joint if there is none, whereas writing leaves a vehicle without one as it is and
// writes no section.
void WheeledSetup::Joint(SetupExchange& exchange)
{
    const Handle<CharacterJoint> joint = exchange.Reads() ? Object().GetOrAdd<CharacterJoint>() : Get<CharacterJoint>();
    if (!joint)
        return;
    // All keys work on a copy, which is set in one go at the end. If a value doesn't fit, the
    // exception leaves the joint with its former settings.
    CharacterJoint::Settings now = joint->Now();
    bool enableCollision = joint->LetsCollide();
    // The endings are added to the full name, so the keys read "twistLimitSpringSpring" and
    // "twistLimitSpringDamper", and likewise "lowTwistLimitLimit" below. Changing them would make
    // existing texts unreadable.
    const auto spring = [&](const std::string& key, JointLimitSpring& value) {
        exchange(key + "Spring", value.spring)(key + "Damper", value.damper);
    };
    const auto limit = [&](const std::string& key, SoftJointLimit& value) {
        exchange(key + "Limit", value.limit)(key + "Bounciness", value.bounciness)(key + "ContactDistance", value.contactDistance);
    };
    exchange.In("joint")("anchor", now.anchor)("axis", now.axis);
    exchange("autoConfigureConnectedAnchor", now.autoConfigureConnectedAnchor);
    // Tested after autoConfigureConnectedAnchor has been exchanged, so when reading, the text's
    // own value decides. The swing axis is left out together with the anchor.
    if (!now.autoConfigureConnectedAnchor || !leavesAnchorToJoint)
        exchange("connectedAnchor", now.connectedAnchor)("swingAxis", now.swingAxis);
    spring("twistLimitSpring", now.twistLimitSpring);
    limit("lowTwistLimit", now.lowTwistLimit);
    limit("highTwistLimit", now.highTwistLimit);
    spring("swingLimitSpring", now.swingLimitSpring);
    limit("swing1Limit", now.swing1Limit);
    limit("swing2Limit", now.swing2Limit);
    exchange("enableProjection", now.enableProjection)("projectionDistance", now.projectionDistance);
    exchange("projectionAngle", now.projectionAngle)("enableCollision", enableCollision)("enablePreprocessing", now.enablePreprocessing);
    // Writing ends here, so saving doesn't touch the joint.
    if (!exchange.Reads())
        return;
    joint->Set(now);
    joint->SetLetsCollide(enableCollision);
}
}
