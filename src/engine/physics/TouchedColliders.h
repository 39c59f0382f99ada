#pragma once

#include "engine/object/Handle.h"

#include <vector>

namespace engine
{
class Collider;

/// The colliders that currently overlap something. An object with several colliders enters and leaves a trigger once per collider, and has
/// left when the last one has. A collider that is disabled or destroyed meanwhile gets no exit callback: call Forget() to drop it.
class TouchedColliders
{
public:
    /// True for the first one.
    bool Add(Collider& collider);
    /// True when it was the last one.
    bool Remove(Collider& collider);
    /// Drops colliders that were disabled or destroyed. True if none is left because of that.
    bool Forget();

    bool IsEmpty() const { return colliders.empty(); }
    void Clear() { colliders.clear(); }

private:
    std::vector<Handle<Collider>> colliders; ///< one entry per Add, so a collider may occur several times
};
}
