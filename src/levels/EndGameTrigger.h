#pragma once

#include "vehicles/VehicleActionTrigger.h"

namespace Trevalo::Levels
{
/// An area that ends the mission. Of all there are, only the first one entered counts, until time is turned back or another run
/// begins.
class EndGameTrigger : public VehicleActionTrigger
{
public:
    float waitTimeBeforeGameEnd = 2.5f; ///< seconds
    bool isWater = false;               ///< the player reads that he is in it, not that he has left the area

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
