#pragma once

#include "engine/object/Component.h"

#include <utility>
#include <vector>

namespace engine
{
class RigidBody;
struct Contact;
}

namespace Trevalo
{
/// Lets the player's vehicle touch again what it has touched while it was invulnerable. Loose things, such as crates, may always be
/// touched again, as they may have been pushed into the goal; fixed ones only until the vehicle has moved away.
class ForgivenTouches : public engine::Component
{
public:
    bool all = false; ///< every touch is forgiven, as the vehicle can't get out of its corner without one

    /// Whether the touch is no crash. Call it for every touch, since it remembers some.
    bool Forgives(const engine::Contact& contact);

private:
    engine::Routine GetClear();

    std::vector<std::pair<engine::Handle<engine::RigidBody>, float>> pushedAside; ///< with the time of the touch
    std::vector<engine::Handle<engine::SceneObject>> leansOn;
};
}
