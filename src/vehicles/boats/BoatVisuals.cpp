/*
 * Turns the listed parts of a boat by the player's input, and stops or starts its particles with
 * the recorder's state. In each physics step, a part's input times its maxAngle gives the angle
 * from which SetRotation builds a target, and the part eases towards that. OnCreate has to come
 * first, as it notes the rotations from which some parts start.
 */
#include "BoatVisuals.h"

#include "engine/render/ParticleSystem.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BoatVisuals> registered;

float InputOf(BoatVisuals::InputType type)
{
    const PlayerInput& input = PlayerInput::Instance();
    switch (type)
    {
    case BoatVisuals::InputType::Throttle: return input.Throttle();
    case BoatVisuals::InputType::Brake: return input.Brakes();
    // The two add up, so pressing both turns the part by the sum of their angles.
    case BoatVisuals::InputType::BrakeNThrottle: return input.Brakes() + input.Throttle();
    case BoatVisuals::InputType::Steer: return input.SteerInWorld();
    case BoatVisuals::InputType::AlwaysAnimate: return 1;
    }
    return 0;
}
}

void Describe(Names<BoatVisuals::Axis>& names) { names.Add<BoatVisuals::Axis::X, BoatVisuals::Axis::Y, BoatVisuals::Axis::Z>(); }

void Describe(Names<BoatVisuals::InputType>& names)
{
    using enum BoatVisuals::InputType;
    names.Add<Throttle, Brake, BrakeNThrottle, Steer, AlwaysAnimate>();
}

void BoatVisuals::Visual::Describe(Fields<Visual>& fields)
{
    fields.Add<&Visual::visualObject, &Visual::axis, &Visual::inputType, &Visual::rotationSpeed, &Visual::maxAngle,
               &Visual::isClampedToMaxRotation, &Visual::invert, &Visual::useDefaultRotation>();
}

void BoatVisuals::Describe(Fields<BoatVisuals>& fields) { fields.Add<&BoatVisuals::boatVisuals, &BoatVisuals::particles>(); }

void BoatVisuals::OnCreate()
{
    // Noted before any physics step has turned the part; later, its rotation would already contain
    // some input.
    for (Visual& visual : boatVisuals)
        if (visual.useDefaultRotation && visual.visualObject)
            visual.defaultRotation = visual.visualObject->LocalRotation();
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, &BoatVisuals::OnStateChanged);
}

void BoatVisuals::OnPhysicsStep()
{
    for (const Visual& visual : boatVisuals)
        if (visual.visualObject)
            SetRotation(InputOf(visual.inputType) * visual.maxAngle, visual);
}

Vector3 BoatVisuals::GetAxis(Axis axis, const SceneObject& object, bool local)
{
    const Vector3 chosen = axis == Axis::X ? Vector3::Right() : axis == Axis::Y ? Vector3::Up() : Vector3::Forward();
    return local ? object.Rotation() * chosen : chosen;
}

void BoatVisuals::SetRotation(float angle, const Visual& visual)
{
    SceneObject& object = *visual.visualObject;
    // A clamped part needs its axis in world space, because its turn is multiplied from the left
    // below. The others multiply from the right, where a plain axis already means their own.
    const Quaternion turn =
        Quaternion::AngleAxis(visual.invert ? -angle : angle, GetAxis(visual.axis, object, visual.isClampedToMaxRotation));
    const Quaternion parent = object.Parent() ? object.Parent()->Rotation() : Quaternion();
    // A clamped part's target is counted from its parent, so it comes to rest while the input is
    // steady. The others aim ahead of their present rotation in each step: with maxAngle 90,
    // rotationSpeed 4 and full input, 0.02 s turns them by 90 * 0.08 = 7.2 degrees.
    Quaternion target = visual.isClampedToMaxRotation ? turn * parent : object.Rotation() * turn;
    if (visual.useDefaultRotation)
        target = target * visual.defaultRotation;
    object.SetRotation(Slerp(object.Rotation(), target, GameClock::Step() * visual.rotationSpeed));
}

void BoatVisuals::OnStateChanged(RecorderState state)
{
    // Every state but Rewinding plays, so the spray returns whichever state follows a rewind.
    for (const Handle<ParticleSystem>& system : particles)
        if (system)
            state == RecorderState::Rewinding ? system->Stop() : system->Play();
}
}
