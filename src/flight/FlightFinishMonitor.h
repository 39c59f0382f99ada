#pragma once

#include "mission/level/GameFinishMonitor.h"

namespace Trevalo
{
/// Ends a flight once the aircraft stands on the ground after the last ring, which the aircraft itself reports.
class FlightFinishMonitor : public Levels::GameFinishMonitor
{
public:
    void FinishGameWithSuccess() { endGame = true; }

protected:
    void OnStart() override;
    bool CanEndGame() override { return endGame; }

private:
    bool endGame = false;
};
}
