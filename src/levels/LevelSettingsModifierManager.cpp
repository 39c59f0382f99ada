/*
 * Scales a level's target time by the difficulty in a copy, so that the level data it came from
 * keep their values.
 */
#include "LevelSettingsModifierManager.h"

#include "engine/object/World.h"

#include <cmath>

namespace Trevalo::Levels
{
namespace
{
template <class T>
std::shared_ptr<T> CopyOf(const std::shared_ptr<T>& original)
{
    // A missing original gives a default object, so the result is never null.
    return original ? std::make_shared<T>(*original) : std::make_shared<T>();
}
}

LevelSettingsModifierManager& LevelSettingsModifierManager::Instance()
{
    return engine::World::Current().Get<LevelSettingsModifierManager>();
}

std::shared_ptr<LevelSettings> LevelSettingsModifierManager::ModifySettings(const LevelSettings& settings, GameDifficulty difficulty)
{
    const float multiplier = difficulty == GameDifficulty::Kids   ? kidsTimeMultiplier
                             : difficulty == GameDifficulty::Fun  ? funTimeMultiplier
                             : difficulty == GameDifficulty::Baby ? babyTimeMultiplier
                                                                  : 1;
    auto modified = std::make_shared<LevelSettings>(settings);
    // Cuts the fraction off: 45 seconds become 56 for Fun, from 56.25, and -180 for Baby, which
    // means no limit.
    modified->TargetTime = std::trunc(settings.TargetTime * multiplier);
    // Copying the settings copies only the pointers; without these two lines a change to the
    // result would reach the original.
    modified->LevelParameters = CopyOf(settings.LevelParameters);
    modified->LevelSteps = CopyOf(settings.LevelSteps);
    return modified;
}
}
