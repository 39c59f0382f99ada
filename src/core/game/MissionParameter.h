#pragma once

#include "GameConfigDataManager.h"
#include "GameSettings.h"

namespace Trevalo
{
/// What the configuration says about the loaded mission; null when it says nothing.
template <class T>
const T* MissionParameter(const char* name)
{
    const GameConfiguration::GameModeConfig* mode = GameConfiguration::GameConfigDataManager::Instance().ModeConfig();
    const std::string& level = Settings::GameSettings::Instance().loadedLevelSettings.LevelName();
    const engine::Any* found = mode ? mode->TryGetCustomViewParameter(level, name) : nullptr;
    return found ? found->As<T>() : nullptr;
}
}
