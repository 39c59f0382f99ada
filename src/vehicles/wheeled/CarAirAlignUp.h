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

/// Turns an airborne vehicle upright. With damping, also turns it to its direction of flight and slows its spin, because the last wheel on
/// a ramp's edge would spin a light vehicle.
class CarAirAlignUp : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Helper;

    float strength = 5;
    float damping = 0; ///< fraction of the spin that is lost per second

    static void Describe(engine::Fields<CarAirAlignUp>& fields);

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<CarDynamics> dynamics;
    engine::Handle<engine::RigidBody> rb;
};
}
