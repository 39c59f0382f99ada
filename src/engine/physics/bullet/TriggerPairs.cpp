#include "TriggerPairs.h"

#include "Body.h"
#include "Solver.h"
#include "engine/physics/RigidBody.h"

namespace engine
{
void TriggerPairs::Collect(const Solver& solver, Fixture& trigger)
{
    const auto detects = [](const Fixture& fixture) { return !fixture.body || fixture.body->owner.DetectsCollisions(); };
    if (!trigger.shape || !detects(trigger))
        return;
    const auto visit = [&](Fixture& other) {
        const bool twice = other.IsTrigger() && other.number <= trigger.number; // the other one finds this pair too
        if (!twice && (!trigger.body || trigger.body != other.body) && solver.layers.Touch(trigger.Layer(), other.Layer()) &&
            detects(other) && Overlap(*trigger.shape, trigger.pose, *other.shape, other.pose))
            now.emplace_back(trigger, other);
    };
    const Bounds box = trigger.WorldBox();
    solver.moving.Within(box, visit);
    if (trigger.body)
        solver.scenery.Within(box, visit);
}

void TriggerPairs::Step(const Solver& solver)
{
    now.clear();
    for (Fixture* trigger : solver.triggers)
        Collect(solver, *trigger);
    std::sort(now.begin(), now.end(), [](const Pair& a, const Pair& b) { return a.key < b.key; });
    news.clear();
    ForEachChange(last, now, [&](const Pair& pair, Change change) { news.emplace_back(pair, change); });
    last.swap(now);

    using Calls = PhysicsCalls;
    constexpr Callback callbacks[] = {Callback::TriggerEnter, Callback::TriggerStay, Callback::TriggerExit};
    constexpr decltype(Calls::triggerEnter) calls[] = {Calls::triggerEnter, Calls::triggerStay, Calls::triggerExit};
    for (const auto& [pair, change] : news)
        for (const bool firstHears : {true, false})
        {
            // Asked anew each time: the call before may have removed either.
            const Fixture *first = pair.First(), *second = pair.Second();
            if (first && second)
                hearers.Tell(firstHears ? *first : *second, callbacks[int(change)], calls[int(change)],
                             firstHears ? second->collider : first->collider);
        }
}
}
