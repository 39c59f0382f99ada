/*
 * Lets a developer tune a car while it drives. OnUpdate first makes sure that the cached handles
 * belong to the selected car, then reads the keys and runs the methods that switch aids off for a
 * while or turn a stranded car upright. OnGui draws the chosen tab, whose rows edit the car's
 * values and set changed; after a change the drivetrain and dynamics are updated. These methods
 * share the flags in CarController, so Launch and WatchHandbrake each note what they switched off
 * themselves.
 */
#include "SettingsMenu.h"

#include "AerodynamicResistance.h"
#include "Arcader.h"
#include "CarDamage.h"
#include "CarDamageBones.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/physics/RigidBody.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SettingsMenu> registered;
// The order must match that of shown in OnGui, since one index picks both the caption and the
// method.
constexpr const char* tabs[] = {"Engine", "Transmission", "Suspensions", "Brakes", "Tires", "Body", "Assistance"};
constexpr float left = 20, top = 120, width = 420, height = 26; ///< pixels
constexpr float aidsReturn = 2.5f, liesFor = 2;                 ///< seconds
}

void SettingsMenu::Describe(Fields<SettingsMenu>& fields) { fields.Add<&SettingsMenu::selectedCar, &SettingsMenu::isEnabled>(); }

// Gathers the parts of a newly selected car and starts the timers afresh. It must run before the
// methods below, which use carDynamics, drivetrain and carController without a check.
void SettingsMenu::Bind()
{
    bound = selectedCar;
    carDynamics = bound->Get<CarDynamics>();
    drivetrain = bound->Get<Drivetrain>();
    carController = carDynamics->carController;
    arcader = bound->FindBelow<Arcader>();
    if (arcader)
        arcader->SetEnabled(false);
    drivetrain->engineTorqueFromFile = false;
    // Launch replaces the car's own value while shift is held and restores it from here.
    engageRPM = drivetrain->engageRPM;
    launches = false;
    handbrakeTime = rollOverTime = 0;
}

void SettingsMenu::OnUpdate()
{
    if (!selectedCar)
        return;
    if (selectedCar != bound)
        Bind();
    HandleKeys();
    // Comes before WatchHandbrake: when shift is let go with the handbrake still pulled, the ESP
    // given back here is switched off again in the same frame.
    Launch();
    WatchHandbrake();
    WatchRollOver();
}

void SettingsMenu::HandleKeys()
{
    const InputSource& input = Input();
    if (input.WentUp(Key::B))
    {
        Log().Info("PRESS B");
        isEnabled = !isEnabled;
    }
    if (input.WentUp(Key::G))
        for (const Handle<Wheel>& wheel : carDynamics->axles->allWheels)
            wheel->showForces = !wheel->showForces;
    if (input.WentDown(Key::F1))
        GameTime().SetScale(GameTime().Scale() == 1 ? 0.05f : 1);
    if (!input.WentDown(Key::R))
        return;
    if (!input.IsHeld(Key::LeftShift))
        return SetUpright();
    if (const Handle<CarDamage> damage = bound->Get<CarDamage>())
        damage->repair = true;
    if (const Handle<CarDamageBones> damage = bound->Get<CarDamageBones>())
        damage->repair = true;
}

void SettingsMenu::SetUpright()
{
    RigidBody& body = *carDynamics->body;
    // Keeps the heading but drops pitch and roll, and lifts the car by 3. Without the zeros below,
    // its old speed and spin would carry on in the air.
    bound->SetPose(bound->Position() + Vector3::Up() * 3, Quaternion::Euler(0, bound->EulerAngles().y, 0));
    body.SetVelocity({});
    body.SetAngularVelocity({});
}

void SettingsMenu::Launch()
{
    const bool held = Input().IsHeld(Key::LeftShift);
    // Acts just on the press and the release. Repeating the exchange during the hold would
    // overwrite TCSChanged and ESPChanged with false, and the aids would stay off.
    if (held == launches)
        return;
    launches = held;
    drivetrain->engageRPM = held ? drivetrain->maxPowerRPM : engageRPM;
    if (held)
    {
        TCSChanged = std::exchange(carController->TCS, false);
        ESPChanged = std::exchange(carController->ESP, false);
        return;
    }
    carController->TCS |= TCSChanged;
    carController->ESP |= ESPChanged;
}

void SettingsMenu::WatchHandbrake()
{
    const bool pulled = carController->handbrakeInput != 0;
    // The time runs from the pull, through the release, until steering assistance and ESP return.
    // After a pull of 1 s they come back 1.5 s after the release, after one of 3 s at once. ABS
    // doesn't wait.
    if (pulled || handbrakeTime > 0)
        handbrakeTime += GameTime().Delta();
    if (pulled)
    {
        // From the second frame on the exchange normally gives false, so the OR keeps what the
        // first frame found.
        steerAssistanceStateChanged |= std::exchange(carController->steerAssistance, false);
        ESPStateChanged |= std::exchange(carController->ESP, false);
        ABSStateChanged |= std::exchange(carController->ABS, false);
        if (drivetrain->autoClutch)
            drivetrain->clutch.SetClutchPosition(0);
        return;
    }
    carController->ABS |= std::exchange(ABSStateChanged, false);
    if (handbrakeTime < aidsReturn)
        return;
    carController->steerAssistance |= std::exchange(steerAssistanceStateChanged, false);
    carController->ESP |= std::exchange(ESPStateChanged, false);
    handbrakeTime = 0;
}

void SettingsMenu::WatchRollOver()
{
    // One wheel in the air is enough, so a car that leans on something at rest counts too. Moving
    // faster than 1 sets the time back to 0.
    const bool lies = !carDynamics->AllWheelsOnGround() && Length(carDynamics->body->Velocity()) <= 1;
    rollOverTime = lies ? rollOverTime + GameTime().Delta() : 0;
    if (rollOverTime < liesFor)
        return;
    rollOverTime = 0;
    SetUpright();
}

void SettingsMenu::OnGui()
{
    if (!isEnabled || !bound)
        return;
    Gui& gui = Gui::Current();
    constexpr void (SettingsMenu::* shown[])() = {
        &SettingsMenu::EngineTab, &SettingsMenu::TransmissionTab, &SettingsMenu::SuspensionsTab, &SettingsMenu::BrakesTab,
        &SettingsMenu::TiresTab,  &SettingsMenu::BodyTab,         &SettingsMenu::AssistanceTab};
    // Four buttons a row: the sixth tab, i = 5, lies at x = 20 + 105 = 125 and y = 120 + 26 = 146.
    for (int i = 0; i < int(std::size(tabs)); ++i)
        if (gui.Button({left + float(i % 4) * 105, top + float(i / 4) * height, 103, height - 2}, tabs[i]))
            GridInt = i;
    // The tab buttons fill rows 0 and 1, so the tab's first line starts at y = 120 + 6 + 2 * 26 =
    // 178.
    row = 2;
    changed = false;
    (this->*shown[GridInt])();
    if (!changed)
        return;
    drivetrain->CalcValues(1, false);
    carDynamics->SetWheelsParams();
    carDynamics->SetBrakes();
    carDynamics->SetTiresType();
}

Rect SettingsMenu::NextRow() { return {left, top + 6 + float(row++) * height, width, height - 2}; }

void SettingsMenu::Slider(const std::string& name, float& value, const char* unit, float step)
{
    Gui& gui = Gui::Current();
    const Rect at = NextRow();
    gui.Box({at.x, at.y, at.width - 70, at.height}, name + "   " + ToText(value) + " " + unit);
    // Without a step the change follows the present value: 200 goes up to 220, and from there down
    // to 198, not 200. A value of 0 doesn't move. The absolute value keeps + going up for negative
    // ones.
    const float change = step != 0 ? step : std::abs(value) * 0.1f;
    const float before = value;
    if (gui.Button({at.x + at.width - 66, at.y, 31, at.height}, "-"))
        value -= change;
    if (gui.Button({at.x + at.width - 33, at.y, 31, at.height}, "+"))
        value += change;
    changed |= value != before;
}

void SettingsMenu::Switch(const std::string& name, bool& value)
{
    if (!Gui::Current().Button(NextRow(), name + (value ? ": on" : ": off")))
        return;
    value = !value;
    changed = true;
}

template <class E>
void SettingsMenu::Choice(const std::string& name, E& value, int count)
{
    if (!Gui::Current().Button(NextRow(), name + ": " + NameOf(value)))
        return;
    // Wraps from count - 1 to 0, so the values must run from 0 without gaps.
    value = E((int(value) + 1) % count);
    changed = true;
}

void SettingsMenu::EngineTab()
{
    Slider("Power multiplier", drivetrain->powerMultiplier, "x", 0.1f);
    Slider("Maximum power", drivetrain->maxPower, "CV");
    Slider("at", drivetrain->maxPowerRPM, "RPM", 100);
    Slider("Maximum torque", drivetrain->maxTorque, "Nm");
    Slider("at", drivetrain->maxTorqueRPM, "RPM", 100);
    Slider("Engine friction", drivetrain->engineFrictionFactor, "", 0.05f);
    Slider("Engine inertia", drivetrain->engineInertia);
    Switch("Rev limiter", drivetrain->revLimiter);
    Switch("Can stall", drivetrain->canStall);
}

void SettingsMenu::TransmissionTab()
{
    // Edits a copy, because a new type of drive goes through SetTransmission instead of straight
    // into the field.
    Drivetrain::Transmissions drive = drivetrain->transmission;
    Choice("Type of drive", drive, 4);
    if (drive != drivetrain->transmission)
        drivetrain->SetTransmission(drive);
    Slider("Differential lock", drivetrain->differentialLockCoefficient, "%", 5);
    Slider("Final drive ratio", drivetrain->finalDriveRatio);
    // A ratio of 0 gets no row. Names count from neutral: with neutral at index 1, index 0 is Gear
    // -1 and index 2 is Gear 1.
    for (int gear = 0; gear < int(drivetrain->gearRatios.size()); ++gear)
        if (drivetrain->gearRatios[gear] != 0)
            Slider("Gear " + ToText(gear - drivetrain->neutral), drivetrain->gearRatios[gear]);
}

void SettingsMenu::SuspensionsTab()
{
    for (const auto& [end, axle] : {std::pair{"Front ", &carDynamics->axles->frontAxle}, {"Rear ", &carDynamics->axles->rearAxle}})
    {
        const std::string name = end;
        Slider(name + "travel", axle->suspensionTravel, "m", 0.01f);
        Slider(name + "stiffness", axle->suspensionRate, "N/m");
        Slider(name + "bump", axle->bumpRate, "Ns/m");
        Slider(name + "rebound", axle->reboundRate, "Ns/m");
        Slider(name + "anti-roll bar", axle->antiRollBarRate, "N/m", 500);
        Slider(name + "camber", axle->camber, "degrees", 0.5f);
        Slider(name + "steering", axle->maxSteeringAngle, "degrees", 1);
    }
}

void SettingsMenu::BrakesTab()
{
    Slider("Front brakes", carDynamics->axles->frontAxle.brakeFrictionTorque, "Nm", 50);
    Slider("Rear brakes", carDynamics->axles->rearAxle.brakeFrictionTorque, "Nm", 50);
    Slider("Balance to the front", carDynamics->frontRearBrakeBalance, "", 0.05f);
    Slider("Front handbrake", carDynamics->axles->frontAxle.handbrakeFrictionTorque, "Nm", 50);
    Slider("Rear handbrake", carDynamics->axles->rearAxle.handbrakeFrictionTorque, "Nm", 50);
}

void SettingsMenu::TiresTab()
{
    for (const auto& [end, axle] : {std::pair{"Front ", &carDynamics->axles->frontAxle}, {"Rear ", &carDynamics->axles->rearAxle}})
    {
        const std::string name = end;
        Slider(name + "grip ahead", axle->forwardGripFactor, "", 0.02f);
        Slider(name + "grip sideways", axle->sidewaysGripFactor, "", 0.02f);
        Slider(name + "pressure", axle->tiresPressure, "kPa", 10);
        Choice(name + "tyres", axle->tires, int(Tires::superbike_front)); // those before are a car's
    }
}

void SettingsMenu::BodyTab()
{
    float weight = carDynamics->body->Mass();
    Slider("Weight", weight, "kg");
    // OnGui clears changed before the tab, so here it can come from the weight alone. A row put
    // above this one would set the mass too.
    if (changed)
        carDynamics->body->SetMass(weight);
    Vector3 middle = carDynamics->centerOfMass->LocalPosition();
    Slider("Centre of mass, height", middle.y, "m", 0.05f);
    Slider("Centre of mass, forward", middle.z, "m", 0.05f);
    carDynamics->centerOfMass->SetLocalPosition(middle);
    if (const Handle<AerodynamicResistance> air = bound->Get<AerodynamicResistance>())
    {
        Slider("Drag coefficient", air->Cx);
        Slider("Drag area", air->Area, "m2");
    }
}

// Shows the aids as they are now, even while shift or the handbrake keeps them off. With the
// handbrake pulled, an ABS or ESP switched on here goes off again in the next update.
void SettingsMenu::AssistanceTab()
{
    Switch("Anti-lock braking", carController->ABS);
    Switch("Traction control", carController->TCS);
    Switch("Stability control", carController->ESP);
    Switch("Steering assistance", carController->steerAssistance);
    if (arcader)
    {
        bool helps = arcader->IsEnabled();
        Switch("Arcade mode", helps);
        arcader->SetEnabled(helps);
    }
    Switch("Automatic transmission", drivetrain->automatic);
    Switch("Automatic clutch", drivetrain->autoClutch);
    Switch("Automatic reverse", drivetrain->autoReverse);
    Slider("Steering time", carController->steerTime, "s", 0.01f);
    Slider("Steering release time", carController->steerReleaseTime, "s", 0.01f);
}
}
