/*
 * Leaves the actual corrections to derived classes, while the base decides when they are called
 * and with what slip.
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
class Axles;
class CarDynamics;

/// Base of helpers that act on a car that slides above some speed.
class Modifier : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Helper;

    float minVelocity = 35; ///< km/h
    float overallStrength = 0.5f;
    float COGHelperStrength = 1;
    float torqueHelperStrength = 1;
    float gripHelperStrength = 1;

    static void Describe(engine::Fields<Modifier>& fields);

protected:
    // Called in this order, only above minVelocity. Only TorqueHelper gets the slip with its sign,
    // so it can tell the direction.
    virtual void COGHelper(float absLateralSlip, float strength) = 0;
    virtual void TorqueHelper(float lateralSlip, float strength) = 0;
    virtual void GripHelper(float absLateralSlip, float strength) = 0;
    // Runs in every physics step at or below minVelocity and again on disabling, so repeated calls
    // must do no harm.
    virtual void ResetParameters() = 0;

    void OnStart() override;
    void OnDisable() override { ResetParameters(); }
    void OnPhysicsStep() override;

    engine::Handle<CarDynamics> carDynamics;
    engine::Handle<Axles> axles;
    engine::Handle<engine::RigidBody> body;
    float veloKmh = 0;

private:
    float MaxLateralSlip() const;
};
}
