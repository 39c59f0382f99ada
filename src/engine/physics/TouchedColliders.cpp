#include "TouchedColliders.h"

#include "Collider.h"

#include <algorithm>

namespace engine
{
bool TouchedColliders::Add(Collider& collider)
{
    Forget();
    if (std::ranges::count(colliders, Handle<Collider>(&collider)) == 0)
        colliders.push_back(&collider);
    return colliders.size() == 1;
}

bool TouchedColliders::Remove(Collider& collider)
{
    const bool wasThere = std::erase(colliders, Handle<Collider>(&collider)) > 0;
    return wasThere && colliders.empty();
}

bool TouchedColliders::Forget()
{
    const std::size_t gone = std::erase_if(colliders, [](const Handle<Collider>& each) { return !each || !each->IsActiveAndEnabled(); });
    return gone > 0 && colliders.empty();
}
}
