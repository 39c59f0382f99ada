#pragma once

#include "engine/object/Component.h"
#include "engine/physics/RigidBody.h"

namespace Trevalo
{
/// Towed by the player's vehicle.
class Trailer : public engine::Component
{
public:
    int index = 0; ///< in towing order
    bool CorrectApproachAngle = false; ///< it faces the zone that it is in

    engine::Event<engine::SceneObject&> EndGameTriggerEntered; ///< it is in its parking zone
    engine::Event<const engine::Handle<engine::SceneObject>&> EndGameTriggerExited;

    engine::Handle<engine::RigidBody> Rigidbody() const { return Get<engine::RigidBody>(); }
};
}
