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

/// Turns a flying vehicle upright.
class CarAirAlignUp : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Helper;

    float strength = 5;

    static void Describe(engine::Fields<CarAirAlignUp>& fields);

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<CarDynamics> dynamics;
    engine::Handle<engine::RigidBody> rb;
};
}
