/*
 * Tests how finished and failed runs become statistics, and how achievements are judged by them.
 * The first test plays three short runs of a mission and reads the statistics back from storage.
 * The others fill a StatisticsData by hand with runs from RunWith, so their totals can be worked
 * out in advance.
 */
#include "levels/Mission.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "scoring/Score.h"
#include "scoring/StoreManager.h"
#include "scoring/achievements/AchievementManager.h"
#include "scoring/statistics/StatisticsManager.h"
#include "scoring/statistics/VehicleStatsMeter.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo::Statistics;

namespace Trevalo
{
namespace
{
TEST(Statistics, RememberWhatWasDriven)
{
    Mission mission("level03");
    StatisticsManager& statistics = StatisticsManager::Instance();
    statistics.Init();
    // Plays one run of about a second and forces its end with the wanted result, so the goal need
    // not be reached. A failed ASSERT leaves just this lambda, and the test goes on with its next
    // step.
    const auto play = [&](GameDifficulty difficulty, bool wins) {
        Settings::Chosen().SetGameDifficulty(difficulty);
        MenuManager::Instance().CloseAll(false);
        mission.Game().RestartLevel();
        mission.Load();
        mission.Start();
        mission.world.input->Hold(Key::Up);
        mission.Wait(1);
        mission.world.input->Release(Key::Up);
        mission.Game().PlayEndGameAnimation(wins ? GameResult::Finished : GameResult::Failed);
        ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 5));
    };
    play(GameDifficulty::Normal, true);
    const float driven = statistics.Stats().currentCarStats->Distance;
    EXPECT_GT(driven, 0.5f);
    EXPECT_EQ(Scoring::StoreManager::Instance().GetCurencyStarCount(), 3);
    play(GameDifficulty::Normal, false);
    play(GameDifficulty::Kids, true);
    EXPECT_EQ(Scoring::StoreManager::Instance().GetCurencyStarCount(), 0);

    statistics.LoadStatistics(); // as at the next start of the game
    const StatisticsData& stats = statistics.Stats();
    ASSERT_EQ(stats.VehicleStats.size(), 1u);
    // Distance is expected to stay at its value after the first run, while DistanceClean must have
    // grown well beyond that with the later ones.
    EXPECT_EQ(stats.VehicleStats[0]->Distance, driven);
    EXPECT_GT(stats.VehicleStats[0]->DistanceClean, driven * 1.5f);
    // One level played in two difficulties gives two entries, Normal first and then Kids, whereas
    // the history has one for each of the three runs.
    ASSERT_EQ(stats.LevelsStats.size(), 2u);
    EXPECT_EQ(stats.LevelsStats[0]->StarCount3Runs, 1);
    EXPECT_EQ(stats.LevelsStats[0]->FailsCount, 1);
    EXPECT_EQ(stats.LevelsStats[1]->GameDifficulty, GameDifficulty::Kids);
    ASSERT_EQ(stats.LevelHistory.size(), 3u);
    // The second run was the failed one, which is remembered without points.
    EXPECT_EQ(stats.LevelHistory[1]->Score, 0);
    EXPECT_EQ(stats.LevelHistory[2]->LevelName, "level03");
}

Run RunWith(int score)
{
    Run run;
    run.Score = score;
    run.isFinished = true;
    run.StarCount = 2;
    return run;
}

TEST(Statistics, ForgetTheOldestOfFiftyOneResults)
{
    StatisticsData stats;
    // From 0 to 50 these are 51 runs. The run with 0 points drops out, so the history starts at 1
    // and its last but one is 49. The total still counts 51, as it does not shrink with the
    // history.
    for (int i = 0; i <= 50; ++i)
        stats.Add(RunWith(i));
    EXPECT_EQ(stats.LevelHistory.size(), 50u);
    EXPECT_EQ(stats.LevelHistory.front()->Score, 1);
    EXPECT_EQ(stats.GetSecondLastScore(VehicleType::None)->Score, 49);
    EXPECT_EQ(stats.GameStatTotal->runs2Stars, 51);
}

TEST(Achievements, AreCheckedAgainstTheStatistics)
{
    using namespace Achievements;
    using Manager = AchievementManager;
    TestWorld world;
    world.NewObject("sdk")->Add<Hubrex>();
    StatisticsData stats;
    stats.Add(RunWith(900));
    stats.Add(RunWith(2000));
    stats.LevelHistory.back()->WasHighscore = true;
    // Set by hand, so that 7 is reached and 8 is not.
    stats.GameStatTotal->starCount = 7;
    struct Case
    {
        const char* name;
        CompletionCheckDelegate check;
        Any target;
        bool isReached;
    };
    // The last score is 2000: equal to the target is enough, and the upper end of a range belongs
    // to it. Two runs with two stars must not complete Runs2StarsCheck by themselves. The target
    // 1.5 would be passed if it were converted to a whole number, but a wrong type has to count as
    // not reached.
    for (const Case& c : {Case{"stars", Manager::StarCountCheck, 7, true}, Case{"more stars", Manager::StarCountCheck, 8, false},
                          Case{"progress alone", Manager::Runs2StarsCheck, 2, false}, Case{"score", Manager::LevelScoreCheck, 2000, true},
                          Case{"higher score", Manager::LevelScoreCheck, 2001, false},
                          Case{"range", Manager::LastScoreRangeCheck, std::vector<int>{1000, 2000}, true},
                          Case{"other range", Manager::LastScoreRangeCheck, std::vector<int>{1000, 1999}, false},
                          Case{"better at once", Manager::ImprovemenetImmediateCheck, true, true},
                          Case{"target of another kind", Manager::LevelScoreCheck, 1.5f, false},
                          Case{"no game to read", Manager::LevelsScoreCheck, std::vector<int>{1000, 1}, false}})
    {
        Achievement achievement(AchievementName::Achievement58, c.target, c.check);
        EXPECT_EQ(achievement.WasAchievementCompleted(stats), c.isReached) << c.name;
        // An achievement is reported once. Asked again with the same statistics, it must say no.
        if (achievement.wasAchieved)
            EXPECT_FALSE(achievement.WasAchievementCompleted(stats)) << c.name << " twice";
        // The check is called directly here, past the memory of wasAchieved. With empty statistics
        // it has to fail, which is not demanded of StarCountCheck.
        EXPECT_FALSE(achievement.completionChecker(achievement, StatisticsData()) && c.check != Manager::StarCountCheck)
            << c.name << " of nobody";
    }
    EXPECT_EQ(Achievement(AchievementName::Achievement58).GetAchievementID(), "achievement_Achievement58");
}
}
}
