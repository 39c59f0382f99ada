#pragma once

#include "mission/level/LevelData.h"

namespace Trevalo::Levels
{
/// Adjusts a level's target time to the difficulty.
class LevelSettingsModifierManager
{
public:
    static LevelSettingsModifierManager& Instance();

    /// Returns a changed copy. A negative target time means that there is no limit.
    std::shared_ptr<LevelSettings> ModifySettings(const LevelSettings& settings, GameDifficulty difficulty);

private:
    float kidsTimeMultiplier = 2;
    float funTimeMultiplier = 1.25f;
    float babyTimeMultiplier = -4;
};
}
