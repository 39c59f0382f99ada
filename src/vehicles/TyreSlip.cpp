/*
 * Tracks a tyre's slip over time and derives the values that the force curves need from it.
 */
#include "TyreSlip.h"

#include "TyreCurves.h"
#include "engine/math/Degrees.h"

#include <algorithm>
#include <cmath>

namespace Trevalo
{
void TyreSlip::Follow(float treadVelo, float roadVelo, float roadVeloLat, float speed, float longLength, float latLength, float step)
{
    // Settles where the bracket is zero: a tread at 22 m/s on a road passing at 20, with a speed
    // of 20, ends at a ratio of 0.1.
    differentialSlipRatio += (treadVelo - roadVelo - speed * differentialSlipRatio) / longLength * step;
    tanSlipAngle += (roadVeloLat - speed * tanSlipAngle) / latLength * step;
}

float TyreSlip::Ratio() const { return std::clamp(differentialSlipRatio, -1.5f, 1.5f); }

float TyreSlip::Angle(float shaping) const
{
    return std::clamp(-PseudoAtan(tanSlipAngle) * engine::degreesPerRadian / shaping, -90.0f, 90.0f);
}

// Runs from `factor` at zero to 1 at half the ideal angle: with an ideal of 8 and a factor of 0.5,
// an angle of 2 gives 0.75.
float RearSlipShaping(float slipAngle, float idealSlipAngle, float factor)
{
    const float small = 0.5f * idealSlipAngle;
    return std::abs(slipAngle) < small ? (std::abs(slipAngle) * (1 - factor) + small * factor) / small : 1;
}

// Speed lengthens it only above 50 km/h; at 100 it is doubled.
float RelaxationLength(float relax, float least, float velo) { return std::max(relax * 100, least) * std::max(velo * 0.02f, 1.0f); }
}
