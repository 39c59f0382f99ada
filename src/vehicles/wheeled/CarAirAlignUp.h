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

/// Turns a flying vehicle upright. With damping also where it flies: the last wheel on a ramp's edge would spin a light one.
class CarAirAlignUp : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Helper;

    float strength = 5;
    float damping = 0; ///< of all that it turns, a second

    static void Describe(engine::Fields<CarAirAlignUp>& fields);

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<CarDynamics> dynamics;
    engine::Handle<engine::RigidBody> rb;
};
}
