#pragma once

namespace Trevalo
{
/// A tyre's slip, which follows the road only after some way.
struct TyreSlip
{
    float differentialSlipRatio = 0;
    float tanSlipAngle = 0;

    /// Speeds in m/s: the tread's, the ground's along and across the wheel, and the one that wears the old slip off.
    /// Relaxation lengths in m, for both directions.
    void Follow(float treadVelo, float roadVelo, float roadVeloLat, float speed, float longLength, float latLength, float step);

    float Ratio() const; ///< −1.5 to 1.5
    /// −90 to 90 degrees. `shaping` above 1 makes less of it.
    float Angle(float shaping = 1) const;
};

/// How much less slip a rear wheel is given as long as it is small. `factor` is 1 when the load lies as it does at rest.
float RearSlipShaping(float slipAngle, float idealSlipAngle, float factor);

/// The relaxation length: `relax` from the tyre's curve, the least one in m, the car's speed in km/h.
float RelaxationLength(float relax, float least, float velo);
}
