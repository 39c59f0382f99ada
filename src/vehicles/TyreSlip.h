#pragma once

namespace Trevalo
{
/// A tyre's slip, which lags behind the wheel's motion by a relaxation length.
struct TyreSlip
{
    float differentialSlipRatio = 0;
    float tanSlipAngle = 0;

    /// Speeds in m/s: the tread's, the ground's along and across the wheel, and the rolling speed at which old slip decays. Relaxation
    /// lengths in m, for both directions.
    void Follow(float treadVelo, float roadVelo, float roadVeloLat, float speed, float longLength, float latLength, float step);

    float Ratio() const; ///< −1.5 to 1.5
    /// −90 to 90 degrees, divided by `shaping`.
    float Angle(float shaping = 1) const;
};

/// Divisor that reduces a rear wheel's slip angle while it is small. `factor` is 1 when the load is distributed as at rest.
float RearSlipShaping(float slipAngle, float idealSlipAngle, float factor);

/// The relaxation length: `relax` from the tyre's curve, the least one in m, the car's speed in km/h.
float RelaxationLength(float relax, float least, float velo);
}
