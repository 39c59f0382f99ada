#pragma once

#include "engine/object/Component.h"
#include "engine/physics/TouchedColliders.h"

namespace Trevalo
{
/// Base of trigger volumes that react to the player's vehicle, and are reset by a restart.
class VehicleActionTrigger : public engine::Component
{
protected:
    virtual bool Counts(const engine::Collider& collider) const; ///< by default, anything on the layer "Vehicle"
    virtual void ResetTriggerState() = 0;
    virtual void VehicleEnteredTrigger() = 0; ///< when its first collider enters
    virtual void VehicleExitedTrigger() = 0;  ///< when its last collider leaves, or either side is disabled or removed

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
