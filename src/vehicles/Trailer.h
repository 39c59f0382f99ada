#pragma once

#include "engine/object/Component.h"
#include "engine/physics/RigidBody.h"

namespace Trevalo
{
/// Towed by the player's vehicle.
class Trailer : public engine::Component
{
public:
    engine::Handle<engine::RigidBody> Rigidbody() const { return Get<engine::RigidBody>(); }
};
}
