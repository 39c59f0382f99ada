/*
 * Forwards scores and leaderboard requests to Hubrex, under an id made from the difficulty alone.
 */
#include "LeaderboardManager.h"

#include "publisher/sdk/facade/Hubrex.h"

namespace Trevalo
{
// RegisterScore and ShowLeaderboard both build their id here, so that scores are shown from the
// same board to which they were reported.
std::string LeaderboardManager::CreateLeaderboardID(GameDifficulty difficulty) { return "leaderboard_" + engine::NameOf(difficulty); }

bool LeaderboardManager::IsLeaderboardsAvailable() { return Hubrex::IsFunctionalityEnable(HXFunctionality::game_center); }

void LeaderboardManager::RegisterScore(GameMode, GameDifficulty difficulty, VehicleType, const std::string&, int score)
{
    Hubrex::ReportScore(score, CreateLeaderboardID(difficulty));
}

void LeaderboardManager::ShowLeaderboard(const std::string& id)
{
    if (id.empty())
        Hubrex::ShowLeaderboards(LeaderboardTimeScope::all);
    else
        Hubrex::ShowLeaderboard(id);
}

void LeaderboardManager::ShowLeaderboard(GameMode, GameDifficulty difficulty, VehicleType, const std::string&)
{
    ShowLeaderboard(CreateLeaderboardID(difficulty));
}
}
