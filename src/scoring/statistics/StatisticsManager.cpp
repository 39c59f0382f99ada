/*
 * Follows the game and turns each ended run into saved statistics. Init hooks up the current game
 * and later ones; from then on a loaded level reads the file, a loaded vehicle gets a meter, and
 * the start of the end animation counts the run. Counting combines the score, the chosen settings
 * and the meter's values, passes them to StatisticsData, and writes the file.
 */
#include "StatisticsManager.h"

#include "VehicleStatsMeter.h"
#include "base/startup/StartupService.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"
#include "scoring/StoreManager.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo::Statistics
{
namespace
{
const StartupService service(StartupStep::Statistics, [] { StatisticsManager::Instance().Init(); });
const std::string place = std::string(StatisticsManager::directoryPath) + StatisticsManager::fileName;
}

StatisticsManager& StatisticsManager::Instance() { return World::Current().Get<StatisticsManager>(); }

void StatisticsManager::Init()
{
    // A second call must not subscribe again, or each run would be counted twice.
    if (std::exchange(isWatching, true))
        return;
    const auto watch = [this] {
        if (const Handle<GameManager> game = GameManager::Instance())
            Watch(*game);
    };
    GameManager::InstanceInit.AddOwned(Life(), watch);
    // Catches a game that exists already and won't announce itself again.
    watch();
}

void StatisticsManager::Watch(GameManager& game)
{
    // Reads the file again for each level, so changes that weren't saved before are lost.
    game.LevelLoaded.AddOwned(Life(), [this] { LoadStatistics(); });
    game.VehicleLoaded.AddOwned(Life(), [&game] {
        if (!game.Vehicle->Get<Statistics::VehicleStatsMeter>())
            game.Vehicle->Object().Add<Statistics::VehicleStatsMeter>();
    });
    game.EndGameAnimationStarted.AddOwned(Life(), [this, &game] { CountRun(game); });
}

void StatisticsManager::RegisterCarMeter(Statistics::VehicleStatsMeter& statMeter) { vehicleStatMeter = &statMeter; }

void StatisticsManager::LoadStatistics()
{
    // Replaces the whole object, so a reference from Stats() must not be kept across a load.
    statistics = LoadData<StatisticsData>(place);
    if (!statistics)
        statistics = std::make_shared<StatisticsData>();
    statistics->AddMissingParts();
}

void StatisticsManager::SaveStatistics() const { SaveData(place, *statistics); }

void StatisticsManager::CountRun(const GameManager& game)
{
    const Settings::LevelSettings& chosen = Settings::Chosen();
    Run run;
    run.PlayedFirstTime = game.Score->isFirst;
    run.WasHighscore = game.Score->isHighscore;
    run.StarCount = game.Score->StarCount();
    run.Score = game.Score->finalScore;
    run.LevelName = chosen.LevelName();
    run.GameDifficulty = chosen.GameDifficulty();
    run.Vehicle = chosen.VehicleType();
    run.isFinished = game.GameResult == GameResult::Finished;
    // Without a meter the distances and collisions stay 0. The run then counts as one without
    // collisions, but adds no metres.
    if (vehicleStatMeter)
    {
        run.distance = vehicleStatMeter->Distance();
        run.distanceReverse = vehicleStatMeter->DistanceReverse();
        run.collisions = vehicleStatMeter->CollisionCount();
    }
    statistics->Add(run);
    if (run.isFinished)
    {
        CountRecords(game);
        // Needs the starCount that CountRecords has just worked out.
        Scoring::StoreManager::Instance().SetCurencyStarCount(statistics->GameStatTotal->starCount);
    }
    // Comes before saving, so what a handler changes in the stored fields is written too.
    LevelStatsRegistered.Raise();
    SaveStatistics();
}

/// Only records of the normal difficulty count.
void StatisticsManager::CountRecords(const GameManager& game)
{
    GameStatTotals& totals = *statistics->GameStatTotal;
    // Cleared before the check of the difficulty, so after a run at another one they are 0, not
    // left over from an earlier run.
    totals.levelsMin1Stars = totals.levels3Stars = totals.starCount = totals.totalModeScore = 0;
    const Settings::LevelSettings& chosen = Settings::Chosen();
    if (chosen.GameDifficulty() != GameDifficulty::Normal)
        return;
    // The score covers the current mode only, the stars below all modes except None.
    for (const auto& record : game.CurrentModeScoreData())
        totals.totalModeScore += record->ScoreBest;
    for (const GameMode mode : ValuesOf<GameMode>())
        if (mode != GameMode::None)
            for (const auto& record :
                 Scoring::LevelScoreDataManager::Instance().LoadModeScores(mode, GameDifficulty::Normal, chosen.VehicleType()))
            {
                // Records with 3, 1 and 0 stars give levelsMin1Stars 2, levels3Stars 1 and
                // starCount 4.
                totals.levelsMin1Stars += record->StarCount >= 1;
                totals.levels3Stars += record->StarCount == 3;
                totals.starCount += record->StarCount;
            }
}
}
