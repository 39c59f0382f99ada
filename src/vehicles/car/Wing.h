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

/// Presses a car onto the road at its own position, more at higher speeds.
class Wing : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Aerodynamics;

    float dragCoefficient = 0.05f;
    int angleOfAttack = 1; ///< degrees
    float area = 1;        ///< m²
    float downForce = 0;   ///< N
    float dragForce = 0;

    static void Describe(engine::Fields<Wing>& fields);

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    engine::Handle<engine::RigidBody> body;
    engine::Handle<CarDynamics> cardynamics;
};
}
