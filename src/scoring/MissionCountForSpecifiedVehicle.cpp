/*
 * Shows how many of a vehicle's missions are won or that the vehicle is locked, and unlocks its
 * store item once the records show one of its missions open. The start step finds the vehicle,
 * looks up its item and subscribes to changes. After that, an event leads either to a plain redraw
 * or to a progress check that ends in a redraw. Ownership is asked from the store at each redraw,
 * not kept here.
 */
#include "MissionCountForSpecifiedVehicle.h"

#include "GarageVehicleTypeID.h"
#include "IAPStoreData.h"
#include "LevelScoreDataManager.h"
#include "MissionCounts.h"
#include "StoreManager.h"
#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "levels/LevelName.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"

using namespace engine;
using Settings::Chosen;
using Trevalo::GameConfiguration::GameConfigDataManager;
using Trevalo::Scoring::LevelScoreDataManager;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
const Registered<MissionCountForSpecifiedVehicle> registered;

Scoring::ScoreList Records(VehicleType vehicleType)
{
    return LevelScoreDataManager::Instance().LoadModeScores(Chosen().GameMode(), Chosen().GameDifficulty(), vehicleType);
}
}

void MissionCountForSpecifiedVehicle::Describe(Fields<MissionCountForSpecifiedVehicle>& fields)
{
    fields.Add<&MissionCountForSpecifiedVehicle::stateUnlocked, &MissionCountForSpecifiedVehicle::stateLocked,
               &MissionCountForSpecifiedVehicle::spriteText, &MissionCountForSpecifiedVehicle::vehicleType,
               &MissionCountForSpecifiedVehicle::VehicleIndex>();
}

void MissionCountForSpecifiedVehicle::OnStart()
{
    // Walks from the component's own object up through its parents until a mark names a vehicle. A
    // type that is already set skips the walk; without a mark it stays None.
    for (const SceneObject* object = &Object(); vehicleType == VehicleType::None && object; object = object->Parent().Get())
        if (const Handle<GarageVehicleTypeID> mark = object->Get<GarageVehicleTypeID>())
            vehicleType = mark->vehicleType;
    // Has to come before CheckProgress, which relies on the iap set here.
    SetGarageVehicle(vehicleType);
    On(Chosen().GameModeChanged, [this] { Refresh(); });
    On(Chosen().GameDifficultyChanged, [this] { Refresh(); });
    On(StoreManager::Instance().ItemUnlocked, [this] { Refresh(); });
    On(LevelScoreDataManager::Instance().ScoreReloadHandler, [this] { CheckProgress(); });
    CheckProgress();
}

void MissionCountForSpecifiedVehicle::SetGarageVehicle(VehicleType value)
{
    vehicleType = value;
    iap = Scoring::ItemOf(value);
    Refresh();
}

bool MissionCountForSpecifiedVehicle::IsLocked() const { return iap && !StoreManager::Instance().IsItemOwned(*iap); }

void MissionCountForSpecifiedVehicle::CheckProgress()
{
    // IsLocked is true only if iap holds an item, so the dereference is valid. A free or owned
    // vehicle skips the walk through the levels.
    if (IsLocked() && HasReachedMission())
        StoreManager::Instance().UnlockItem(*iap);
    Refresh();
}

bool MissionCountForSpecifiedVehicle::HasReachedMission() const
{
    const GameConfiguration::GameConfig& config = GameConfigDataManager::Instance().Config();
    const auto mode = config.GameModeOrder.empty() ? nullptr : config.FindMode(config.GameModeOrder.back());
    if (!mode || !mode->LevelsConfig)
        return false;
    const Scoring::ScoreList records = Records(vehicleType);
    std::size_t place = 0; // index in the records, which leave out sub-levels
    for (const auto& [name, level] : *mode->LevelsConfig)
    {
        // Skipped before place moves on, to keep it in step with the records: after a level and a
        // sub-level, the next level uses record 1.
        if (!level || level->isSubLevel)
            continue;
        if (place == records.size())
            return false;
        if (records[place++]->LevelState != Scoring::LevelState::Locked && level->VehicleType == vehicleType)
            return true;
    }
    return false;
}

void MissionCountForSpecifiedVehicle::Refresh()
{
    stateLocked->SetActive(IsLocked());
    stateUnlocked->SetActive(!IsLocked());
    if (!IsLocked())
        CountMissions();
}

void MissionCountForSpecifiedVehicle::CountMissions()
{
    const Scoring::ScoreList records = Records(vehicleType);
    const std::vector<std::string> names = Levels::LevelDataManager::Instance().GetMissions(Chosen().GameMode()); // in the same order
    int passedLevels = 0;
    int totalLevels = 0;
    // A vehicle's missions are one block of the list: if levelsPerVehicle were 5, VehicleIndex 2
    // would start at 10 and end at 14. The shorter list cuts the block off, so a vehicle past the
    // end shows 0/0.
    const int first = VehicleIndex * Scoring::IAPStoreData::levelsPerVehicle;
    for (int i = first; i < std::min(first + Scoring::IAPStoreData::levelsPerVehicle, int(std::min(names.size(), records.size()))); ++i)
        if (LevelNumber(names[i]))
        {
            ++totalLevels;
            passedLevels += IsPassed(*records[i]);
        }
    spriteText->SetText(ToText(passedLevels) + "/" + ToText(totalLevels));
}
}
