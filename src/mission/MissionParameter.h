#pragma once

#include "GameConfigDataManager.h"
#include "GameSettings.h"

namespace Trevalo
{
/// What the configuration says about a mission; null when it says nothing.
template <class T>
const T* MissionParameter(const char* name, const std::string& level)
{
    const GameConfiguration::GameModeConfig* mode = GameConfiguration::GameConfigDataManager::Instance().ModeConfig();
    const engine::Any* found = mode ? mode->TryGetCustomViewParameter(level, name) : nullptr;
    return found ? found->As<T>() : nullptr;
}

/// Of a vehicle that is steered and seen otherwise than its type says, such as an aircraft, which has none; else null.
const std::string* OwnVehicleSettings(const std::string& level);

/// The name of the loaded one, whichever of its steps is played.
const std::string& LoadedMission();

/// The same of the loaded mission.
template <class T>
const T* MissionParameter(const char* name)
{
    return MissionParameter<T>(name, LoadedMission());
}
}
