/*
 * Describes the game's configuration to the engine and answers questions about it. A GameConfig
 * holds modes, a mode holds levels, and both modes and levels share the fields of CommonConfig.
 * Lookups go from the mode to the level and may fall back to the mode's own value, but the rule
 * for that differs between the fields. An answer that is not configured comes back as null, an
 * empty optional or false.
 */
#include "GameConfig.h"

#include "engine/object/Fields.h"

namespace Trevalo::GameConfiguration
{
namespace
{
const engine::KnownValue<GameConfig> known;

// A map that was never set is treated like a missing key. The result points into the map, so it
// holds only while the map and that entry exist.
template <class Map, class Key>
auto FindIn(const std::shared_ptr<Map>& map, const Key& key) -> decltype(&map->at(key))
{
    if (!map)
        return nullptr;
    const auto found = map->find(key);
    return found == map->end() ? nullptr : &found->second;
}
}

void Describe(engine::Names<ScoringMode>& names)
{
    names.Add("DefaultTime", ScoringMode::DefaultTime)
        .Add("ReversedTime", ScoringMode::ReversedTime)
        .Add("Drift", ScoringMode::Drift)
        .Add("Comfort", ScoringMode::Comfort);
}

void Describe(engine::Names<TimeoutBehaviour>& names)
{
    names.Add("DoNothing", TimeoutBehaviour::DoNothing).Add("EndGame", TimeoutBehaviour::EndGame);
}

void Describe(engine::Names<TimeFlow>& names) { names.Add("Increase", TimeFlow::Increase).Add("Decrease", TimeFlow::Decrease); }

void TimeSettings::Describe(engine::Fields<TimeSettings>& fields)
{
    fields.Add("TimeoutBehaviour", &TimeSettings::TimeoutBehaviour)
        .Add("TimeFlow", &TimeSettings::TimeFlow)
        .Add("TimeLimitMultiplier", &TimeSettings::TimeLimitMultiplier)
        .Add("ContinueTimeIncrease", &TimeSettings::ContinueTimeIncrease);
}

void CommonConfig::Describe(engine::Fields<CommonConfig>& fields)
{
    fields.Add("SceneryName", &CommonConfig::SceneryName)
        .Add("VehicleType", &CommonConfig::VehicleType)
        .Add("isSubLevel", &CommonConfig::isSubLevel)
        .Add("CustomParameters", &CommonConfig::CustomParameters)
        .Add("CustomViewParameters", &CommonConfig::CustomViewParameters);
}

// A level adds no fields of its own to the common ones.
void ModeLevelConfig::Describe(engine::Fields<ModeLevelConfig>& fields) { fields.Base<CommonConfig>(); }

void GameModeConfig::Describe(engine::Fields<GameModeConfig>& fields)
{
    fields.Base<CommonConfig>().Add("LevelsConfig", &GameModeConfig::LevelsConfig);
}

void GameConfig::Describe(engine::Fields<GameConfig>& fields)
{
    fields.Add("EndGameAtCrash", &GameConfig::EndGameAtCrash)
        .Add("ScoringMode", &GameConfig::ScoringMode)
        .Add("TimeSettings", &GameConfig::TimeSettings)
        .Add("GameModeOrder", &GameConfig::GameModeOrder)
        .Add("CustomParameterNames", &GameConfig::CustomParameterNames)
        .Add("ModeConfigs", &GameConfig::ModeConfigs);
}

const engine::Any* CommonConfig::FindViewParameter(const std::string& name) const { return FindIn(CustomViewParameters, name); }

const std::string* CommonConfig::FindParameter(const std::string& name) const { return FindIn(CustomParameters, name); }

// Null both for an unknown level and for an entry that holds no configuration.
const ModeLevelConfig* GameModeConfig::FindLevel(const std::string& levelName) const
{
    const std::shared_ptr<ModeLevelConfig>* level = FindIn(LevelsConfig, levelName);
    return level ? level->get() : nullptr;
}

std::optional<std::string> GameModeConfig::TryGetSceneryName(const std::string& levelName) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // The level's name wins unless it is empty; then the mode's name counts. With "city" in the
    // mode and an empty name in the level, the result is "city". Both branches are existing
    // strings, so the reference copies nothing.
    const std::string& name = level && !level->SceneryName.empty() ? level->SceneryName : SceneryName;
    return name.empty() ? std::nullopt : std::optional(name);
}

std::optional<::VehicleType> GameModeConfig::TryGetVehicleType(const std::string& levelName) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // An undefined value in the level means that it leaves the choice to the mode. If the mode's
    // value is undefined too, there is no answer.
    const ::VehicleType type = level && engine::IsDefined(level->VehicleType) ? level->VehicleType : VehicleType;
    return engine::IsDefined(type) ? std::optional(type) : std::nullopt;
}

bool GameModeConfig::TryGetSubLevelBool(const std::string& levelName) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // The mode's own flag is not asked: an unknown level is no sub-level.
    return level && level->isSubLevel;
}

const std::string* GameModeConfig::TryGetCustomParameter(const std::string& levelName, const std::string& name) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // The mode is asked only when the level has no configuration. A configured level that lacks
    // the parameter gives null, even if the mode has it.
    return level ? level->FindParameter(name) : FindParameter(name);
}

const engine::Any* GameModeConfig::TryGetCustomViewParameter(const std::string& levelName, const std::string& name) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // Same rule as for the plain parameters: a configured level hides the mode's values.
    return level ? level->FindViewParameter(name) : FindViewParameter(name);
}

std::shared_ptr<GameModeConfig> GameConfig::FindMode(GameMode gameMode) const
{
    const std::shared_ptr<GameModeConfig>* mode = FindIn(ModeConfigs, gameMode);
    // Hands out shared ownership, so the mode outlives a change of the map while the caller keeps
    // it.
    return mode ? *mode : nullptr;
}

std::optional<GameMode> GameConfig::TryGetGameModeWithDefaultVehicle(VehicleType vehicleType) const
{
    // Goes through the modes in the order of ValuesOf(), not of the map, and the first match wins.
    // Vehicles set only in a level do not count.
    for (const GameMode mode : engine::ValuesOf<GameMode>())
        if (const std::shared_ptr<GameModeConfig> config = FindMode(mode); config && config->VehicleType == vehicleType)
            return mode;
    return std::nullopt;
}
}
