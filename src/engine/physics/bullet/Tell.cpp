/*
 * Searches the object of a collider's body, then the collider's own object, for components whose
 * type has a callback. Any reports whether there is one, while Collect stores handles. Tell calls
 * through these after the walk, so a callback that destroys components can't disturb it.
 */
#include "Tell.h"

#include "Body.h"
#include "Fixture.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

namespace engine
{
namespace
{
template <class Use>
void ForEach(const Fixture& fixture, Callback callback, Use use)
{
    const SceneObject* own = &fixture.collider.Object();
    const SceneObject* whole = fixture.body ? &fixture.body->owner.Object() : own;
    for (const SceneObject* object : {whole, own})
    {
        for (Component* component : object->Components())
            if (component->ComponentType().Has(callback))
                use(component);
        // With body and collider on one object, a second round would call its components twice.
        if (own == whole)
            return;
    }
}
}

bool Hearers::Any(const Fixture& fixture, Callback callback)
{
    bool any = false;
    ForEach(fixture, callback, [&](Component*) { any = true; });
    return any;
}

void Hearers::Collect(const Fixture& fixture, Callback callback)
{
    found.clear();
    ForEach(fixture, callback, [&](Component* component) { found.push_back(component); });
}
}
