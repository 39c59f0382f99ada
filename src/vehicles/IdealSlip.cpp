/*
 * Finds by trial the slips at which a tyre pushes hardest forwards and sideways, with one entry
 * for each load step. Build has to run with a size of at least 1 before Lookup, which blends the
 * two entries around a load.
 */
#include "IdealSlip.h"

#include "TyreCurves.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
constexpr float loadStep = 0.5f; // kN
constexpr int tries = 400;

/// The first slip from −most to most that gives the greatest force; 0 if no force is above 0.
template <class Force>
float FindBest(float most, Force force)
{
    float best = 0, greatest = 0;
    for (int i = 0; i < tries; ++i)
    {
        // The last try stays one step below `most`: a `most` of 2 covers −2 to 1.99 in steps of
        // 0.01.
        const float slip = -most + 2 * most / tries * float(i);
        if (const float now = force(slip); now > greatest)
        {
            greatest = now;
            best = slip;
        }
    }
    return best;
}
}

void IdealSlipTable::Build(const TireCoefficients& tyre, float forwardGrip, float sidewaysGrip, int size)
{
    entries.clear();
    for (int i = 1; i <= size; ++i)
    {
        const float load = float(i) * loadStep;
        entries.push_back({FindBest(2, [&](float slip) { return CalcLongitudinalForce(tyre, load, slip, forwardGrip).force; }),
                           FindBest(20, [&](float slip) { return CalcLateralForce(tyre, load, slip, 0, sidewaysGrip, 0).force; })});
    }
}

IdealSlip IdealSlipTable::Lookup(float load) const
{
    // Entry 0 is for 0.5 kN, hence the −1. A load of 1.2 gives place 1.4, so entries 1 and 2, for
    // 1 and 1.5 kN, are mixed 0.6 to 0.4.
    const float place = std::clamp(load / loadStep - 1, 0.0f, float(entries.size() - 1));
    const std::size_t before = std::size_t(place), after = std::min(before + 1, entries.size() - 1);
    const float t = place - float(before);
    const IdealSlip &from = entries[before], &to = entries[after];
    return {(1 - t) * from.ratio + t * to.ratio, (1 - t) * from.angle + t * to.angle};
}
}
