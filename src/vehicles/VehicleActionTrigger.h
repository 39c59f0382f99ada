#pragma once

#include "engine/object/Component.h"
#include "engine/physics/TouchedColliders.h"

namespace Trevalo
{
/// Base of trigger volumes that the player's vehicle sets off, and that are ready again after a restart.
class VehicleActionTrigger : public engine::Component
{
protected:
    virtual bool Counts(const engine::Collider& collider) const; ///< unless told otherwise, what is on the layer "Vehicle"
    virtual void ResetTriggerState() = 0;
    virtual void VehicleEnteredTrigger() = 0; ///< with its first collider
    virtual void VehicleExitedTrigger() = 0;  ///< with its last one, or because either of them is gone

    void OnCreate() override;
    void OnDisable() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override;

private:
    void AwaitRestart();

    engine::TouchedColliders inside;
};
}
