#pragma once

namespace Trevalo
{
/// What steering assistance allows: as much as the tyres can still turn into a curve.
struct SteerLimit
{
    /// For the mean lateral slip of all wheels, 1 being where they grip best. It takes a second to take hold.
    float Update(float lateralSlip, float step);
    void Reset() { timer = 0; }

    float timer = 0;
};

/// The steering after assistance: within the limit, and beyond the grip up to half a turn against the slide.
/// `share` of the way is made in a step.
float AssistedSteering(float steering, float limit, float lateralSlip, float share);

/// The most throttle that wheels with this slip, 1 being where they grip best, are given: 90 % at 1.1, nothing at 2.
float TractionLimit(float slip, float threshold);

/// The throttle that is left to a car that travels so many radians aside of where it points.
float StabilityLimit(float maxThrottle, float angle, float strength, float idleThrottle);

/// Whether a braked wheel has slipped past its best grip.
constexpr bool IsLocking(float longitudinalSlip, float threshold) { return -longitudinalSlip >= threshold + 1; }
}
