/*
 * Stateless rules for flight: which phase an aircraft is in, how its velocity follows its nose,
 * why a touchdown fails, and how an angle gets its sign.
 */
#include "AirplaneMotion.h"

#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
AirplaneState PhaseOf(bool isOnLand, float wanted, float thrust, AirplaneState last)
{
    using enum AirplaneState;
    if (wanted > thrust)
        return isOnLand ? onLandRespawnSpeedUp : inAirSpeedUp;
    if (wanted < thrust)
        return isOnLand ? onLandRespawnSpeedDown : inAirSpeedDown;
    // When thrust has reached the wanted value, the last phase holds, even if the ground contact
    // has changed.
    return last;
}

void FlyAlongNose(RigidBody& body)
{
    constexpr float steep = 0.5f;
    const Vector3 nose = body.Rotation() * Vector3::Forward();
    // With the nose more than 30 degrees up and the body moving backwards, turning the velocity
    // would make a fall into a climb.
    const bool falls = nose.y > steep && Dot(nose, body.Velocity()) < 0;
    // Keeps the speed and changes only the direction.
    if (!body.IsKinematic() && !falls)
        body.SetVelocity(nose * Length(body.Velocity()));
}

std::optional<FailureCause> WhyNoLanding(const Contact& contact, bool isOnWheels)
{
    // Allows slopes of up to about 11 degrees.
    constexpr float flat = 0.98f; // least normal.y; hitting a steeper slope is no failed landing
    if (!isOnWheels || !contact.object || contact.points[0].normal.y < flat)
        return {};
    const int ground = contact.object->Layer();
    if (ground == Layers::Current().Index("Road"))
        return FailureCause::LandedTooFast;
    return ground == Layers::Current().Index("IgnoreVehicleCollisions") ? std::optional(FailureCause::OffRunway) : std::nullopt;
}

// Expects 0 to 360: 350 becomes -10, while 180 stays.
float SignedAngle(float degrees) { return degrees > 180 ? degrees - 360 : degrees; }
}
