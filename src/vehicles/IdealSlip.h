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

/// Ideal slips by load, computed once and then looked up.
class IdealSlipTable
{
public:
    /// For loads of 0.5, 1, 1.5 … kN.
    void Build(const TireCoefficients& tyre, float forwardGrip, float sidewaysGrip, int size);
    /// Interpolates between two loads, and clamps to the table's ends.
    IdealSlip Lookup(float load) const;
    bool IsEmpty() const { return entries.empty(); }
    const std::vector<IdealSlip>& Entries() const { return entries; }

private:
    std::vector<IdealSlip> entries;
};
}
