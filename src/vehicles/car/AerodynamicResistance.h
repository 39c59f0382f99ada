/*
 * Declares the component that applies drag to a car's rigid body in each physics step, from two
 * tunable factors and the air density.
 */
#pragma once

#include "engine/object/Component.h"
#include "vehicles/wheeled/UpdateOrder.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
class CarDynamics;

/// A car's air resistance.
class AerodynamicResistance : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Aerodynamics;

    float Cx = 0.3f;
    float Area = 1.858f; ///< m²
    // An output: each physics step overwrites it.
    float dragForce = 0; ///< N

    static void Describe(engine::Fields<AerodynamicResistance>& fields);

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<engine::RigidBody> body;
    engine::Handle<CarDynamics> cardynamics;
};
}
