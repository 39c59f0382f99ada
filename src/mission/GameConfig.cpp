/*
 * Describes the configuration's types to the engine by name and field, and answers lookups for
 * modes and levels. Lookups go through FindIn, which treats an absent map like an empty one, so a
 * sparse configuration gives null or none. GameConfig finds a mode, and the mode finds a level.
 * The questions about a level then differ in how they fall back: scenery and vehicle take the
 * mode's value if the level's is unset, custom parameters do so if the level has no entry, and the
 * sub-level flag has no fallback.
 */
#include "GameConfig.h"

#include "engine/object/Fields.h"

namespace Trevalo::GameConfiguration
{
namespace
{
const engine::KnownValue<GameConfig> known;

// The result points into the map, so it must not be kept beyond the entry's life.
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
    names.Add<ScoringMode::DefaultTime, ScoringMode::ReversedTime, ScoringMode::Drift, ScoringMode::Comfort>();
}

void Describe(engine::Names<TimeoutBehaviour>& names) { names.Add<TimeoutBehaviour::DoNothing, TimeoutBehaviour::EndGame>(); }

void Describe(engine::Names<TimeFlow>& names) { names.Add<TimeFlow::Increase, TimeFlow::Decrease>(); }

void TimeSettings::Describe(engine::Fields<TimeSettings>& fields)
{
    fields.Add<&TimeSettings::TimeoutBehaviour, &TimeSettings::TimeFlow, &TimeSettings::TimeLimitMultiplier,
               &TimeSettings::ContinueTimeIncrease>();
}

void CommonConfig::Describe(engine::Fields<CommonConfig>& fields)
{
    fields.Add<&CommonConfig::SceneryName, &CommonConfig::VehicleType, &CommonConfig::isSubLevel, &CommonConfig::CustomParameters,
               &CommonConfig::CustomViewParameters>();
}

void ModeLevelConfig::Describe(engine::Fields<ModeLevelConfig>& fields) { fields.Base<CommonConfig>(); }

void GameModeConfig::Describe(engine::Fields<GameModeConfig>& fields) { fields.Base<CommonConfig>().Add<&GameModeConfig::LevelsConfig>(); }

void GameConfig::Describe(engine::Fields<GameConfig>& fields)
{
    fields.Add<&GameConfig::EndGameAtCrash, &GameConfig::ScoringMode, &GameConfig::TimeSettings, &GameConfig::GameModeOrder,
               &GameConfig::CustomParameterNames, &GameConfig::ModeConfigs>();
}

const engine::Any* CommonConfig::FindViewParameter(const std::string& name) const { return FindIn(CustomViewParameters, name); }

const std::string* CommonConfig::FindParameter(const std::string& name) const { return FindIn(CustomParameters, name); }

// An absent entry and an entry that holds a null pointer both give null, so callers need a single
// check.
const ModeLevelConfig* GameModeConfig::FindLevel(const std::string& levelName) const
{
    const std::shared_ptr<ModeLevelConfig>* level = FindIn(LevelsConfig, levelName);
    return level ? level->get() : nullptr;
}

std::optional<std::string> GameModeConfig::TryGetSceneryName(const std::string& levelName) const
{
    // An empty name counts as unset: a level entry that sets just its vehicle still gets the
    // mode's scenery.
    const ModeLevelConfig* level = FindLevel(levelName);
    const std::string& name = level && !level->SceneryName.empty() ? level->SceneryName : SceneryName;
    return name.empty() ? std::nullopt : std::optional(name);
}

std::optional<::VehicleType> GameModeConfig::TryGetVehicleType(const std::string& levelName) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    // The check runs twice: first to decide whether the level's type may replace the mode's, then
    // on the chosen one, so that an undefined mode type gives none.
    const ::VehicleType type = level && engine::IsDefined(level->VehicleType) ? level->VehicleType : VehicleType;
    return engine::IsDefined(type) ? std::optional(type) : std::nullopt;
}

bool GameModeConfig::TryGetSubLevelBool(const std::string& levelName) const
{
    // The mode's own isSubLevel is not consulted; a level without an entry counts as no sub-level.
    const ModeLevelConfig* level = FindLevel(levelName);
    return level && level->isSubLevel;
}

const std::string* GameModeConfig::TryGetCustomParameter(const std::string& levelName, const std::string& name) const
{
    // The choice is made by entry, not by name: a level entry without this parameter gives null
    // even if the mode defines it.
    const ModeLevelConfig* level = FindLevel(levelName);
    return level ? level->FindParameter(name) : FindParameter(name);
}

const engine::Any* GameModeConfig::TryGetCustomViewParameter(const std::string& levelName, const std::string& name) const
{
    const ModeLevelConfig* level = FindLevel(levelName);
    return level ? level->FindViewParameter(name) : FindViewParameter(name);
}

std::shared_ptr<GameModeConfig> GameConfig::FindMode(GameMode gameMode) const
{
    const std::shared_ptr<GameModeConfig>* mode = FindIn(ModeConfigs, gameMode);
    return mode ? *mode : nullptr;
}

std::optional<GameMode> GameConfig::TryGetGameModeWithDefaultVehicle(VehicleType vehicleType) const
{
    // Goes through the modes in the order of the enumeration, not of GameModeOrder, and the first
    // match wins. Vehicles set by single levels are not compared.
    for (const GameMode mode : engine::ValuesOf<GameMode>())
        if (const std::shared_ptr<GameModeConfig> config = FindMode(mode); config && config->VehicleType == vehicleType)
            return mode;
    return std::nullopt;
}
}
