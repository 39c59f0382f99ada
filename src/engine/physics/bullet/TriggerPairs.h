#pragma once

#include "Pairs.h"
#include "Tell.h"

namespace engine
{
class Solver;

/// Knows which colliders stand in which triggers, and tells their objects. Looks anew in every step, so it doesn't matter
/// whether a body sleeps, a trigger grows or something jumps. A trigger without a body costs nothing while no body is near.
class TriggerPairs
{
public:
    void Step(const Solver& solver);

private:
    void Add(const Solver& solver, Fixture& trigger, Fixture& other);

    std::vector<Pair> last;
    std::vector<Pair> now;
    std::vector<std::pair<Pair, Change>> news;
    Hearers hearers;
};
}
