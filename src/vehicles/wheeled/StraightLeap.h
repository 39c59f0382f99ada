#pragma once

#include "UpdateOrder.h"
#include "engine/object/Component.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
class CarDynamics;

/// Keeps a light vehicle that leaps level, and straight ahead: the last wheel on a ramp's edge would spin it.
class StraightLeap : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Helper;

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<CarDynamics> dynamics;
    engine::Handle<engine::RigidBody> body;
};
}
