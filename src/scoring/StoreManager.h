#pragma once

#include "engine/object/World.h"

namespace Trevalo::Scoring
{
enum class GameItemID
{
    continue_level = 1, ///< lets the player go on after a crash or when the time is up
};

/// The player's wallet. So far empty.
class StoreManager
{
public:
    static StoreManager& Instance() { return engine::World::Current().Get<StoreManager>(); }

    int GetGameItemCount(GameItemID) const { return 0; }
};
}
