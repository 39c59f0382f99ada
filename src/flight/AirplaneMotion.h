#pragma once

#include <optional>

namespace engine
{
class RigidBody;
struct Contact;
}

namespace Trevalo
{
enum class FailureCause;

/// Whether an aircraft gains or loses thrust, and where. Thrust follows the throttle late, and differently in each phase.
enum class AirplaneState
{
    inAirSpeedUp = 0,
    inAirSpeedDown = 1,
    onLandRespawnSpeedUp = 2,
    onLandRespawnSpeedDown = 3,
};

/// The phase in which thrust goes from `thrust` to `wanted`; the last one stays when they are equal.
AirplaneState PhaseOf(bool isOnLand, float wanted, float thrust, AirplaneState last);

/// An aircraft flies where it points, at the speed that it has. One that has climbed until none was left falls until its nose is lower.
void FlyAlongNose(engine::RigidBody& body);

/// Why it is a crash that an aircraft touches something. None: there is no more to say.
std::optional<FailureCause> WhyNoLanding(const engine::Contact& contact, bool isOnWheels);

/// 0 to 360 degrees as −180 to 180.
float SignedAngle(float degrees);
}
