/*
 * Turns the player's input into forces and spin on a rigid body, once per physics step.
 * CurEngineForce is the central state: Lift raises or drains it, and the steering methods run only
 * if it stood above 30% of MaxEngineForce when the step began. OnPhysicsStep fills dt, pitch and
 * bank before the private methods read them, so a call from elsewhere would work with old values.
 * Rotor strikes come in from outside through RotateAround and EngineSlowDown. The hovering keys
 * replace the driving keys from OnStart until OnDestroy.
 */
#include "HeliController.h"

#include "AirplaneMotion.h"
#include "engine/data/Services.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/RigidBody.h"
#include "mission/GameManager.h"
#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/DrivingInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<HeliController> registered;
constexpr float fully = 0.9f; ///< input beyond this counts as full

/// Rounds input to −1, 0 or 1. Anything less than full counts as none, which holds the height.
float Whole(float key, float pad) { return key > fully || pad > fully ? 1.0f : key < -fully || pad < -fully ? -1.0f : 0; }
}

void HeliController::Describe(Fields<HeliController>& fields)
{
    using H = HeliController;
    fields.Add<&H::EnableControls, &H::MouseControl, &H::MaxHeight, &H::MaxSpeed, &H::MaxAngle, &H::MaxEngineForce, &H::Acceleration,
               &H::RotationSpeed, &H::TiltSpeed, &H::StabilizationForce>();
}

void HeliController::DescribeState(StateFields<HeliController>& state)
{
    // dt, pitch, bank and _takeOff are left out because OnPhysicsStep works them out afresh before
    // using them.
    state.Blended<&HeliController::CurEngineForce, &HeliController::_curAcceleration, &HeliController::_lastPos>();
}

Handle<HeliController> HeliController::Instance() { return World::Current().Find<HeliController>(); }

void HeliController::OnCreate()
{
    body = Get<RigidBody>();
    _heliPivot = World::Current().Find("HeliPivot");
    _curAcceleration = Acceleration;
    _lastPos = Position();
}

void HeliController::OnStart()
{
    PlayerInput::Instance(); // creating it defines the driving keys, which the next line replaces
    DefineHoveringInput(Input());
}

void HeliController::OnDestroy()
{
    if (Services::Current().input) // null while the game shuts down
        DefineDrivingInput(Input());
}

void HeliController::RotateAround(float force)
{
    if (CurEngineForce <= 0)
        return;
    Vector3 turning = body->AngularVelocity();
    // Only the spin about y is blended, so tilting goes on. Force 10 at full engine aims for −10,
    // and a step of 0.02 s closes 2% of the gap.
    turning.y = Lerp(turning.y, -force * GetEngineForceValue(), GameTime().Delta());
    body->SetAngularVelocity(turning);
}

void HeliController::EngineSlowDown(float factor)
{
    // Drains nothing at 75% or less, so strikes alone can't stop the engine. A factor of 0.6 takes
    // 60% of MaxEngineForce a second.
    if (GetEngineForceValue() > 0.75f)
        CurEngineForce -= GameTime().Delta() * MaxEngineForce * factor;
}

void HeliController::OnPhysicsStep()
{
    const PlayerInput& player = PlayerInput::Instance();
    dt = GameTime().Delta();
    const Vector3 angles = body->Rotation().EulerAngles();
    pitch = SignedAngle(angles.x);
    bank = SignedAngle(angles.z);
    // Decided before Lift changes the engine, so the whole step goes by one answer. With the
    // default 2400, flight begins above 720.
    _takeOff = CurEngineForce > 0.3f * MaxEngineForce;
    CurEngineForce -= 0.6f * dt;
    // Either device is enough. If one asks for full up and the other for full down, up wins, as
    // Whole tests it first.
    const float climb = Whole(Input().Axis("Vertical"), player.Throttle());
    if (const Handle<GameManager> game = GameManager::Instance(); game && climb > 0 && game->GameState() == GameState::WaitingForPlayer)
        game->StartGame();
    Lift(climb);
    if (_heliPivot)
        _heliPivot->SetPose(body->Position(), Quaternion::Euler(0, angles.y, 0));
    if (_takeOff)
    {
        if (EnableControls)
            Turn(player.InWorld(Whole(Input().Axis("Horizontal"), player.TailRotor())));
        Tilt();
        Move();
        Level();
        body->SetVelocity(Lerp(body->Velocity(), Vector3(), dt * 0.2f));
    }
    // At 5 m too high, the whole velocity is blended towards 5 m/s straight down, so sideways
    // speed fades as well.
    if (const float over = body->Position().y - MaxHeight; over > 0)
        body->SetVelocity(Lerp(body->Velocity(), Vector3::Up() * -over, dt));
    _lastPos = body->Position();
}

void HeliController::Lift(float climb)
{
    const Vector3 up = Vector3::Up();
    if (!EnableControls)
        CurEngineForce -= dt * 0.3f * MaxEngineForce;
    else if (climb > 0)
    {
        CurEngineForce += dt * 0.8f * MaxEngineForce;
        // _lastPos still holds the position from the end of the previous step, so sinking earns
        // extra lift: 0.1 m lower adds 500.
        if (_takeOff)
            body->AddForce(up * (0.8f * CurEngineForce + std::max(_lastPos.y - body->Position().y, 0.0f) * 5000));
    }
    else if (climb < 0)
    {
        CurEngineForce -= dt * 0.15f * MaxEngineForce;
        if (_takeOff)
            body->AddForce(up * (-0.4f * CurEngineForce));
    }
    else if (_takeOff)
    {
        constexpr float hovering = 0.9f;
        // Drives the engine to 90% from either side, then swings around it by up to one step's
        // change. Before take-off this branch isn't reached, so an idle engine doesn't start by
        // itself.
        CurEngineForce += (CurEngineForce > hovering * MaxEngineForce ? -1 : 1) * dt * hovering * MaxEngineForce;
        body->AddForce(up * (body->Mass() * 9.75f));
    }
    // The changes above and EngineSlowDown don't check the limits; this keeps GetEngineForceValue
    // between 0 and 1.
    CurEngineForce = std::clamp(CurEngineForce, 0.0f, MaxEngineForce);
}

void HeliController::Turn(float tailRotor)
{
    Vector3 turning = body->AngularVelocity();
    // Without input the turning dies out StabilizationForce times as fast as it builds up, twice
    // by default.
    turning.y = Lerp(turning.y, tailRotor * RotationSpeed, tailRotor == 0 ? dt * StabilizationForce : dt);
    body->SetAngularVelocity(turning);
}

void HeliController::Tilt()
{
    const PlayerInput& player = PlayerInput::Instance();
    const Quaternion rotation = body->Rotation();
    const auto towards = [&](const Vector3& wanted) { body->SetAngularVelocity(Lerp(body->AngularVelocity(), wanted, dt)); };
    // From MaxAngle on, the input has no more effect on that axis and Level brings the helicopter
    // back.
    if (std::abs(bank) < MaxAngle)
        towards(rotation * Vector3::Forward() * (-TiltSpeed * player.InWorld(player.CyclicLeftRight())));
    if (std::abs(pitch) < MaxAngle)
        towards(rotation * Vector3::Right() * (TiltSpeed * player.CyclicUpDown()));
}

/// Accelerates to where the helicopter leans; on its side it loses that force, and falls.
void HeliController::Move()
{
    body->SetVelocity(ClampLength(body->Velocity(), MaxSpeed));
    const Quaternion rotation = body->Rotation();
    body->AddForce(rotation * Vector3::Forward() * (pitch * _curAcceleration) - rotation * Vector3::Right() * (bank * _curAcceleration));
    // On its side it loses 10 and regains 2 a second, so the default 40 is gone after about 5 s
    // and needs 20 s to return.
    if (std::abs(bank) > 80 && std::abs(bank) < 100 && _curAcceleration > 0)
        _curAcceleration -= 10 * dt;
    if (_curAcceleration < Acceleration)
        _curAcceleration += 2 * dt;
}

void HeliController::Level()
{
    const Quaternion rotation = body->Rotation();
    const auto towards = [&](const Vector3& wanted) { body->SetAngularVelocity(Lerp(body->AngularVelocity(), wanted, dt)); };
    // Works against Tilt: the wanted spin grows by 0.1 per degree, so with TiltSpeed 2 an input of
    // 1 balances at about 20 degrees.
    if (bank != 0)
        towards(rotation * Vector3::Forward() * (-bank * 0.1f));
    if (pitch != 0)
        towards(rotation * Vector3::Right() * (-pitch * 0.1f));
}
}
