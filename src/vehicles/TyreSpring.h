#pragma once

namespace Trevalo
{
/// A damper with two rates: the full rate up to the knee speed, and a fraction of it for the speed above.
struct DamperRates
{
    float bumpRate = 4000; ///< N·s/m, when compressing
    float reboundRate = 4000;
    float fastBumpFactor = 0.3f;
    float fastReboundFactor = 0.3f;

    /// Force in N for a speed in m/s, positive while the spring is being compressed.
    float Force(float velocity, float knee) const;
};

/// How stiff a tyre is, in N/m.
struct TyreStiffness
{
    float vertical = 0;
    float lateral = 0;
    float longitudinal = 0;
    float damping = 0; ///< N·s/m

    /// Lengths in metres, pressures in kPa, mass in kg.
    static TyreStiffness Of(float radius, float rimRadius, float width, float pressure, float optimalPressure, float mass);
};
}
