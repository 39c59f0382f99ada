#pragma once

#include "GameConfigDataManager.h"
#include "GameSettings.h"

namespace Trevalo
{
/// A parameter of a mission from the game's configuration; null when it isn't set.
template <class T>
const T* MissionParameter(const char* name, const std::string& level)
{
    const GameConfiguration::GameModeConfig* mode = GameConfiguration::GameConfigDataManager::Instance().ModeConfig();
    const engine::Any* found = mode ? mode->TryGetCustomViewParameter(level, name) : nullptr;
    return found ? found->As<T>() : nullptr;
}

/// Name of the settings that a mission uses instead of those of its vehicle's type, as for aircraft; else null.
const std::string* OwnVehicleSettings(const std::string& level);

/// Name of the loaded mission, also while a later step of it is played.
const std::string& LoadedMission();

/// A parameter of the loaded mission.
template <class T>
const T* MissionParameter(const char* name)
{
    return MissionParameter<T>(name, LoadedMission());
}
}
