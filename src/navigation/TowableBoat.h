#pragma once

#include "engine/scene/Layers.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// A boat that the player's boat tows from the start of the mission. What it hits counts as the player's crash.
class TowableBoat : public Levels::LevelElement
{
public:
    engine::Handle<engine::SceneObject> connectionAnchor; ///< at the bow; a direct child of the body's object
    engine::LayerMask collisionMask = 0;

    static void Describe(engine::Fields<TowableBoat>& fields);

protected:
    void OnStart() override;
    void OnContactBegin(const engine::Contact& contact) override;
};
}
