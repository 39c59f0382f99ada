#pragma once

#include <vector>

namespace Trevalo
{
struct TireCoefficients;

/// The slip at which a tyre grips best.
struct IdealSlip
{
    float ratio = 0;
    float angle = 0; ///< degrees
};

/// Ideal slips by load, searched once and looked up ever after.
class IdealSlipTable
{
public:
    /// For loads of 0.5, 1, 1.5 … kN.
    void Build(const TireCoefficients& tyre, float forwardGrip, float sidewaysGrip, int size);
    /// Between two loads it lies on the straight line, beyond the table at its ends.
    IdealSlip Lookup(float load) const;
    bool IsEmpty() const { return entries.empty(); }
    const std::vector<IdealSlip>& Entries() const { return entries; }

private:
    std::vector<IdealSlip> entries;
};
}
