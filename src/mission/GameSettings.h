#pragma once

#include "GameTypes.h"
#include "engine/data/DateTime.h"
#include "engine/object/Event.h"

#include <string>

namespace Settings
{
/// Identifies a level: mode, difficulty, name, vehicle and scenery. If the game's configuration names a vehicle or scenery for
/// the level, the getters return those instead of the values that were set.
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

    /// No mode is a sandbox.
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

    /// Restores the difficulty that was saved. Call it before a mission loads.
    void RecallDifficulty();
    /// Sets the player's choice back to the loaded level.
    void ResetLevelSettingsToLoaded();
};

/// The level that the player has chosen.
inline LevelSettings& Chosen() { return GameSettings::Instance().levelSettings; }
}
