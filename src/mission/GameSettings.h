#pragma once

#include "GameTypes.h"
#include "engine/data/DateTime.h"
#include "engine/object/Event.h"

#include <string>

namespace Settings
{
/// Which level is meant: the mode, difficulty, name, vehicle and scenery. The game's configuration may lay down the vehicle
/// and the scenery of a level; then that is what one reads.
class LevelSettings
{
public:
    LevelSettings();
    LevelSettings(const LevelSettings& o);
    LevelSettings& operator=(const LevelSettings&) = delete;

    engine::Event<::GameplayType> GameplayTypeChanged;
    engine::Event<::GameMode> GameModeChanged;
    engine::Event<::VehicleType> VehicleTypeChanged;
    engine::Event<::GameDifficulty> GameDifficultyChanged;

    ::GameMode GameMode() const { return gameMode; }
    void SetGameMode(::GameMode value);
    ::GameDifficulty GameDifficulty() const { return gameDifficulty; }
    void SetGameDifficulty(::GameDifficulty value);
    const std::string& LevelName() const { return levelName; }
    void SetLevelName(std::string value) { levelName = std::move(value); }
    ::VehicleType VehicleType() const;
    void SetVehicleType(::VehicleType value);
    std::string SceneryName() const;
    void SetSceneryName(std::string value) { sceneryName = std::move(value); }
    ::GameplayType GameplayType() const { return gameplayType; }
    void SetGameplayType(::GameplayType value);

    /// No mode is one.
    bool IsModeSandbox() const { return false; }

private:
    std::string levelName = "level01";
    std::string sceneryName;
    ::GameplayType gameplayType = ::GameplayType::SinglePlayer;
    ::GameMode gameMode = ::GameMode::Marvoss;
    ::GameDifficulty gameDifficulty = ::GameDifficulty::Normal;
    ::VehicleType vehicleType = ::VehicleType::Six_Wheeler;
};

/// The player's choice of a level, and the one that is loaded.
class GameSettings
{
public:
    static GameSettings& Instance();

    LevelSettings levelSettings;
    LevelSettings loadedLevelSettings; ///< written by the game manager
    int CurrentHint = 0;
    engine::DateTime LastActive;

    /// The player's choice outlasts the program. To be asked for before a mission loads.
    void RecallDifficulty();
    /// The choice becomes what is loaded.
    void ResetLevelSettingsToLoaded();
};

/// The level that the player has chosen.
inline LevelSettings& Chosen() { return GameSettings::Instance().levelSettings; }
}
