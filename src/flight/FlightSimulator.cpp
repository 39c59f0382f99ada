/*
 * Flies an airplane with forces and eased angles, one physics step at a time. OnPhysicsStep()
 * reads altitude, attitude, throttle and axes first, then holds, rolls or flies the aircraft, and
 * applies thrust last. Contacts arrive between steps: slow wheels on a landing area add to a count
 * that the next step takes, while other contacts during the game freeze the aircraft as a crash.
 * The axes are kept in the FlightManager, where ControlSurface can read them too.
 */
#include "FlightSimulator.h"

#include "engine/audio/AudioSource.h"
#include "engine/data/Log.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/WaypointManager.h"
#include "navigation/WaypointVisual.h"
#include "vehicles/driver/PlayerInput.h"

#include <cmath>

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
const Registered<FlightSimulator> registered;
constexpr float ceiling = 2000; ///< metres

/// Turns a needle towards the angle, by the shorter way round.
void TurnNeedle(const Handle<SceneObject>& needle, float angle, float share, bool local)
{
    if (!needle)
        return;
    const Quaternion wanted = Quaternion::Euler(0, 0, angle);
    if (local)
        needle->SetLocalRotation(Nlerp(needle->LocalRotation(), wanted, share));
    else
        needle->SetRotation(Nlerp(needle->Rotation(), wanted, share));
}

// The yaw, in degrees, of the turn that takes one direction to the other.
float HeadingFrom(const Vector3& from, const Vector3& to) { return Quaternion::FromTo(from, to).EulerAngles().y; }
}

void PropellerSound::Describe(Fields<PropellerSound>& fields)
{
    fields.Add<&PropellerSound::sound, &PropellerSound::pitchMin, &PropellerSound::pitchMax, &PropellerSound::pitchMultiplier>();
}

void FlightSimulator::Describe(Fields<FlightSimulator>& fields)
{
    using F = FlightSimulator;
    fields.Base<Vehicle>()
        .Add<&F::freeRotation, &F::airplaneHaveASingleBackWheel, &F::maxLandingSpeed, &F::maxRollRotationAngle, &F::maxPitchRotationAngle,
             &F::speedMultiplier, &F::takeOffStrength, &F::yawRotationSpeed, &F::pitchAxisSpeedPRO, &F::rollAxisSpeedPRO, &F::takeoffSpeed,
             &F::straightensOnLand, &F::bankOnLand, &F::altitudeCheckLayers, &F::propellerSound, &F::rayPoint, &F::airplaneVisualModel>();
}

// What a rewind restores. Quantities that change smoothly are blended; flags, counts and the
// target are stepped, since a point halfway between two rings is no target. The crash goes through
// SetCrashed(), so that sound and visibility follow.
void FlightSimulator::DescribeState(StateFields<FlightSimulator>& state)
{
    using F = FlightSimulator;
    state.Base<Vehicle>()
        .Blended<&F::speedRelativeToMax, &F::speedTo, &F::relativeSpeed, &F::throttleVal, &F::vRot, &F::hRot, &F::turnVal, &F::torque,
                 &F::torque2, &F::additionalForce>()
        .Stepped<&F::gameState, &F::planeIsOnLand, &F::isFlying, &F::waypointsVisitedAll, &F::targetWaypoint, &F::numOfWheelsOnLand,
                 &F::IsCrashed, &F::SetCrashed>();
}

void FlightSimulator::SetCrashed(bool value)
{
    // Acts only on a change: a repeat would take a new frozen pose or start the sound again.
    if (value != freezeAirplane)
        ManageAirplaneVisual(!value);
}

Quaternion FlightSimulator::Rotation() const { return Get<RigidBody>()->Rotation(); }
void FlightSimulator::SetRotation(const Quaternion& value) { Rigidbody()->SetRotation(value); }

void FlightSimulator::SetSteeringSensitivity(float value)
{
    if (value != Vehicle::SteeringSensitivity())
        Log().Info("------------ set va; " + ToText(value));
    Vehicle::SetSteeringSensitivity(value);
    // The eighth power spreads the upper end of the scale: 1 stays 1, 0.9 becomes about 0.43 and
    // 0.5 about 0.004.
    sensitivityPower = std::pow(value, 8.0f);
}

void FlightSimulator::OnStart()
{
    manager = FlightManager::Instance();
    manager->flightSim = this;
    // The same object again, as the kind that FlightManager can send back after a crash.
    manager->aircraft = manager->flightSim;
    On(FlightManager::SteeringTypeChanged, &FlightSimulator::HandleSteeringTypeChanged);
    On(WaypointManager::Instance()->WaypointVisited, [this] { HandleWaypointVisited(); });
    On(WaypointManager::Instance()->RouteTurnedBack, &FlightSimulator::HandleWaypointVisited);
    On(manager->BreakButtonPressedEvent, [this](bool down) { isBreaking = down; });
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->EndGameAnimationStarted, [this] { isGameFinished = true; });
        On(game->GameStarted, [this] {
            levelStartInAir = false;
            isGameStarted = true;
            HandleWaypointVisited();
        });
    }
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this] { ShowUnlessCrashed(airplaneVisualModel); });
    // The force at full thrust. speedTo and relativeSpeed are forces on the same scale, and
    // speedRelativeToMax is relativeSpeed divided by this.
    speedMultiplierTemp = speedMultiplier * 500000;
    // More than 10 m above the ground means a start in flight. Without a ray point the altitude is
    // 0, so the level starts on land.
    levelStartInAir = Altitude() > 10;
    gameState = levelStartInAir ? AirplaneState::inAirSpeedUp : AirplaneState::onLandRespawnSpeedUp;
    // Set before the data are saved below, because GetAirplaneData() stores the target as the
    // position.
    targetWaypoint = startPosition = Position();
    startRotation = Rotation();
    manager->SaveAirplaneData(GetAirplaneData());
    if (propellerSound.sound)
    {
        propellerSound.sound->loop = true;
        propellerSound.sound->Play();
    }
}

void FlightSimulator::HandleSteeringTypeChanged(int index)
{
    if (index == 1 || index == 2) // 2 stands for tilting the device, but also for keys, where there is no sensor
        steeringType = index == 2 && Input().Acceleration() != Vector3() ? SteeringType::tilt : SteeringType::buttons;
}

// Works out the target afresh from the route, so it serves for a passed ring, a rewind and the
// start of the game alike. After the last ring the target is the landing place; without a marker
// it stays where it was.
void FlightSimulator::HandleWaypointVisited()
{
    const Handle<WaypointManager> route = WaypointManager::Instance();
    waypointsVisitedAll = route->VisitedAll();
    if (!waypointsVisitedAll && route->ActiveWaypoint)
        targetWaypoint = route->ActiveWaypoint->Position() + Vector3::Up() * FlightManager::aboveRing;
    else if (manager->landingPlaceMarker)
        targetWaypoint = manager->landingPlaceMarker->Position();
}

// Metres from the aircraft's origin to the ground: the ray point's own height is taken off, so a
// hit at 6.5 from a point 1.5 up gives 5. No hit counts as 0.
float FlightSimulator::Altitude() const
{
    if (!rayPoint)
        return 0;
    const Ray down{rayPoint->Position(), -Vector3::Up()};
    const auto hit = World::Current().Get<Physics>().Raycast(down, INFINITY, altitudeCheckLayers, Triggers::Ignore, Get<RigidBody>());
    return hit ? hit->distance - rayPoint->LocalPosition().y : 0;
}

float FlightSimulator::LandingSpeed() const
{
    const RigidBody& body = *Get<RigidBody>();
    const float fullSpeed = speedMultiplierTemp / (body.Mass() * body.Drag()); // where drag is as strong as thrust
    return maxLandingSpeed * fullSpeed * 3.6f;
}

AirplaneData FlightSimulator::GetAirplaneData() const { return {Rotation(), targetWaypoint, planeIsOnLand}; }

// Clears the eased angles and torques along with the axes, or the turn from before a crash would
// go on after it.
void FlightSimulator::ResetRotVal()
{
    vRot = hRot = 0;
    manager->axisHorizontal = manager->axisVertical = 0;
    torque = torque2 = {};
}

void FlightSimulator::ManageAirplaneVisual(bool enable)
{
    freezeAirplane = !enable;
    ShowUnlessCrashed(airplaneVisualModel);
    if (!enable)
    {
        // The pose to which HoldStill() returns the aircraft in each step while it is frozen.
        freezePosition = Rigidbody()->Position();
        freezeRotation = Rotation();
    }
    if (propellerSound.sound)
        enable ? propellerSound.sound->Play() : propellerSound.sound->Stop();
}

// Notes the place of the crash and, through the flag, keeps later contacts from counting until
// GoAfterRespawn().
void FlightSimulator::HoldForRespawn()
{
    respPos = Rigidbody()->Position();
    isRespawing = true;
}

void FlightSimulator::AnotherGo_airplane(const AirplaneData& saved)
{
    constexpr float lowest = 10, raised = 35;
    ResetRotVal();
    Vector3 position = startPosition;
    Quaternion rotation = startRotation;
    // Before the first ring the aircraft goes back to its start; afterwards it goes to the saved
    // point and faces the next target.
    if (manager->numberOfVisitedWaypoints > 0)
    {
        position = saved.airplanePos;
        // Keeps the respawn clear of the ground: a saved height of 8 becomes 35, while 12 stays as
        // it is.
        if (position.y < lowest || saved.wasOnLand)
            position.y = raised;
        rotation = Quaternion::Look(targetWaypoint - position);
    }
    respPos = position;
    Rigidbody()->SetPosition(position);
    SetRotation(rotation);
    throttleVal = 1;
    // Starts with about 77% of full thrust already built up, as the slow easing in Thrust() would
    // take too long to reach it.
    speedTo = relativeSpeed = speedMultiplierTemp / 1.3f;
    onLandRespawn = planeIsOnLand = saved.wasOnLand;
    isFlying = manager->numberOfVisitedWaypoints > 0;
    isRespawing = true;
}

void FlightSimulator::GoAfterRespawn()
{
    // Cleared once more, since ReadAxes() went on filling the axes during the wait.
    ResetRotVal();
    isRespawing = false;
    planeIsOnLand = onLandRespawn;
}

// Contacts

bool FlightSimulator::IsOnWheels(const Contact& contact) const
{
    const Handle<Collider> own = contact.Own();
    return own && Has(manager->wheelsLayer, own->Object().Layer());
}

bool FlightSimulator::IsWheelOnLandingArea(const Contact& contact) const
{
    // Both sides must fit: a wheel on other ground does not count, nor does another part of the
    // aircraft on the runway.
    return IsOnWheels(contact) && contact.collider && Has(manager->landingAreaLayer, contact.collider->Object().Layer());
}

void FlightSimulator::OnContactBegin(const Contact& contact)
{
    // While the aircraft is frozen or respawning, or the game is over, a contact is neither a
    // landing nor a crash.
    if (!manager || freezeAirplane || isRespawing || isGameFinished)
        return;
    const bool isSlow = !isFlying || speedRelativeToMax <= maxLandingSpeed; // rolling on the runway may be faster than touching down
    if (isSlow && IsWheelOnLandingArea(contact))
        return void(++touchingWheels);
    // Before the game starts, contacts may not count as a crash.
    if (!isGameStarted)
        return;
    // Freezes the aircraft and notes the cause first, so both are in place when
    // OnVehicleCollision() passes the crash on.
    ManageAirplaneVisual(false);
    CrashCause = WhyNoLanding(contact, IsOnWheels(contact));
    OnVehicleCollision(contact);
}

// Adds 1 for a wheel on the landing area and 0 otherwise. Lasting contacts have to be counted anew
// in each step, because OnPhysicsStep() empties the count.
void FlightSimulator::OnContactStay(const Contact& contact) { touchingWheels += manager && IsWheelOnLandingArea(contact); }

// Physics step

void FlightSimulator::OnPhysicsStep()
{
    Vehicle::OnPhysicsStep();
    // Takes the count and empties it for the next step. This comes before HoldStill() can return,
    // or counts would pile up during a pause.
    numOfWheelsOnLand = std::exchange(touchingWheels, 0);
    if (!manager || HoldStill())
        return;
    dt = GameTime().Delta();
    if (propellerSound.sound)
        propellerSound.sound->pitch =
            std::clamp(throttleVal * propellerSound.pitchMultiplier, propellerSound.pitchMin, propellerSound.pitchMax);
    // The readings from here on are taken once and shared by the methods below; ReadAxes() needs
    // the altitude, and TurnNeedles() the relative speed.
    altitude = Altitude();
    currRot = Rotation().EulerAngles();
    speedRelativeToMax = relativeSpeed / speedMultiplierTemp;
    throttleVal = PlayerInput::Instance().Throttle();
    ReadAxes();
    TurnNeedles();
    if (levelStartInAir && !isGameStarted)
        HoldStartInAir();
    if (isRespawing)
        return HoldWhileRespawning();
    // Comes after ReadAxes(), since it may cancel the pitch axis that was just read.
    FeelGround();
    if (!isGameStarted)
    {
        const Handle<GameManager> game = GameManager::Instance();
        // On land the player starts the game by opening the throttle past 0.1; in the air
        // FlightManager::StartInAir() does it.
        if (!levelStartInAir && throttleVal > 0.1f && game && game->IsLevelLoaded && !game->IsGameStarted)
            game->StartGame();
        return;
    }
    if (airplaneHaveASingleBackWheel && numOfWheelsOnLand > 0)
        HelpTail();
    // Either branch sets gameState, by which Thrust() then chooses how fast thrust changes.
    planeIsOnLand ? Roll() : Fly();
    Thrust();
}

/// Freezes the aircraft after a crash and during a pause. False if neither applies.
bool FlightSimulator::HoldStill()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!freezeAirplane && !(game && game->IsPaused()))
    {
        // Remembers the last free pose, which is the one that a later pause holds.
        freezePosition = Rigidbody()->Position();
        freezeRotation = Rotation();
        return false;
    }
    Rigidbody()->SetPosition(freezePosition);
    SetRotation(freezeRotation);
    Rigidbody()->SetVelocity({});
    Rigidbody()->SetAngularVelocity({});
    return true;
}

/// Pulling, a negative vertical axis, lifts the nose.
void FlightSimulator::ReadAxes()
{
    const PlayerInput& input = PlayerInput::Instance();
    float& horizontal = manager->axisHorizontal;
    float& vertical = manager->axisVertical;
    if (steeringType == SteeringType::tilt)
    {
        // Doubled, so a difference of 0.5 from the player's level reading already gives full
        // deflection.
        const Vector3 tilt = (Input().Acceleration() - manager->AccelerometerDefault()) * 2;
        horizontal = -input.InWorld(std::clamp(tilt.x, -1.0f, 1.0f));
        vertical = std::clamp(tilt.y, -1.0f, 1.0f);
    }
    else
    {
        horizontal = -input.InWorld(input.CyclicLeftRight());
        vertical = input.CyclicUpDown();
    }
    // The inversion comes before the ceiling test, which needs the final direction: above 2000 m
    // only pushing the nose down still works.
    vertical = manager->AsPlayerWants(vertical);
    if (altitude > ceiling)
        vertical = std::max(vertical, 0.0f);

    // Smaller deflections than 0.03 count as a released stick, for which Fly() levels the
    // aircraft.
    const bool isPushed = std::abs(horizontal) >= 0.03f || std::abs(vertical) >= 0.03f;
    // A tilted device or the on-screen stick counts as held even when centred, so the aircraft is
    // not levelled then, except in casual2.
    const bool isHeld = steeringType == SteeringType::tilt || manager->joystickIsInUse;
    useJoy = !isGameFinished && (isPushed || (isHeld && manager->flightSimulatorType != FlightSimulatorTypes::casual2));
}

void FlightSimulator::TurnNeedles() const
{
    const Vector3 forward = Rotation() * Vector3::Forward();
    TurnNeedle(manager->arrow_north, HeadingFrom(Vector3::Forward(), forward), dt * 3, false);
    if (manager->CarCamera)
        TurnNeedle(manager->arrow_compass_rot_bone, HeadingFrom(targetWaypoint - manager->CarCamera->Position(), forward), dt * 3, false);
    // The needle stands at 360 degrees at rest, 220 at half thrust and 80 at full thrust.
    TurnNeedle(manager->arrow_speedMeter, std::clamp(360 - 280 * speedRelativeToMax, 0.0f, 360.0f), dt * 3, true);
}

// Before the start the aircraft flies straight ahead at its first height and attitude; only x and
// z change.
void FlightSimulator::HoldStartInAir()
{
    constexpr float thrust = 0.7f;
    FlyAlongNose(*Rigidbody());
    tempForce = Lerp(tempForce, speedMultiplierTemp * 0.6f, dt);
    Rigidbody()->AddForce(Rotation() * Vector3::Forward() * tempForce);
    SetRotation(startRotation);
    Rigidbody()->SetPosition({Rigidbody()->Position().x, startPosition.y, Rigidbody()->Position().z});
    throttleVal = thrust;
    speedTo = speedMultiplierTemp * thrust;
    // Closes a fifth of the gap in each step, so after five steps 67% of it is gone and the flight
    // begins with thrust built up.
    relativeSpeed = Lerp(relativeSpeed, speedTo, 0.2f);
}

void FlightSimulator::HoldWhileRespawning()
{
    const bool passedRing = manager->numberOfVisitedWaypoints > 0;
    useJoy = false;
    Rigidbody()->SetPosition(passedRing ? respPos : startPosition);
    SetRotation(passedRing ? Quaternion::Look(targetWaypoint - respPos) : startRotation);
    // Without this, gravity would build up speed during the wait, to be released with the
    // aircraft.
    Rigidbody()->SetVelocity({});
    Rigidbody()->SetAngularVelocity({});
    throttleVal = 1;
    speedTo = speedMultiplierTemp * 0.8f;
    speedRelativeToMax = 0.8f;
}

void FlightSimulator::FeelGround()
{
    // Above 1 m, wheel contacts are left out, so the aircraft counts as airborne.
    if (altitude > 1)
        numOfWheelsOnLand = 0;
    planeIsOnLand = numOfWheelsOnLand >= 2;
    // Flight begins above 1 m and lasts until two wheels stand, so a small hop on the runway is
    // not judged by the landing speed.
    isFlying = !planeIsOnLand && (isFlying || altitude > 1);
    // On just two wheels and too slow to take off, the stick must not pitch the aircraft.
    if (numOfWheelsOnLand == 2 && speedRelativeToMax < takeoffSpeed)
        manager->axisVertical = 0;
}

void FlightSimulator::HelpTail()
{
    const float pitch = currRot.x;
    // Angles run from 0 to 360, so above 180 means nose up. The help ends once the nose is 10
    // degrees down.
    if (!(pitch > 180 || pitch < 10))
        return;
    float lift = 5 * speedRelativeToMax;
    // Gives way when the player pulls to take off: at a relative speed of 0.7, a full pull cuts
    // 3.5 to 0.05.
    if (manager->axisVertical < 0 && speedRelativeToMax > takeoffSpeed)
        lift /= -manager->axisVertical * 70;
    Rigidbody()->AddLocalTorque({lift, 0, 0}, ForceMode::Acceleration);
}

/// Steers on the ground.
void FlightSimulator::Roll()
{
    float& horizontal = manager->axisHorizontal;
    const float vertical = manager->axisVertical;
    // Pushing the stick forward switches off steering on the ground.
    if (vertical > 0)
        horizontal = 0;
    hRot = 0;
    gameState = PhaseOf(true, speedTo, relativeSpeed, gameState);

    const float speed = speedRelativeToMax;
    // Also keeps the division below away from a speed near 0.
    if (speed < 0.01f || horizontal == 0)
        turnVal = Lerp(turnVal, 0.0f, dt * straightensOnLand);
    else
        turnVal = Lerp(turnVal, -horizontal / speed, speed > takeoffSpeed + 0.2f ? speed * dt * 0.5f : speed * dt / 3);
    // Degrees in one step. Slow rolling asks for sharp turns, such as 1 / 0.2 = 5, so this limit
    // is what bounds them.
    turnVal = std::clamp(turnVal, -0.25f, 0.25f);
    if (turnVal != 0 && speed > 0.01f)
        SetRotation(Rotation() * Quaternion::Euler(0, turnVal, 0));

    // Only past the take-off speed does pulling raise the nose; until then the aircraft stays on
    // its wheels.
    if (speed > takeoffSpeed && vertical < 0)
    {
        torque = {Lerp(torque.x, vertical * 10 * takeOffStrength, dt * 5), 0, 0};
        Rigidbody()->AddLocalTorque(torque, ForceMode::Acceleration);
    }
}

void FlightSimulator::Fly()
{
    gameState = PhaseOf(false, speedTo, relativeSpeed, gameState);
    // With the stick released the aircraft rights itself, whichever simulator type is chosen.
    if (!useJoy)
        Level();
    else if (manager->flightSimulatorType == FlightSimulatorTypes::casual1)
        SteerCasual1();
    else if (manager->flightSimulatorType == FlightSimulatorTypes::casual2)
        SteerCasual2();
    else
        SteerPro();
    // Has to come between steering, which sets the torque, and TurnByBank(), which applies it in
    // the pro type.
    if (!freeRotation)
        LimitAttitude();
    TurnByBank();
    Sink();
}

// The stick sets angles, not turning speeds: half deflection aims at 45 degrees. The heading is
// kept here, as TurnByBank() changes it.
void FlightSimulator::SteerCasual1()
{
    hRot = Lerp(hRot, manager->axisHorizontal * 90, Follow(10));
    vRot = Lerp(vRot, manager->axisVertical * 90, Follow(0.5f));
    SetRotation(Nlerp(Rotation(), Quaternion::Euler(vRot, currRot.y, hRot), dt));
}

void FlightSimulator::SteerCasual2()
{
    const float bank = std::abs(SignedAngle(currRot.z));
    // The steeper the present bank, the more is allowed, so a steep turn builds up in stages. Near
    // the ground the second limit rules: with bankOnLand at 10, a height of 5 m allows 40 degrees.
    const float mostBank = std::min(bank < 20 ? 60.0f : bank < 40 ? 70.0f : bank < 60 ? 80.0f : 90.0f, bankOnLand + altitude * 6);
    hRot = Lerp(hRot, manager->axisHorizontal * mostBank, Follow(10));
    const float vertical = manager->axisVertical;
    // The range of pitch widens with height. From 20 m up, 8 degrees are taken off, so a centred
    // stick holds the nose slightly up, at −8.
    const float pitch = altitude < 5 ? vertical * 30 : altitude < 15 ? vertical * 50 : altitude < 20 ? vertical * 65 : vertical * 80 - 8;
    vRot = Lerp(vRot, pitch, Follow(0.5f));
    // Easing only creeps towards 0, so tiny angles are cut off.
    for (float* angle : {&hRot, &vRot})
        if (std::abs(*angle) < 0.1f)
            *angle = 0;
    torque = Lerp(torque, Vector3(), dt * 20);
    SetRotation(Nlerp(Rotation(), Quaternion::Euler(vRot, currRot.y, hRot), dt));
}

// Sets turning forces instead of angles, gentler and slower to respond near the ground;
// TurnByBank() applies them to the body.
void FlightSimulator::SteerPro()
{
    const bool isLow = altitude <= 5;
    const float gentle = isLow ? 0.7f : 1;
    const float pitch = manager->axisVertical * pitchAxisSpeedPRO * gentle, roll = manager->axisHorizontal * rollAxisSpeedPRO * gentle;
    torque.x = Lerp(torque.x, pitch, Follow(altitude > 15 ? 15 : isLow ? 5 : 10));
    torque.z = Lerp(torque.z, roll, Follow(altitude > 15 ? 20 : isLow ? 5 : 10));
}

/// Quickly out of a bank, slowly out of a climb.
void FlightSimulator::Level()
{
    hRot = Lerp(hRot, 0.0f, Follow(10));
    // Follows the real pitch, so the casual types take over from there without a jump when the
    // stick is used again.
    vRot = SignedAngle(currRot.x);
    const Quaternion upright = Nlerp(Rotation(), Quaternion::Euler(currRot.x, currRot.y, 0), dt * 0.8f);
    SetRotation(Nlerp(upright, Quaternion::Euler(0, currRot.y, currRot.z), dt * 0.3f));
    torque = Lerp(torque, Vector3(), dt * 20);
}

void FlightSimulator::LimitAttitude()
{
    // The limit begins at 70% of the set angle: with 60 degrees, from 42 on.
    constexpr float held = 0.7f;
    const float pitch = SignedAngle(currRot.x), roll = SignedAngle(currRot.z);
    // Acts only if stick and angle have the same sign, that is, if the player steers further out;
    // steering back stays free. Pitch fades out, while roll is cut at once.
    if (std::abs(pitch) > float(maxPitchRotationAngle) * held && manager->axisVertical * pitch > 0)
        torque.x = Lerp(torque.x, 0.0f, dt * 30);
    if (std::abs(roll) > float(maxRollRotationAngle) * held && manager->axisHorizontal * roll > 0)
        torque.z = 0;
}

void FlightSimulator::TurnByBank()
{
    const bool isPro = manager->flightSimulatorType == FlightSimulatorTypes::pro;
    const float bank = SignedAngle(currRot.z);
    // Below 2.2 degrees of bank the aircraft does not turn, so a slight tilt lets it fly straight.
    const bool turns = std::abs(bank) >= 2.2f;
    // Yaw grows with the bank: at 30 degrees its size is 0.9 times yawRotationSpeed, or 0.3 times
    // in the pro type.
    torque2.y = Lerp(torque2.y, turns ? -bank * (isPro ? 0.01f : 0.03f) * yawRotationSpeed : 0, dt * (turns ? 5 : 10));
    if (isPro)
        Rigidbody()->AddLocalTorque(torque, ForceMode::Acceleration);
    // Applied in world axes, unlike the steering torque, so the turn stays about the vertical in a
    // bank.
    Rigidbody()->AddTorque(torque2, ForceMode::Acceleration);
}

/// At low speed the aircraft sinks; near the ground it gets extra lift.
void FlightSimulator::Sink()
{
    if (speedRelativeToMax < 0.5f && altitude > 0.3f)
    {
        // The slower, the stronger: above 5 m, a relative speed of 0.4 gives 20 / 0.4 = 50. The
        // lower bound of 0.1 keeps the result finite at a standstill.
        const float sink = (altitude > 5 ? 20.0f : 40.0f) / std::clamp(speedRelativeToMax, 0.1f, 1.0f);
        additionalForce = Lerp(additionalForce, Vector3::Up() * -sink, dt * 0.5f);
    }
    else if (altitude > 0.5f && altitude < 10)
        additionalForce = Lerp(additionalForce, Vector3::Up() * (30 * speedRelativeToMax), dt);
    else
        additionalForce = Lerp(additionalForce, Vector3(), dt * 10);
    Rigidbody()->AddForce(additionalForce, ForceMode::Acceleration);
}

void FlightSimulator::Thrust()
{
    // On the ground the player's brake works too.
    const bool brakes = isBreaking || (planeIsOnLand && PlayerInput::Instance().Brakes() > 0);
    // Share of the gap closed per second. The brake matters only while thrust falls on the ground,
    // where it raises 0.4 to 1; with the throttle asking for more, it changes nothing here.
    const float rate = gameState == AirplaneState::inAirSpeedDown           ? 0.15f
                       : gameState != AirplaneState::onLandRespawnSpeedDown ? 0.1f
                       : brakes                                             ? 1
                                                                            : 0.4f;
    speedTo = throttleVal * speedMultiplierTemp;
    // In the air the wanted thrust stays at a third or more, even with the throttle closed.
    if (!planeIsOnLand)
        speedTo = std::max(speedTo, speedMultiplierTemp / 3);
    relativeSpeed = Lerp(relativeSpeed, speedTo, dt * rate);
    // The engine stops pushing only when both thrust and throttle are below a tenth, so the
    // aircraft can come to rest on the runway.
    if (speedRelativeToMax >= 0.1f || throttleVal >= 0.1f)
        Rigidbody()->AddForce(Rotation() * Vector3::Forward() * relativeSpeed);
    FlyAlongNose(*Rigidbody());
    // Repeated in each step on the ground after the last ring, which does no harm, as it only sets
    // the monitor's flag.
    if (planeIsOnLand && waypointsVisitedAll)
        manager->FinishLevelWithSuccess();
}
}
