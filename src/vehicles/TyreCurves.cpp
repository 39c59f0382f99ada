/*
 * Computes tyre forces from load and slip. Each of the three force functions turns its coefficient
 * array into peak, slope, curvature and shift for the current load, and Curve evaluates the same
 * formula for them all.
 */
#include "TyreCurves.h"

#include <numbers>

namespace Trevalo
{
namespace
{
/// The Magic Formula: `c` shape, `d` peak, `bcd` slope at zero slip, `e` curvature around the peak.
TyreForce Curve(float slip, float c, float d, float bcd, float e, float shift = 0)
{
    // Also avoids the division by zero below.
    if (d == 0)
        return {0, 0, bcd}; // without load or grip there is no force
    // Scales the slip so that the curve starts with the slope `bcd`: a slip of 5, a shape of 1.5,
    // a peak of 6000 and a slope of 900 give 4500 / 9000 = 0.5.
    const float bs = slip * bcd / (c * d);
    return {shift + d * std::sin(c * PseudoAtan(bs - e * (bs - PseudoAtan(bs)))), d, bcd};
}
}

// Keeps the sign of x and approaches ±π/2 for large values. For 1 it gives about 0.772, where the
// real arctangent is 0.785.
float PseudoAtan(float x)
{
    const float size = std::abs(x);
    return (1 + 1.1f * size) * x / (1 + 2 * (1.6f * size + 1.1f * x * x) / std::numbers::pi_v<float>);
}

TyreForce CalcLongitudinalForce(const TireCoefficients& tyre, float load, float slipRatio, float grip)
{
    const auto& b = tyre.b;
    // The curve takes the slip in percent: a ratio of 0.1 enters as 10.
    return Curve(100 * slipRatio, b[0], grip * (b[1] * load * load + b[2] * load),
                 (b[3] * load * load + b[4] * load) * std::exp(-b[5] * load), b[6] * load * load + b[7] * load + b[8]);
}

TyreForce CalcLateralForce(const TireCoefficients& tyre, float load, float slipAngle, float inclination, float grip, float rolling)
{
    const auto& a = tyre.a;
    const float lean = std::abs(inclination);
    return Curve(slipAngle, a[0], grip * (a[1] * load * load + a[2] * load),
                 a[3] * std::sin(2 * PseudoAtan(load / a[4])) * (1 - a[5] * lean), a[6] * load + a[7],
                 -a[11] * load * rolling * lean + a[12] * load + a[13]);
}

TyreForce CalcAligningForce(const TireCoefficients& tyre, float load, float slipAngle, float inclination, float grip)
{
    const auto& c = tyre.c;
    // The size of the lean weakens slope and curvature, but its sign still counts in the shift.
    const float lean = std::abs(inclination), square = load * load;
    return Curve(
        slipAngle, c[0], grip * (c[1] * square + c[2] * load), (c[3] * square + c[4] * load) * (1 - c[6] * lean) * std::exp(-c[5] * load),
        (c[7] * square + c[8] * load + c[9]) * (1 - c[10] * lean), (c[14] * square + c[15] * load) * inclination + c[16] * load + c[17]);
}
}
