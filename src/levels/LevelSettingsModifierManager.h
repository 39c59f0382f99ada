#pragma once

#include "mission/level/LevelData.h"

namespace Trevalo::Levels
{
/// Gives a level the time that its difficulty allows.
class LevelSettingsModifierManager
{
public:
    static LevelSettingsModifierManager& Instance();

    /// New settings; those of the file stay as they are. A negative target time means: no limit.
    std::shared_ptr<LevelSettings> ModifySettings(const LevelSettings& settings, GameDifficulty difficulty);

private:
    float kidsTimeMultiplier = 2;
    float funTimeMultiplier = 1.25f;
    float babyTimeMultiplier = -4;
};
}
