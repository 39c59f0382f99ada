#pragma once

#include "core/game/GameSettings.h"
#include "engine/object/World.h"

#include <string>

namespace Trevalo
{
/// Reports scores to the leaderboards, one for each difficulty. There are none yet.
class LeaderboardManager
{
public:
    static LeaderboardManager& Instance() { return engine::World::Current().Get<LeaderboardManager>(); }

    /// Of the chosen difficulty.
    std::string GetCurrentLeaderboardID() const
    {
        return "leaderboard_" + engine::NameOf(Settings::GameSettings::Instance().levelSettings.GameDifficulty());
    }
    static bool IsLeaderboardsAvailable() { return false; }
    void ShowLeaderboard() {}
    void ShowLeaderboard(GameMode, GameDifficulty, VehicleType, const std::string&) {}
    void RegisterScore(GameMode, GameDifficulty, VehicleType, const std::string&, int) {}
};
}
