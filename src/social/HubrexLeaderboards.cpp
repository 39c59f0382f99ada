#include "sdk/facade/Hubrex.h"
#include "sdk/support/TXLogger.h"

/// No game service is connected so far.
void Hubrex::GetWorldRank(const std::string& leaderboardId)
{
    TXSDK::Utils::TXLogger::Info("There is no world rank in " + leaderboardId);
    GetWorldRankFailEvent.Raise();
}
