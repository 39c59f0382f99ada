#pragma once

#include "engine/object/Handle.h"

#include <vector>

namespace engine
{
class Collider;

/// The colliders that something is inside of, or that are inside of it. What has several parts is told once for each of them: it has
/// left when the last one has. Physics tells when one comes and when one goes, but not when it is switched off or destroyed meanwhile:
/// whoever counts asks for that with Forget().
class TouchedColliders
{
public:
    /// True for the first one.
    bool Add(Collider& collider);
    /// True when it was the last one.
    bool Remove(Collider& collider);
    /// Leaves out those that are no more. True when the last one was among them.
    bool Forget();

    bool IsEmpty() const { return colliders.empty(); }
    void Clear() { colliders.clear(); }

private:
    std::vector<Handle<Collider>> colliders; ///< each as often as it is touched
};
}
