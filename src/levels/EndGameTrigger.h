#pragma once

#include "vehicles/VehicleActionTrigger.h"

namespace Trevalo::Levels
{
/// An area that ends the mission. After the vehicle has entered one, the others are ignored until a rewind or the next run.
class EndGameTrigger : public VehicleActionTrigger
{
public:
    float waitTimeBeforeGameEnd = 2.5f; ///< seconds
    bool isWater = false;               ///< the cause of the failure is InWater, not LeftArea

    static void Describe(engine::Fields<EndGameTrigger>& fields);

protected:
    void OnDestroy() override { Forget(); }
    void VehicleEnteredTrigger() override;
    void VehicleExitedTrigger() override {}
    void ResetTriggerState() override { Forget(); }

private:
    void Forget();

    bool wasAreaEntered = false;
    engine::Subscription rewinds;
};
}
