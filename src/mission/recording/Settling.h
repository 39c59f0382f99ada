#pragma once

namespace Trevalo
{
/// After a rewind: what jumped back to its place enters and leaves triggers as if it had driven there, and none of that counts.
class Settling
{
public:
    void Begin() { steps = 2; } // a step's entries and exits come after its callback
    /// To be called in every physics step. True in the one with which it is over.
    bool Step() { return steps > 0 && --steps == 0; }
    bool IsOver() const { return steps == 0; }

private:
    int steps = 0;
};
}
