#include "AirplaneMotion.h"

#include "engine/physics/RigidBody.h"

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
    return last;
}

void FlyAlongNose(RigidBody& body)
{
    if (!body.IsKinematic())
        body.SetVelocity(body.Rotation() * Vector3::Forward() * Length(body.Velocity()));
}

float SignedAngle(float degrees) { return degrees > 180 ? degrees - 360 : degrees; }
}
