/*
 * Supplies the coefficient sets of the tyre kinds and copies the chosen ones into a
 * TireCoefficients. Names starting with a hold the sideways curve, those with b the lengthwise one
 * and those with c the aligning one; the functions in TyreCurves.cpp read them by position. The
 * table of tyres joins the sets into one row per kind, and Take uses the enum's value as the row
 * number. Rows and enumerators must therefore stay in the same order, or a tyre silently gets
 * another one's curves.
 */
#include "TyreCurves.h"

namespace Trevalo
{
namespace
{
using Lateral = std::array<float, 15>;
using Longitudinal = std::array<float, 11>;
using Aligning = std::array<float, 18>;

// In each a set, the second and third numbers give the peak: grip × (a[1] × load² + a[2] × load).
// With 0 and 1600 it grows evenly with the load, to 6400 N at 4 kN and a grip of 1.
constexpr Lateral aCompetitionFront{1.5f, 0, 1600, 2600, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.15f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Lateral aCompetitionRear{1.5f, 0, 1800, 2600, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
// The peak works as in the sideways sets: at 4 kN and a grip of 1 it is −10 × 16 + 1950 × 4 = 7640
// N.
constexpr Longitudinal bCompetitionFront{1.5f, -10, 1950, 23.3f, 390, 0.05f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Longitudinal bCompetitionRear{1.5f, -12, 1700, 23.3f, 370, 0.1f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Aligning cCompetitionFront{2.2f,  -3.9f,  -3.9f,  -1.26f,   -8.2f,  0.025f, 0,       0.044f, -0.58f,
                                     0.18f, 0.043f, 0.048f, -0.0035f, -0.18f, 0.14f,  -1.029f, 0.27f,  -1.1f};
// Differs from the front set only in the second, fourth and fifth numbers, which shape the peak
// and the slope at zero slip.
constexpr Aligning cCompetitionRear{2.2f,  -4.1f,  -3.9f,  -1.36f,   -8.1f,  0.025f, 0,       0.044f, -0.58f,
                                    0.18f, 0.043f, 0.048f, -0.0035f, -0.18f, 0.14f,  -1.029f, 0.27f,  -1.1f};
// The −20 makes the peak grow more slowly than the load: at 4 kN it is 6400 − 320 = 6080 N at a
// grip of 1.
constexpr Lateral aSuperSportFront{1.5f, -20, 1600, 2600, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.15f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Lateral aSuperSportRear{1.5f, -27, 1800, 2600, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Longitudinal bSuperSportFront{1.5f, -40, 1950, 23.3f, 390, 0.05f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Longitudinal bSuperSportRear{1.5f, -55, 1700, 23.3f, 370, 0.1f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
// The zeros at the end remove the curve's shift, so that this tyre gives no sideways force at zero
// slip, leaning or not.
constexpr Lateral aSport{1.4f, 0, 1800, 2600, 8.726f, 0, -0.359f, 1, 0, -0.00611f, -0.0322f, 0, 0, 0, 0};
// With b[3] and b[5] at 0, the slope at zero slip is simply 229 × load, and the curvature is −1 at
// every load.
constexpr Longitudinal bSport{1.65f, 0, 1690, 0, 229, 0, 0, 0, -1, 0, 0};
constexpr Lateral aTouring{1.55f, -27, 1750, 1900, 7.2f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.15f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Longitudinal bTouring{1.65f, -55, 1800, 23.3f, 410, 0.075f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Lateral aOffRoad{1.4f, 0, 1800, 2600, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Longitudinal bOffRoad{1.5f, 0, 1700, 23.3f, 370, 0.1f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Lateral aTruck{1.4f, 0, 2000, 2600, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Longitudinal bTruck{1.5f, 0, 2300, 23.3f, 370, 0.1f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Lateral aSuperBikeFront{1.6f, 0, 2400, 4500, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Lateral aSuperBikeRear{1.45f, 0, 2400, 4500, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Longitudinal bSuperBikeFront{1.3f, 0, 2500, 23.3f, 220, 0.1f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Longitudinal bSuperBikeRear{1.45f, 0, 2500, 23.3f, 220, 0.1f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Lateral aDirtBikeFront{1.2f, 0, 2200, 2500, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Lateral aDirtBikeRear{1.25f, 0, 2200, 2500, 8.7f, 0.014f, -0.24f, 1, -0.03f, -0.0013f, -0.06f, -8.5f, -0.29f, 17.8f, -2.4f};
constexpr Longitudinal bDirtBikeFront{1.15f, 0, 2100, 28.3f, 420, 0.1f, 0, 0.055f, -0.024f, 0.014f, 0.26f};
constexpr Longitudinal bDirtBikeRear{1.25f, 0, 2100, 28.3f, 420, 0.1f, 0, 0.055f, -0.024f, 0.014f, 0.26f};

// Refers to the sets instead of copying them, so that front and rear can share one. The sets must
// outlive the table, which they do as constants of the namespace.
struct Tyre
{
    const Lateral& a;
    const Longitudinal& b;
    // Stays null for the kinds without an aligning set.
    const Aligning* c = nullptr;
};

/// In the order of Tires.
constexpr Tyre tyres[] = {
    {aCompetitionFront, bCompetitionFront, &cCompetitionFront},
    {aCompetitionRear, bCompetitionRear, &cCompetitionRear},
    {aSuperSportFront, bSuperSportFront},
    {aSuperSportRear, bSuperSportRear},
    {aSport, bSport},
    {aSport, bSport},
    {aTouring, bTouring},
    {aTouring, bTouring},
    {aOffRoad, bOffRoad},
    {aOffRoad, bOffRoad},
    {aTruck, bTruck},
    {aTruck, bTruck},
    {aSuperBikeFront, bSuperBikeFront},
    {aSuperBikeRear, bSuperBikeRear},
    {aDirtBikeFront, bDirtBikeFront},
    {aDirtBikeRear, bDirtBikeRear},
};
}

// Overwrites a and b completely. The value must be one of the named kinds, since the index isn't
// checked.
void TireCoefficients::Take(Tires tires)
{
    const Tyre& tyre = tyres[int(tires)];
    a = tyre.a;
    b = tyre.b;
    // Without a set of its own, a tyre keeps the previous values: touring_front taken after
    // competition_rear still aligns like competition_rear.
    if (tyre.c)
        c = *tyre.c;
}
}
