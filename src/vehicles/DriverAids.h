#pragma once

namespace Trevalo
{
/// How far steering assistance lets the player steer: as far as the tyres can still turn the car into a curve.
struct SteerLimit
{
    /// `lateralSlip`: mean of all wheels, 1 at the best grip. The limit fades in over a second.
    float Update(float lateralSlip, float step);
    void Reset() { timer = 0; }

    float timer = 0;
};

/// Steering after assistance: clamped to the limit or, past the best grip, up to half lock against the slide. `share`: fraction of the
/// correction to apply in this step.
float AssistedSteering(float steering, float limit, float lateralSlip, float share);

/// The most throttle for wheels with this slip, 1 being the slip of best grip: 90 % at 1.1, nothing at 2.
float TractionLimit(float slip, float threshold);

/// The throttle left to a car whose direction of travel is `angle` radians off its heading.
float StabilityLimit(float maxThrottle, float angle, float strength, float idleThrottle);

/// Whether a braked wheel has slipped past its best grip.
constexpr bool IsLocking(float longitudinalSlip, float threshold) { return -longitudinalSlip >= threshold + 1; }
}
