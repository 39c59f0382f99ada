#pragma once

namespace Trevalo
{
/// A damper with two rates: full up to the knee speed, and a share of it for what is faster.
struct DamperRates
{
    float bumpRate = 4000; ///< N·s/m, pressing together
    float reboundRate = 4000;
    float fastBumpFactor = 0.3f;
    float fastReboundFactor = 0.3f;

    /// N for a speed in m/s, positive when the spring is being pressed together.
    float Force(float velocity, float knee) const;
};

/// What gives way in a tyre, N/m.
struct TyreStiffness
{
    float vertical = 0;
    float lateral = 0;
    float longitudinal = 0;
    float damping = 0; ///< N·s/m

    /// Metres, kPa, kg.
    static TyreStiffness Of(float radius, float rimRadius, float width, float pressure, float optimalPressure, float mass);
};
}
