#pragma once

#include "mission/level/GameFinishMonitor.h"

namespace Trevalo
{
/// An aircraft's mission ends when it stands on the ground after the last ring. The aircraft says so.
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
