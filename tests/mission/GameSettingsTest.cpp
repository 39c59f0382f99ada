/*
 * Checks how the configuration, the stored difficulty and the player's settings meet in the
 * settings singleton. Each test makes a TestWorld before it touches a singleton, then goes through
 * GameSettings or the config manager. The rule behind the last test is that a known level decides
 * the vehicle type, while the type set by hand counts for a level that the configuration doesn't
 * know.
 */
#include "mission/GameSettings.h"
#include "engine/TestWorld.h"
#include "mission/GameConfigDataManager.h"

#include <gtest/gtest.h>

using Settings::GameSettings;

namespace Trevalo::GameConfiguration
{
TEST(GameConfig, HasFiveMissionsForEachVehicle)
{
    engine::TestWorld world;
    const GameConfig& config = GameConfigDataManager::Instance().Config();
    const GameModeConfig* mode = GameConfigDataManager::Instance().ModeConfig();
    ASSERT_FALSE(mode); // until one is chosen
    // Creating the settings chooses the mode, so the manager that gave null above has one to give
    // afterwards.
    GameSettings::Instance();
    mode = GameConfigDataManager::Instance().ModeConfig();
    ASSERT_TRUE(mode);
    // Sub-levels are left out: 15 vehicle types with five missions each make 75.
    EXPECT_EQ(std::ranges::count_if(*mode->LevelsConfig, [](const auto& level) { return !level.second->isSubLevel; }), 75);
    EXPECT_TRUE(config.EndGameAtCrash);
    EXPECT_EQ(config.TimeSettings->TimeFlow, TimeFlow::Decrease);
    EXPECT_EQ(mode->TryGetVehicleType("level01"), VehicleType::ClassicAmerican);
    EXPECT_EQ(mode->TryGetVehicleType("level16"), VehicleType::Ambulance);
    EXPECT_EQ(*mode->TryGetCustomViewParameter("level02", MissionConfigurationParameters::Reward)->As<int>() % 4, 0);
    EXPECT_TRUE(mode->TryGetCustomViewParameter("level02", MissionConfigurationParameters::Distance)->As<float>());
    EXPECT_EQ(*mode->FindViewParameter(SimpleConfigurationParameters::LevelUnlockInterval)->As<int>(), 5);
    EXPECT_FALSE(mode->TryGetCustomParameter("level01", "none"));
}

TEST(GameSettings, RecallTheLastDifficulty)
{
    for (const auto& [stored, chosen] : {std::pair{3, GameDifficulty::Baby}, {17, GameDifficulty::Normal}})
    {
        engine::TestWorld world;
        world.preferences->SetInt("GameDifficulty", stored);
        GameSettings::Instance().RecallDifficulty();
        EXPECT_EQ(Settings::Chosen().GameDifficulty(), chosen);
    }
}

TEST(GameSettings, TheConfigurationsWordComesFirst)
{
    engine::TestWorld world;
    GameSettings& settings = GameSettings::Instance();
    std::string log;
    settings.levelSettings.VehicleTypeChanged.Add([&] { log += "vehicle "; });
    settings.levelSettings.GameModeChanged.Add([&] { log += "mode "; });
    settings.levelSettings.GameDifficultyChanged.Add([&] { log += "difficulty "; });
    // The level's own vehicle type hides this one, but it isn't lost: it shows once the level name
    // is unknown.
    settings.levelSettings.SetVehicleType(VehicleType::Quad);
    EXPECT_EQ(settings.levelSettings.VehicleType(), VehicleType::ClassicAmerican);
    settings.levelSettings.SetLevelName("unknown");
    EXPECT_EQ(settings.levelSettings.VehicleType(), VehicleType::Quad);
    settings.loadedLevelSettings.SetLevelName("level06");
    // Drops what the setters above raised, so the log holds the reset's own events in their order.
    log.clear();
    settings.ResetLevelSettingsToLoaded();
    EXPECT_EQ(log, "mode difficulty vehicle ");
    EXPECT_EQ(settings.levelSettings.VehicleType(), VehicleType::RIB);
}
}
