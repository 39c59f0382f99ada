/*
 * Finds the pairs of trigger and collider that overlap in this step and compares them with the
 * previous step's. Step takes candidates from the trees, and Add keeps those that pass the exact
 * tests. The differences go into `news`, and callbacks start only when that list is complete, so
 * they can't disturb the search.
 */
#include "TriggerPairs.h"

#include "Body.h"
#include "Solver.h"
#include "engine/physics/RigidBody.h"

namespace engine
{
void TriggerPairs::Add(const Solver& solver, Fixture& trigger, Fixture& other)
{
    // Colliders of one body don't trigger each other. The exact shape test is the most work and
    // comes last, after the others have ruled out what they can.
    const auto detects = [](const Fixture& fixture) { return !fixture.body || fixture.body->owner.DetectsCollisions(); };
    if ((!trigger.body || trigger.body != other.body) && solver.layers.Touch(trigger.Layer(), other.Layer()) && detects(trigger) &&
        detects(other) && Overlap(*trigger.shape, trigger.pose, *other.shape, other.pose))
        now.emplace_back(trigger, other);
}

void TriggerPairs::Step(const Solver& solver)
{
    now.clear();
    solver.zones.ForEachNear(solver.moving, [&](Fixture& zone, Fixture& other) { Add(solver, zone, other); });
    for (Fixture* trigger : solver.triggers)
        if (trigger->shape)
        {
            const Bounds box = trigger->WorldBox();
            solver.scenery.Within(box, [&](Fixture& other) { Add(solver, *trigger, other); });
            // With triggers 3 and 5, only 3 adds the pair. A trigger also meets itself here and is
            // dropped, as its number isn't greater.
            solver.moving.Within(box, [&](Fixture& other) {
                if (!other.IsTrigger() || other.number > trigger->number) // else the other trigger finds this pair
                    Add(solver, *trigger, other);
            });
        }
    // Puts both lists in key order for the comparison: `last` was sorted when it was `now`.
    std::sort(now.begin(), now.end(), [](const Pair& a, const Pair& b) { return a.key < b.key; });
    news.clear();
    ForEachChange(last, now, [&](const Pair& pair, Change change) { news.emplace_back(pair, change); });
    // Done before any callback runs. The swap also keeps the memory of both lists for the next
    // step.
    last.swap(now);

    using Calls = PhysicsCalls;
    // Both arrays are indexed by Change, so their order must match its values.
    constexpr Callback callbacks[] = {Callback::TriggerEnter, Callback::TriggerStay, Callback::TriggerExit};
    constexpr decltype(Calls::triggerEnter) calls[] = {Calls::triggerEnter, Calls::triggerStay, Calls::triggerExit};
    for (const auto& [pair, change] : news)
        for (const bool firstHears : {true, false})
        {
            // Looked up again each time: the previous callback may have destroyed either.
            const Fixture *first = pair.First(), *second = pair.Second();
            if (first && second)
                hearers.Tell(firstHears ? *first : *second, callbacks[int(change)], calls[int(change)],
                             firstHears ? second->collider : first->collider);
        }
}
}
