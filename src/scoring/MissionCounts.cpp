/*
 * Counts won missions from the stored records and shows them as a fraction, for the chosen mode or
 * summed over the modes. The base class subscribes to the settings and to the end of a game, then
 * calls the virtual Refresh, where each counter loads its records and hands two numbers to Show.
 * Derived classes do their own preparation first and call the base's OnCreate last, because it
 * already draws.
 */
#include "MissionCounts.h"

#include "LevelScoreDataManager.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"

#include <algorithm>

using namespace engine;
using Settings::Chosen;
using Trevalo::Scoring::LevelScoreDataManager;
using Trevalo::Scoring::ScoreList;

namespace Trevalo
{
namespace
{
const Registered<MissionCountForCurrentGameMode> ofMode;
const Registered<MissionCountForAllGameModes> ofAll;

int CountPassed(const ScoreList& records)
{
    return int(std::ranges::count_if(records, [](const auto& record) { return IsPassed(*record); }));
}
}

bool IsPassed(const Scoring::LevelScoreData& record) { return record.LevelState != Scoring::LevelState::Locked && record.StarCount > 0; }

void MissionCount::Describe(Fields<MissionCount>& fields) { fields.Add<&MissionCount::title, &MissionCount::titleAppendix>(); }

void MissionCount::OnCreate()
{
    On(Chosen().GameModeChanged, [this] { Refresh(); });
    On(Chosen().GameDifficultyChanged, [this] { Refresh(); });
    On(Chosen().VehicleTypeChanged, [this] { Refresh(); });
    // The game manager may not exist yet; in that case the subscription waits for InstanceInit.
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit,
              [this] { On(GameManager::Instance()->GameFinished, [this] { Refresh(); }); });
    Refresh();
}

void MissionCount::Show(int passed, int total) { title->SetText(ToText(passed) + "/" + ToText(total) + titleAppendix); }

void MissionCountForCurrentGameMode::Describe(Fields<MissionCountForCurrentGameMode>& fields)
{
    fields.Base<MissionCount>().Add<&MissionCountForCurrentGameMode::imagesParent>();
}

void MissionCountForCurrentGameMode::OnCreate()
{
    if (imagesParent)
        for (const Handle<SceneObject>& image : imagesParent->Children())
        {
            // A child whose name isn't a vehicle type is logged and stays out of the map, so
            // ShowImage can't turn it on again. It is still hidden below.
            if (const auto type = Parse<VehicleType>(image->Name()))
                images[*type] = image;
            else
                Log().Warning("Image \"" + image->Name() + "\": VehicleType missing");
            image->SetActive(false);
        }
    // Its Refresh calls ShowImage, which needs the map filled above.
    MissionCount::OnCreate();
}

void MissionCountForCurrentGameMode::Refresh()
{
    const VehicleType vehicleType = Chosen().VehicleType();
    const ScoreList records = LevelScoreDataManager::Instance().LoadModeScores(Chosen().GameMode(), Chosen().GameDifficulty(), vehicleType);
    ShowImage(vehicleType);
    Show(CountPassed(records), int(records.size()));
}

void MissionCountForCurrentGameMode::ShowImage(VehicleType vehicleType)
{
    // Empty before the first call, and an empty optional equals no vehicle, so the first call gets
    // through and shows an image.
    if (vehicleType == currentVehicleType)
        return;
    for (const auto& [type, image] : images)
        image->SetActive(type == vehicleType);
    currentVehicleType = vehicleType;
}

void MissionCountForAllGameModes::OnCreate()
{
    On(LevelScoreDataManager::Instance().ScoreReloadHandler, [this] { Refresh(); });
    MissionCount::OnCreate();
}

void MissionCountForAllGameModes::Refresh()
{
    int passed = 0;
    int total = 0;
    for (const auto& [mode, config] : *GameConfiguration::GameConfigDataManager::Instance().Config().ModeConfigs)
    {
        // Uses the vehicle from the mode's own config, not the chosen one; the difficulty is the
        // chosen one for all modes.
        const ScoreList records = LevelScoreDataManager::Instance().LoadModeScores(mode, Chosen().GameDifficulty(), config->VehicleType);
        passed += CountPassed(records);
        total += int(records.size());
    }
    // Modes with 75 and 20 records give a total of 94.
    Show(passed, total - 1);
}
}
