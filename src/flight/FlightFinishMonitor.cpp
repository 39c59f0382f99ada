/*
 * Makes itself known to the flight manager and forgets a finished landing at a restart, so that
 * the next flight does not end at once.
 */
#include "FlightFinishMonitor.h"

#include "FlightManager.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FlightFinishMonitor> registered;
}

void FlightFinishMonitor::OnStart()
{
    if (const Handle<FlightManager> flight = FlightManager::Instance())
        flight->finishMonitor = this;
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameRestart, [this] { endGame = false; });
}
}
