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
/// What the player's vehicle may touch again, since it did so while crashes meant nothing. A crate that was pushed aside then may stand
/// in the goal, where he can't but touch it; what he leans on he may touch until he has got away from it.
class ForgivenTouches : public engine::Component
{
public:
    bool all = false; ///< he can't get away from where he is without a touch

    /// Wants to hear of every touch. True when this one is no crash.
    bool Forgives(const engine::Contact& contact);

private:
    engine::Routine GetClear();

    std::vector<std::pair<engine::Handle<engine::RigidBody>, float>> pushedAside; ///< and when
    std::vector<engine::Handle<engine::SceneObject>> leansOn;
};
}
