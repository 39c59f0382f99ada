/*
 * Computes damper forces and derives a tyre's stiffness from its size and pressure.
 */
#include "TyreSpring.h"

#include <algorithm>
#include <cmath>

namespace Trevalo
{
float DamperRates::Force(float velocity, float knee) const
{
    const bool bump = velocity > 0;
    // The knee must not be negative, since the clamp needs ordered limits.
    const float slow = std::clamp(velocity, -knee, knee);
    // With the default rates, 0.5 m/s and a knee of 0.2 give (0.2 + 0.3 × 0.3) × 4000 = 1160 N.
    return (slow + (velocity - slow) * (bump ? fastBumpFactor : fastReboundFactor)) * (bump ? bumpRate : reboundRate);
}

TyreStiffness TyreStiffness::Of(float radius, float rimRadius, float width, float pressure, float optimalPressure, float mass)
{
    constexpr float radialDampingRatio = 0.6f;
    const float sidewallHeight = radius - rimRadius;
    TyreStiffness stiffness;
    stiffness.vertical = radius / rimRadius * 0.25f * width * pressure * 1000 / sidewallHeight;
    // Critical damping for this mass and stiffness, times the ratio.
    stiffness.damping = 2 * std::sqrt(mass * stiffness.vertical) * radialDampingRatio;
    // A flat tyre keeps zero stiffness in all directions; the vertical one is already zero through
    // the pressure.
    if (pressure != 0)
    {
        const float carcass = 4000 * width * (pressure + 0.24f * optimalPressure) * (1 - sidewallHeight / radius * (radius / width));
        stiffness.lateral = carcass != 0 ? std::max(carcass, 20000.0f) : 0;
        stiffness.longitudinal = 4 * stiffness.lateral;
    }
    return stiffness;
}
}
