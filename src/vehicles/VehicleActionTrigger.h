#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Base of trigger volumes that the player's vehicle sets off, and that are ready again after a restart.
class VehicleActionTrigger : public engine::Component
{
protected:
    virtual void ResetTriggerState() = 0;
    virtual void VehicleEnteredTrigger(engine::Collider& collider) = 0;
    virtual void VehicleExitedTrigger(engine::Collider& collider) = 0;

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override;

private:
    void AwaitRestart();

    int vehicleLayer = 0;
};
}
