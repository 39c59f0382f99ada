#pragma once

#include "Pairs.h"
#include "Tell.h"

namespace engine
{
class Solver;

/// Tracks which colliders overlap which triggers, and calls the trigger callbacks. Tests all of them in every step, so that sleeping
/// bodies, resized triggers and teleports need no special care. A trigger without a body costs nothing while no body is near.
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
