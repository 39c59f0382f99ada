/*
 * Compares the whole log of statistics, line by line and in order, with what a played series of
 * missions should send. ListenTo puts a recording platform in place of the usual one, then starts
 * the services and loads the game scene, so that nothing sent from there on is missed. The tests
 * then start, restart, lose, win and switch missions, and compare the recorded lines at the end.
 */
#include "services/StatsTrackingController.h"

#include "base/startup/StartupService.h"
#include "levels/LevelLoader.h"
#include "levels/Mission.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/EditorHubrex.h"

#include <gtest/gtest.h>

namespace Trevalo
{
namespace
{
/// A platform that logs statistics.
class ListeningPlatform : public EditorHubrex
{
public:
    // Flattens an event into one line, the name followed by " key=value" for each parameter in the
    // order of the dictionary, so that a test can compare plain texts.
    void LogEvent(Text eventName, const Dictionary& parameters) override
    {
        std::string line = eventName;
        for (const auto& [key, value] : parameters)
            line += " " + key + "=" + value;
        lines.push_back(line);
    }
    std::vector<std::string> lines;
};
const engine::Registered<ListeningPlatform> registered;

/// Logs from the loading of the game scene on.
engine::Handle<ListeningPlatform> ListenTo(Mission& mission)
{
    const engine::Handle<ListeningPlatform> platform = mission.world.New<ListeningPlatform>();
    // The game scene is loaded a few lines below; without this the recorder would go away with the
    // old scene, and its lines with it.
    platform->Object().SurviveSceneLoads();
    Hubrex::Instance()->platformHubrex = platform;
    StartupService::InitAll(); // start-up calls it twice
    StartupService::InitAll();
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::GameSceneName);
    mission.world.Frame();
    EXPECT_FALSE(Statistics::StatsTrackingController::Instance().levelData.empty()) << "while it loads";
    // The scene load has brought a new game manager, so the mission must be pointed at it before
    // Load uses it.
    mission.game = GameManager::Instance();
    mission.Load();
    return platform;
}
}

TEST(StatsTracking, TellsEveryTryOfAMissionOnce)
{
    Mission mission("level03");
    const engine::Handle<ListeningPlatform> platform = ListenTo(mission);
    // Each pass sends STARTED and RESTARTED. The three restarts make triesCount=3 in the end; the
    // winning fourth start is not counted.
    for (int i = 0; i < 3; ++i)
    {
        mission.Start();
        mission.Game().RestartLevel();
        mission.Load();
    }
    mission.Start();
    // Sets the vehicle down where the mission counts as finished, so this win comes from the game
    // itself and not from a direct call for the end animation.
    mission.Put({-49.5f, 0.1f, -72}, 180);
    mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 8);
    const std::string level = " GameMode=Marvoss GameDifficulty=Normal Vehicle=ClassicAmerican Level=3 GameMode_Level=Marvoss_level03";
    std::vector<std::string> expected;
    for (int i = 0; i < 3; ++i)
        for (const char* event : {"STARTED", "RESTARTED"})
            expected.push_back(event + level);
    for (const std::string& line : {"STARTED" + level, "FINISHED" + level, std::string("TRIES_FINISHED_LEVEL LevelIndex=3 triesCount=3"),
                                    std::string("REWINDS_USED_LEVEL LevelIndex=3 rewindCount=0")})
        expected.push_back(line);
    EXPECT_EQ(platform->lines, expected);
}

TEST(StatsTracking, NamesTheMissionThatIsPlayed)
{
    Mission mission("level05");
    const engine::Handle<ListeningPlatform> platform = ListenTo(mission);
    const auto end = [&](GameResult result) {
        mission.Game().PlayEndGameAnimation(result);
        mission.Wait(8); // until the end screen is open
    };
    // Changes to another mission by way of the level loader, without RestartLevel, so the one
    // before counts as left and not as tried again.
    const auto next = [&](const char* level) {
        Settings::Chosen().SetLevelName(level);
        LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
        mission.Load();
        mission.Game().StartGame();
    };
    mission.Start();
    // The list expects a second STARTED here, although Start is not called again before the
    // restart.
    mission.Game().LoadLevel(true);
    mission.Load();
    mission.Game().RestartLevel();
    mission.Load();
    mission.Start();
    end(GameResult::Failed);
    MenuManager::Instance().CloseAll(false); // as the button "Again" does
    mission.Game().RestartLevel();
    mission.Load();
    // Changed while level05 is still loaded: the lines that carry a difficulty say Kids from
    // level04 on, and those sent before keep Normal.
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Kids);
    next("level04");
    end(GameResult::Finished);
    next("level03");
    const std::string fifth = " GameMode=Marvoss GameDifficulty=Normal Vehicle=ClassicAmerican Level=5 GameMode_Level=Marvoss_level05";
    const std::string fourth = " GameMode=Marvoss GameDifficulty=Kids Vehicle=ClassicAmerican Level=4 GameMode_Level=Marvoss_level04";
    const std::string third = " GameMode=Marvoss GameDifficulty=Kids Vehicle=ClassicAmerican Level=3 GameMode_Level=Marvoss_level03";
    // The tries of level05 are summed up when it is left, not when it is lost, so
    // TRIES_SKIPPED_LEVEL stands directly before the first line of level04. That level is won at
    // once and has triesCount=0.
    const std::vector<std::string> expected{"STARTED" + fifth,
                                            "STARTED" + fifth,
                                            "RESTARTED" + fifth,
                                            "STARTED" + fifth,
                                            "CRASHED" + fifth,
                                            "FAILED_IN_FIRST_QUARTER_LEVEL LevelIndex=5",
                                            "RESTARTED" + fifth,
                                            "END_SCREEN_RETRY_LEVEL LevelIndex=5",
                                            "TRIES_SKIPPED_LEVEL LevelIndex=5 triesCount=3",
                                            "FAILED_IN_FIRST_QUARTER_LEVEL LevelIndex=5",
                                            "STARTED" + fourth,
                                            "FINISHED" + fourth,
                                            "TRIES_FINISHED_LEVEL LevelIndex=4 triesCount=0",
                                            "REWINDS_USED_LEVEL LevelIndex=4 rewindCount=0",
                                            "STARTED" + third};
    EXPECT_EQ(platform->lines, expected);
}
}
