#pragma once

namespace Trevalo
{
/// Converts frame times to whole steps of 1/60 s, for motions that are written in such steps.
class SixtiethSteps
{
public:
    int Take(float seconds)
    {
        rest += seconds * 60;
        const int steps = int(rest + 0.01f);
        rest -= float(steps);
        return steps;
    }

private:
    float rest = 0;
};
}
