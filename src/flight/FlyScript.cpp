/*
 * Turns stick and throttle into rotation and forward force on a rigid body once per physics step,
 * and judges contacts as landing or crash. A step reads the input and measures speed, settles
 * flight, brake and ground state, then steers or levels out, applies thrust and refreshes the
 * displays. The contact callbacks set planeIsOnLand, from which the step derives isFlying; these
 * two flags decide how it steers, when it is held still and whether a touchdown counts. A crash is
 * passed on through the Vehicle on the same object. While crashed or held for a respawn, the step
 * only keeps the body still.
 */
#include "FlyScript.h"

#include "BreakButton.h"
#include "FlightManager.h"
#include "LandingGearAnimation.h"
#include "engine/math/Approach.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/WaypointManager.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;
using Trevalo::Waypoints::Waypoint;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
const Registered<FlyScript, AirPlaneDestroyCollider> registered;
// With shownSpeed at 2 this is 90 m/s. Below it the controls respond more slowly and the nose
// drops a little.
constexpr float slow = 180;                  ///< as displayed
constexpr Freeze rolling = Freeze::Rotation; // code sets the rotation: sliding wheels would turn it
constexpr Freeze standing = Freeze::Position | rolling;

void ShowMessage(const char* text, const MessageDisplayManager::Options& options = {})
{
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->DisplayMessage(text, options);
}
}

void Describe(Names<AirPlaneDestroyCollider::ColliderTypes>& names)
{
    using enum AirPlaneDestroyCollider::ColliderTypes;
    names.Add<wheels, airPlane>();
}

void AirPlaneDestroyCollider::Describe(Fields<AirPlaneDestroyCollider>& fields) { fields.Add<&AirPlaneDestroyCollider::colliderType>(); }

void FlyScript::Describe(Fields<FlyScript>& fields)
{
    using F = FlyScript;
    fields.Add<&F::steeringSensitivity, &F::speedMultiple, &F::maxSpeed, &F::roadLayer, &F::landingSpeed, &F::shownSpeed, &F::trailHeight,
               &F::trailSpeed, &F::speedIndicator, &F::altitudeIndicator, &F::arrowPP, &F::look, &F::centerOfMass>();
}

void FlyScript::DescribeState(StateFields<FlyScript>& state)
{
    using F = FlyScript;
    // Speed, throttle and angles are left out because OnPhysicsStep works them out afresh. The
    // crash flag goes through its setter, so that setting it also updates the visible model.
    state
        .Blended<&F::relativeSpeed, &F::speedTo, &F::vRot, &F::hRot, &F::vChange, &F::time2, &F::time3, &F::goBackXtime, &F::turnVal,
                 &F::torque>()
        .Stepped<&F::gameState, &F::planeIsOnLand, &F::isFlying, &F::isBreaking, &F::IsCrashed, &F::SetCrashed>();
}

Handle<FlyScript> FlyScript::Instance() { return World::Current().Find<FlyScript>(); }

void FlyScript::OnCreate()
{
    body = Get<RigidBody>();
    if (centerOfMass)
        body->SetCenterOfMass(centerOfMass->LocalPosition());
    body->SetInertiaRotation({});
    // Set by hand, so the handling doesn't depend on the shape of the colliders. The y value
    // governs how strongly the yaw torque from SteerInAir acts.
    body->SetInertiaTensor({50000, 20000, 30000});
}

void FlyScript::OnStart()
{
    body->SetFrozen(standing);
    // Serves twice: as the place to restart before the first ring, and as the height from which
    // isFlying is judged.
    startPosition = body->Position();
    startRotation = body->Rotation();
    if (const Handle<FlightManager> flight = FlightManager::Instance())
        flight->aircraft = Handle<FlyScript>(this);
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this] { ShowUnlessCrashed(look); });
    if (const Handle<Vehicle> vehicle = Get<Vehicle>())
        vehicle->cancollide = false; // this class decides what counts as a crash
    // Unlike the flight manager, recorder and game manager here, the WaypointManager isn't
    // checked, so the level must have one.
    On(WaypointManager::Instance()->WaypointVisited,
       [this](Waypoint& waypoint, bool) { HandleWaypointVisited(waypoint.Index, int(WaypointManager::Instance()->Waypoints.size())); });
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameStarted, [] { ShowMessage(MiscTexts::landSlowly); });
}

void FlyScript::HandleWaypointVisited(int index, int count) const
{
    if (index == 0)
        LandingGearAnimation::ShowHideLandingGear(LandingGearState::isHide);
    // On a route with a single ring both branches run, and the gear ends up shown because this one
    // comes last.
    if (index + 1 != count)
        return;
    LandingGearAnimation::ShowHideLandingGear(LandingGearState::isShow);
    ShowMessage(MiscTexts::land, {.style = MessageStyle::Warning, .duration = 6});
}

void FlyScript::BreakAirplane()
{
    breakButtonEvent.Raise();
    // Pressed in flight, this has no lasting effect: OfferBrake clears it in the next step.
    isBreaking = true;
}

// Contacts

bool FlyScript::IsOnWheels(const Contact& contact)
{
    const Handle<Collider> own = contact.Own();
    const Handle<AirPlaneDestroyCollider> kind = own ? own->Get<AirPlaneDestroyCollider>() : nullptr;
    return kind && kind->colliderType == AirPlaneDestroyCollider::ColliderTypes::wheels;
}

bool FlyScript::CanAirPlaneCrash(const Contact& contact) const
{
    const bool isOnRunway = IsOnWheels(contact) && contact.object && contact.object->Layer() == roadLayer;
    // Uses the speed measured in the latest physics step. With the defaults, 84 m/s shows as 168
    // and is a landing; 85 m/s shows as 170 and already crashes.
    return !isOnRunway || speedAirPlane >= landingSpeed;
}

/// Reports a crash like any vehicle's. FlightManager then shows the explosion, unless the player rewinds.
void FlyScript::ExploseionAiplane(const Contact& contact)
{
    // Comes first because it sets isCrashed, which makes OnContactBegin ignore further contacts of
    // the same crash. The cause must also be stored before the event is raised, so that its
    // listeners can read it.
    ManageAirplaneVisual(false);
    Vehicle& vehicle = *Get<Vehicle>();
    vehicle.CrashCause = WhyNoLanding(contact, IsOnWheels(contact));
    vehicle.VehicleCollision.Raise(contact);
}

void FlyScript::OnContactBegin(const Contact& contact)
{
    if (isCrashed || isRespawning)
        return;
    planeIsOnLand = contact.object && contact.object->Layer() == roadLayer;
    const Handle<GameManager> game = GameManager::Instance();
    // Touching the runway without having flown, as at the start or after a hop, is ignored at any
    // speed.
    const bool counts = game && game->GameState() == GameState::Playing && !(planeIsOnLand && !isFlying);
    if (counts && CanAirPlaneCrash(contact))
        ExploseionAiplane(contact);
}

void FlyScript::OnContactStay(const Contact& contact)
{
    planeIsOnLand = planeIsOnLand || (contact.object && contact.object->Layer() == roadLayer);
}
// One wheel may lift while another still rolls; the next OnContactStay with the runway sets the
// flag again.
void FlyScript::OnContactEnd(const Contact&) { planeIsOnLand = false; }

// After a crash

void FlyScript::ManageAirplaneVisual(bool enable)
{
    isCrashed = !enable;
    ShowUnlessCrashed(look);
}

void FlyScript::AnotherGo_airplane(const AirplaneData& saved)
{
    const FlightManager& flight = *FlightManager::Instance();
    const WaypointManager& route = *WaypointManager::Instance();
    // Before the first ring the aircraft goes back to its start, standing with no thrust. Later it
    // resumes at the saved place, facing the next ring or the landing marker, with 80% thrust
    // (1,600,000 of 2,000,000) and isFlying set, so that its next touchdown counts.
    const bool passedRing = flight.numberOfVisitedWaypoints > 0;
    const Vector3 next = route.VisitedAll() ? flight.landingPlaceMarker->Position() : route.ActiveWaypoint->Position();
    body->SetPosition(passedRing ? saved.airplanePos : startPosition);
    body->SetRotation(passedRing ? Quaternion::Look(next - saved.airplanePos) : startRotation);
    planeIsOnLand = !passedRing;
    isFlying = passedRing;
    isBreaking = false;
    relativeSpeed = passedRing ? speedMultiple * 0.8f : 0;
    vRot = hRot = vChange = turnVal = torque = 0;
}

// Physics step

void FlyScript::OnPhysicsStep()
{
    if (isCrashed || isRespawning)
    {
        // HoldOnGround replaces this freeze in the first step after the aircraft is released.
        body->SetFrozen(Freeze::All);
        body->SetVelocity({}); // a frozen body keeps its velocity
        body->SetAngularVelocity({});
        wingTrails = false;
        return;
    }
    dt = GameTime().Delta();
    const PlayerInput& input = PlayerInput::Instance();
    const Handle<WaypointManager> route = WaypointManager::Instance();
    throttleVal = input.Throttle();
    hAxisRotZ = -input.InWorld(input.CyclicLeftRight());
    const Handle<FlightManager> flight = FlightManager::Instance();
    vAxisRotX = flight ? flight->AsPlayerWants(input.CyclicUpDown()) : input.CyclicUpDown();
    angles = body->Rotation().EulerAngles();
    // Only motion along the nose counts, so sinking or sliding sideways doesn't raise the speed.
    speedAirPlane = std::abs(Dot(body->Velocity(), body->Rotation() * Vector3::Forward())) * shownSpeed;
    if (arrowPP && route->ActiveWaypoint)
        arrowPP->SetForward(route->ActiveWaypoint->Position() - Position());
    // Starting at height 10, it becomes true above 11 and then stays true even lower down, until
    // the runway is touched. The old value reveals the moment of landing.
    const bool wasFlying = std::exchange(isFlying, !planeIsOnLand && (isFlying || Position().y > startPosition.y + 1));
    if (wasFlying && !isFlying && route->VisitedAll())
    {
        const Handle<Levels::GameFinishMonitor> square = GameManager::Instance()->FinishMonitor;
        // A negative product means that the square lies behind the nose.
        const bool isPast = square && Dot(square->Position() - Position(), body->Rotation() * Vector3::Forward()) < 0;
        ShowMessage(isPast ? "Too far! Take off again" : "Roll into the yellow square", {.style = MessageStyle::Warning, .duration = 4});
    }
    // Must run before HoldOnGround, which reads the isBreaking flag that this may clear.
    OfferBrake();

    HoldOnGround();
    // Thrust runs later, so speedTo and relativeSpeed are still those of the previous step.
    gameState = PhaseOf(planeIsOnLand, speedTo, relativeSpeed, gameState);
    std::abs(hAxisRotZ) > 0.05f || std::abs(vAxisRotX) > 0.05f ? Steer() : LevelOut();
    Thrust();
    wingTrails = std::abs(hAxisRotZ) > 0.8f && Position().y > trailHeight && Length(body->Velocity()) > trailSpeed;
    FlyAlongNose(*body);
    Show();
}

/// Shows the brake button from the landing until it is pressed.
void FlyScript::OfferBrake()
{
    isBreaking = isBreaking && !isFlying; // who takes off again has another landing before him
    const bool offers = planeIsOnLand && !isBreaking && WaypointManager::Instance()->VisitedAll();
    // The button is told only when the answer changes, not in every step.
    if (std::exchange(offersBrake, offers) != offers)
        BreakButton::SetShown(offers);
}

void FlyScript::HoldOnGround()
{
    // Stands still when almost stopped with the throttle closed, or when braking has used up the
    // thrust. Opening the throttle ends the first case, otherwise the frozen position would
    // prevent any take-off.
    const bool stands = (speedAirPlane < 3 && throttleVal <= 0.01f) || (isBreaking && relativeSpeed < 1);
    const Freeze wanted = stands && planeIsOnLand ? standing : planeIsOnLand ? rolling : Freeze::None;
    if (body->Frozen() != wanted)
        body->SetFrozen(wanted);
}

void FlyScript::RotateTowards(const Vector3& to, float mostDegrees)
{
    // The qualifier is needed: inside the class the plain name finds this method, not the engine's
    // function.
    body->SetRotation(engine::RotateTowards(body->Rotation(), Quaternion::Euler(to), mostDegrees));
}

void FlyScript::Steer()
{
    goBackXtime = 0;
    if (speedAirPlane < 3)
        hAxisRotZ = 0;
    const bool slowsDown = relativeSpeed > speedTo;
    if (planeIsOnLand && speedAirPlane <= 120)
        vRot = 0;
    else
    {
        const bool isQuick = speedAirPlane >= slow || slowsDown;
        const float rate = dt * steeringSensitivity;
        // Full stick aims at 25 degrees of pitch and 39 of bank. With dt 0.02 and sensitivity 1, a
        // quick step covers 2% of the gap; a slow one covers a third of that for pitch and two
        // thirds for bank.
        vRot = Lerp(vRot, vAxisRotX * 25 + vChange, isQuick ? rate : rate / 3);
        hRot = Lerp(hRot, hAxisRotZ * 39, isQuick ? rate : rate / 1.5f);
    }
    if (speedAirPlane < slow && gameState == AirplaneState::inAirSpeedDown)
    {
        if (vRot < 3)
            vRot = Lerp(vRot, 3.0f, dt * steeringSensitivity);
        const float height = Position().y;
        // Close to the ground the extra nose-down pitch shrinks to 3 and then 1 degree, and adapts
        // ten times faster, so that the aircraft flattens out before touchdown.
        vChange = Lerp(vChange, height < 3 ? 1 : height < 15 ? 3 : std::abs(vAxisRotX * 25), dt * (height < 15 ? 5 : 0.5f));
    }
    else
        vChange = Lerp(vChange, 0.0f, dt * 0.1f);
    if (speedAirPlane <= 1)
        return;
    if (!planeIsOnLand)
        return SteerInAir();
    hRot = 0; // otherwise a hop would tip the aircraft onto one wheel
    RotateTowards({vRot * 0.8f, angles.y, 0}, dt * 10);
    // Gathers slowly, step by step. Holding full stick approaches a yaw of 0.02 degrees per step.
    turnVal = Lerp(turnVal, hAxisRotZ, 0.005f);
    body->SetRotation(body->Rotation() * Quaternion::Euler(0, -turnVal * 0.02f, 0));
}

void FlyScript::SteerInAir()
{
    const float pitch = SignedAngle(angles.x), bank = SignedAngle(angles.z);
    // The permitted turn follows the remaining error with a lag, which softens the start. From 0,
    // with an error of 10 degrees and dt 0.02, it becomes 0.2, so the nose moves at most 0.16
    // degrees.
    time3 = Lerp(time3, std::abs(vRot - pitch), dt);
    RotateTowards({vRot, angles.y, angles.z}, time3 * 0.8f);
    time2 = Lerp(time2, std::abs(hRot - bank), dt);
    // Read again because pitch has just changed; the angles from the start of the step would
    // partly undo it.
    const Vector3 now = body->Rotation().EulerAngles();
    RotateTowards({now.x, now.y, hRot}, time2);
    // Yaw torque is added only while the stick pushes further into the existing bank.
    if (hAxisRotZ * bank <= 0)
        return;
    torque = Lerp(torque, hAxisRotZ * -20000, dt * 5);
    // Torque left over from the opposite turn is held back until it changes sign. With stick 1 and
    // dt 0.02, a leftover 8000 falls to 5200 and isn't applied yet.
    if (torque * hAxisRotZ <= 0)
        body->AddTorque({0, torque, 0});
}

void FlyScript::LevelOut()
{
    turnVal = torque = 0;
    if (!planeIsOnLand)
    {
        if (speedAirPlane < slow)
            goBackXtime = Lerp(goBackXtime, 3.0f, dt * 0.1f);
        RotateTowards({speedAirPlane < slow ? goBackXtime : 0, angles.y, 0}, dt * 9);
    }
    // The targets follow the real attitude, so that Steer takes over from there without a jerk.
    hRot = SignedAngle(angles.z);
    vRot = SignedAngle(angles.x);
}

void FlyScript::Thrust()
{
    float rate = dt * 0.1f;
    speedTo = throttleVal * speedMultiple;
    if (gameState == AirplaneState::inAirSpeedDown)
    {
        // Slowing down in the air keeps at least a quarter of full thrust, 500,000 by default,
        // while the aircraft is lowered 0.1 m per step.
        speedTo = std::max(throttleVal, 0.25f) * speedMultiple;
        if (isFlying) // in a mere hop this would press the wheels into the runway and hold them there
            body->SetPosition(body->Position() - Vector3::Up() * 0.1f);
    }
    else if (gameState == AirplaneState::onLandRespawnSpeedUp)
        rate = dt * 0.05f;
    else if (gameState == AirplaneState::onLandRespawnSpeedDown)
    {
        if (throttleVal < 0.1f && !isBreaking)
            speedTo = 0.01f * speedMultiple;
        if (isBreaking)
            rate = dt * 5;
    }
    relativeSpeed = Lerp(relativeSpeed, speedTo, rate);
    body->AddForce(body->Rotation() * Vector3::Forward() * (float(maxSpeed) * relativeSpeed * 0.3f));
}

void FlyScript::Show() const
{
    if (speedIndicator)
        speedIndicator->SetText("SPEED: " + std::to_string(int(speedAirPlane)));
    // This is height in the world, not above the ground below, cut to whole metres.
    if (altitudeIndicator)
        altitudeIndicator->SetText("ALTITUDE: " + std::to_string(int(Position().y)));
}
}
