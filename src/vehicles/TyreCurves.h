#pragma once

#include "Tires.h"

#include <array>

namespace Trevalo
{
/// A tyre's coefficients for the Magic Formula. Loads in kN, angles in degrees.
struct TireCoefficients
{
    std::array<float, 15> a{1.5f, -40, 1600, 2600, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
    std::array<float, 11> b{1.5f, -80, 1950, 23.3f, 390, 0.05f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
    std::array<float, 18> c{2.2f,  -3.9f,  -3.9f,  -1.26f,   -8.2f,  0.025f, 0,       0.044f, -0.58f,
                            0.18f, 0.043f, 0.048f, -0.0035f, -0.18f, 0.14f,  -1.029f, 0.27f,  -1.1f};

    /// Only some tyres have aligning coefficients of their own; for the others `c` stays as it is.
    void Take(Tires tires);
};

/// A cheap arctangent, within 2 % of the real one.
float PseudoAtan(float x);

/// Force of a tyre at one slip, and the shape of its curve.
struct TyreForce
{
    float force;     ///< N, or N·m when aligning
    float peak;      ///< maximum of the curve
    float stiffness; ///< slope at zero slip
};

/// Load in kN, slip ratio as a share, slip angle and inclination in degrees.
TyreForce CalcLongitudinalForce(const TireCoefficients& tyre, float load, float slipRatio, float grip);
/// `rolling`: 0 for a wheel at rest, 1 from 1 cm/s on; a leaning wheel pushes sideways only when it rolls.
TyreForce CalcLateralForce(const TireCoefficients& tyre, float load, float slipAngle, float inclination, float grip, float rolling);
TyreForce CalcAligningForce(const TireCoefficients& tyre, float load, float slipAngle, float inclination, float grip);
}
