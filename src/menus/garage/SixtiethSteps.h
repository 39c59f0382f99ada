#pragma once

namespace Trevalo
{
/// For motions that are written in steps of a sixtieth of a second: how many of them a frame brings.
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
