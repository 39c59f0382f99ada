/*
 * Tracks overlaps as a list of handles and reports when it turns from empty to occupied or back.
 */
#include "TouchedColliders.h"

#include "Collider.h"

#include <algorithm>

namespace engine
{
bool TouchedColliders::Add(Collider& collider)
{
    // Stale entries must go first, or a collider disabled without an exit would keep this one from
    // counting as first.
    Forget();
    colliders.push_back(&collider);
    return colliders.size() == 1;
}

bool TouchedColliders::Remove(Collider& collider)
{
    const auto found = std::ranges::find(colliders, Handle<Collider>(&collider));
    if (found == colliders.end())
        return false;
    colliders.erase(found);
    return colliders.empty();
}

bool TouchedColliders::Forget()
{
    const std::size_t gone = std::erase_if(colliders, [](const Handle<Collider>& each) { return !each || !each->IsActiveAndEnabled(); });
    return gone > 0 && colliders.empty();
}
}
