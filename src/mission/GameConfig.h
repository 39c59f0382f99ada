#pragma once

#include "GameTypes.h"
#include "engine/data/Array.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Any.h"

#include <memory>
#include <optional>
#include <string>

namespace Trevalo::GameConfiguration
{
enum class ScoringMode
{
    DefaultTime = 0,
    ReversedTime = 1,
    Drift = 2,
    Comfort = 3,
};
void Describe(engine::Names<ScoringMode>& names);

enum class TimeoutBehaviour
{
    DoNothing = 0,
    EndGame = 1,
};
void Describe(engine::Names<TimeoutBehaviour>& names);

enum class TimeFlow
{
    Increase = 0,
    Decrease = 1, ///< counts down from the time limit
};
void Describe(engine::Names<TimeFlow>& names);

struct TimeSettings
{
    GameConfiguration::TimeoutBehaviour TimeoutBehaviour = GameConfiguration::TimeoutBehaviour::DoNothing;
    GameConfiguration::TimeFlow TimeFlow = GameConfiguration::TimeFlow::Increase;
    float TimeLimitMultiplier = 3;   ///< the time limit as a multiple of the level's target time
    float ContinueTimeIncrease = 10; ///< seconds added when the player continues after a timeout

    static void Describe(engine::Fields<TimeSettings>& fields);
};

/// Names of parameters that levels have.
struct MissionConfigurationParameters
{
    static constexpr const char* Description = "description";
    static constexpr const char* Distance = "distance";
    static constexpr const char* Reward = "reward";
};
struct SimpleConfigurationParameters
{
    static constexpr const char* LevelUnlockInterval = "levelUnlockInterval";
};

using TextParameters = engine::OrderedMap<std::string, std::string>;
using ViewParameters = engine::OrderedMap<std::string, engine::Any>;

/// Settings that a mode and a single level can both have.
struct CommonConfig
{
    virtual ~CommonConfig() = default;

    std::string SceneryName;
    ::VehicleType VehicleType = ::VehicleType::None;
    bool isSubLevel = false;
    std::shared_ptr<TextParameters> CustomParameters;
    std::shared_ptr<ViewParameters> CustomViewParameters;

    static void Describe(engine::Fields<CommonConfig>& fields);

    /// Null when there is none of this name.
    const engine::Any* FindViewParameter(const std::string& name) const;
    const std::string* FindParameter(const std::string& name) const;
};

struct ModeLevelConfig : CommonConfig
{
    static void Describe(engine::Fields<ModeLevelConfig>& fields);
};

struct GameModeConfig : CommonConfig
{
    using Levels = engine::OrderedMap<std::string, std::shared_ptr<ModeLevelConfig>>;
    std::shared_ptr<Levels> LevelsConfig;

    static void Describe(engine::Fields<GameModeConfig>& fields);

    const ModeLevelConfig* FindLevel(const std::string& levelName) const;

    /// The level's own, else the mode's; none when neither has one.
    std::optional<std::string> TryGetSceneryName(const std::string& levelName) const;
    std::optional<::VehicleType> TryGetVehicleType(const std::string& levelName) const;
    bool TryGetSubLevelBool(const std::string& levelName) const;
    /// If the level has an entry in LevelsConfig, the mode's own parameters are ignored.
    const std::string* TryGetCustomParameter(const std::string& levelName, const std::string& name) const;
    const engine::Any* TryGetCustomViewParameter(const std::string& levelName, const std::string& name) const;
};

/// The game's rules, and the settings of its modes and levels.
struct GameConfig
{
    using Modes = engine::OrderedMap<GameMode, std::shared_ptr<GameModeConfig>>;

    bool EndGameAtCrash = false;
    GameConfiguration::ScoringMode ScoringMode = GameConfiguration::ScoringMode::DefaultTime;
    std::shared_ptr<GameConfiguration::TimeSettings> TimeSettings = std::make_shared<GameConfiguration::TimeSettings>();
    engine::Array<GameMode> GameModeOrder;
    std::shared_ptr<engine::Array<std::string>> CustomParameterNames;
    std::shared_ptr<Modes> ModeConfigs;

    static void Describe(engine::Fields<GameConfig>& fields);

    /// Null when the mode has no configuration.
    std::shared_ptr<GameModeConfig> FindMode(GameMode gameMode) const;
    std::optional<GameMode> TryGetGameModeWithDefaultVehicle(VehicleType vehicleType) const;
};
}
