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

/// Whether an aircraft gains or loses thrust, in the air or on the ground. Thrust lags behind the throttle, differently in each state.
enum class AirplaneState
{
    inAirSpeedUp = 0,
    inAirSpeedDown = 1,
    onLandRespawnSpeedUp = 2,
    onLandRespawnSpeedDown = 3,
};

/// The state in which thrust changes from `thrust` to `wanted`; `last` if they are equal.
AirplaneState PhaseOf(bool isOnLand, float wanted, float thrust, AirplaneState last);

/// Turns the body's velocity to where the nose points, at the same speed. An aircraft that has stalled in a steep climb falls instead,
/// until its nose drops.
void FlyAlongNose(engine::RigidBody& body);

/// The reason that the player is told if a contact is a crash; empty if there is none worth telling.
std::optional<FailureCause> WhyNoLanding(const engine::Contact& contact, bool isOnWheels);

/// Converts 0…360 degrees to −180…180.
float SignedAngle(float degrees);
}
