#pragma once

#include "core/game/GameTypes.h"
#include "engine/object/World.h"

#include <string>

namespace Trevalo
{
/// Reports scores to the leaderboards. There are none yet.
class LeaderboardManager
{
public:
    static LeaderboardManager& Instance() { return engine::World::Current().Get<LeaderboardManager>(); }

    void RegisterScore(GameMode, GameDifficulty, VehicleType, const std::string&, int) {}
};
}
