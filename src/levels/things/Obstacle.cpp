/*
 * Passes contacts with the player's vehicle on to ReactToCollision, where an animated obstacle
 * falls once and then ignores further hits until ResetObjectState clears the flag.
 */
#include "Obstacle.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
const Registered<Obstacle, AnimatedObstacle> registered;
}

void Obstacle::OnContactBegin(const Contact& contact)
{
    if (IsPlayersVehicle(*contact.collider))
        ReactToCollision(contact);
}

void AnimatedObstacle::Describe(Fields<AnimatedObstacle>& fields)
{
    fields.Add<&AnimatedObstacle::animationForward, &AnimatedObstacle::animationBackward>();
}

void AnimatedObstacle::ResetObjectState()
{
    Obstacle::ResetObjectState();
    hasFallen = false;
    Changed.Raise();
}

void AnimatedObstacle::SetHasFallen(bool value)
{
    if (!value && hasFallen)
        ResetObjectState();
}

void AnimatedObstacle::ReactToCollision(const Contact& contact)
{
    const Handle<ClipPlayer> player = Get<ClipPlayer>();
    // The order matters: without a ClipPlayer the flag stays false, otherwise the exchange sets it
    // while testing it.
    if (!player || std::exchange(hasFallen, true))
        return;
    // Only the sign counts: a relative velocity along the object's right plays the forward clip, a
    // zero or opposite one the backward clip.
    player->Play(Dot(Object().Right(), contact.relativeVelocity) > 0 ? animationForward : animationBackward);
    if (const Handle<AudioSource> knock = Get<AudioSource>()) // the vehicle makes no crash sound when an obstacle gives way
        knock->Play();
    Changed.Raise();
}
}
