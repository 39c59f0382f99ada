#pragma once

#include "mission/GameSettings.h"

#include <string>

namespace Trevalo
{
/// Reports scores to the game service's leaderboards, and shows them. There is one for each difficulty, whatever mode, vehicle or
/// level is meant.
class LeaderboardManager
{
public:
    static std::string CreateLeaderboardID(GameDifficulty difficulty);
    /// Of the chosen difficulty.
    static std::string GetCurrentLeaderboardID() { return CreateLeaderboardID(Settings::Chosen().GameDifficulty()); }
    static std::string GetSectionName(const std::string&, GameMode) { return "Desert"; }
    static bool IsLeaderboardsAvailable();

    static void RegisterScore(GameMode mode, GameDifficulty difficulty, VehicleType carType, const std::string& levelName, int score);
    /// Without an id, shows all leaderboards.
    static void ShowLeaderboard(const std::string& id = {});
    static void ShowLeaderboard(GameMode mode, GameDifficulty difficulty, VehicleType carType, const std::string& levelName);
};
}
