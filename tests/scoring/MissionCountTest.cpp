#include "core/game/GameSettings.h"
#include "engine/TestWorld.h"
#include "engine/sprite/TextSprite.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/MissionCountForSpecifiedVehicle.h"
#include "scoring/MissionCounts.h"
#include "scoring/StoreManager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace Trevalo
{
namespace
{
using Scoring::LevelScoreDataManager;
using Scoring::StoreItemID;
using Scoring::StoreManager;

class MissionCountTest : public testing::Test
{
protected:
    Scoring::ScoreList Records() { return LevelScoreDataManager::Instance().LoadModeScores(GameMode::Marvoss, GameDifficulty::Normal, VehicleType::RIB); }
    void Pass(int level)
    {
        Records()[std::size_t(level)]->LevelState = Scoring::LevelState::Unlocked;
        Records()[std::size_t(level)]->StarCount = 2;
    }
    template <class T>
    Handle<T> Count(Handle<TextSprite> T::*text)
    {
        const Handle<SceneObject> object = world.NewObject("count");
        object->SetActive(false);
        const Handle<T> count = object->Add<T>();
        (*count).*text = world.New<TextSprite>("text");
        return count;
    }

    TestWorld world;
};

TEST_F(MissionCountTest, CountsWhatHasAStar)
{
    Pass(0);
    Pass(7);
    Records()[9]->StarCount = 3; // still locked
    const auto ofMode = Count(&MissionCountForCurrentGameMode::title);
    const auto ofAll = Count(&MissionCountForAllGameModes::title);
    ofMode->titleAppendix = " missions";
    ofMode->Object().SetActive(true);
    ofAll->Object().SetActive(true);
    EXPECT_EQ(ofMode->title->Text(), "2/75 missions");
    EXPECT_EQ(ofAll->title->Text(), "2/74");
    Pass(8);
    Settings::GameSettings::Instance().levelSettings.GameModeChanged.Raise(GameMode::Marvoss);
    EXPECT_EQ(ofMode->title->Text(), "3/75 missions");
}

TEST_F(MissionCountTest, AVehicleIsLockedUntilItIsOwnedOrReached)
{
    const auto count = Count(&MissionCountForSpecifiedVehicle::spriteText);
    count->stateLocked = world.NewObject("locked");
    count->stateUnlocked = world.NewObject("unlocked");
    count->vehicleType = VehicleType::RIB;
    count->VehicleIndex = 1;
    count->Object().SetActive(true);
    world.Frame();
    EXPECT_TRUE(count->stateLocked->IsActive() && !count->stateUnlocked->IsActive());
    StoreManager::Instance().UnlockItem(StoreItemID::unlock_RIB);
    EXPECT_TRUE(!count->stateLocked->IsActive() && count->stateUnlocked->IsActive());
    Pass(6);
    count->SetGarageVehicle(VehicleType::RIB);
    EXPECT_EQ(count->spriteText->Text(), "1/5");

    count->SetGarageVehicle(VehicleType::Marvoss);
    LevelScoreDataManager::Instance().ScoreReloadHandler.Raise();
    EXPECT_TRUE(count->stateLocked->IsActive());
    Pass(10); // Marvoss's first one
    LevelScoreDataManager::Instance().ScoreReloadHandler.Raise();
    EXPECT_TRUE(StoreManager::Instance().IsItemOwned(StoreItemID::unlock_Marvoss));
    EXPECT_TRUE(count->stateUnlocked->IsActive());
}

TEST_F(MissionCountTest, CoinsAreKept)
{
    StoreManager::Instance().SetCurrencyCount(40);
    EXPECT_EQ(StoreManager().CurrencyCount(), 40);
}
}
}
