/*
 * Tests that texts for won missions, stars and vehicles follow the stored results. The fixture
 * first puts a content with 75 level files in place and then lets the settings choose a mode. A
 * test writes results with Pass, prepares an inactive object with Count and activates it once its
 * fields are filled. Then it raises an event or calls a setter and reads the text again, so a
 * stale count shows up as a wrong number.
 */
#include "engine/TestWorld.h"
#include "engine/data/Content.h"
#include "engine/data/Number.h"
#include "engine/scene/Template.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/MissionCountForSpecifiedVehicle.h"
#include "scoring/MissionCounts.h"
#include "scoring/StarCounter.h"
#include "scoring/StarDisplay.h"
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

/// The program's files, and a level file for each of the 75 missions.
class AllMissions : public Content
{
public:
    AllMissions()
    {
        // This can read from real although it is declared further down, because members are
        // initialised before the constructor's body runs.
        files = real->Files();
        for (int number = 1; number <= 75; ++number)
            files.push_back("Levels/Marvoss/level" + ToText(number, 2) + ".none");
        std::ranges::sort(files);
    }
    // The list alone is extended. A read of an added name goes to the real content like any other.
    ContentBytes Read(std::string_view file) const override { return real->Read(file); }

private:
    const std::shared_ptr<const Content> real = OpenContent();
};

class MissionCountTest : public testing::Test
{
protected:
    // The store is replaced before GameSettings is asked for, so whatever the settings look up
    // already meets the extended list.
    void SetUp() override
    {
        Services::Current().resources = std::make_shared<ResourceStore>(std::make_shared<AllMissions>());
        Settings::GameSettings::Instance(); // chooses a mode
    }
    /// Stores a result for the mission with this number.
    void Pass(int mission, int stars = 2, Scoring::LevelState state = Scoring::LevelState::Unlocked)
    {
        // The elements are pointers, so a result is written into the record itself, and then the
        // whole list is saved. Missions are numbered from 1 and the list from 0. The result
        // belongs to Normal and the RIB, whatever difficulty or vehicle a test has chosen.
        LevelScoreDataManager& manager = LevelScoreDataManager::Instance();
        const Scoring::ScoreList records = manager.LoadModeScores(GameMode::Marvoss, GameDifficulty::Normal, VehicleType::RIB);
        records.at(std::size_t(mission - 1))->StarCount = stars;
        records.at(std::size_t(mission - 1))->LevelState = state;
        manager.SaveModeScores(records, GameMode::Marvoss, GameDifficulty::Normal, VehicleType::RIB);
    }
    // The object is inactive before T is added, so a test can still set T's fields before
    // activation. The text comes as a pointer to a member because the counting classes name that
    // field differently, title or spriteText.
    template <class T>
    Handle<T> Count(Handle<TextSprite> T::* text)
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
    Pass(1);
    Pass(8);
    // Three stars on a locked mission don't count, so both texts below say 2, for missions 1 and
    // 8.
    Pass(10, 3, Scoring::LevelState::Locked);
    const auto ofMode = Count<MissionCountForCurrentGameMode>(&MissionCountForCurrentGameMode::title);
    const auto ofAll = Count<MissionCountForAllGameModes>(&MissionCountForAllGameModes::title);
    ofMode->titleAppendix = " missions";
    ofMode->Object().SetActive(true);
    ofAll->Object().SetActive(true);
    EXPECT_EQ(ofMode->title->Text(), "2/75 missions");
    EXPECT_EQ(ofAll->title->Text(), "2/74");
    Pass(9);
    // The event names the mode that was counted before. The text must still rise from 2 to 3.
    Settings::GameSettings::Instance().levelSettings.GameModeChanged.Raise(GameMode::Marvoss);
    EXPECT_EQ(ofMode->title->Text(), "3/75 missions");
}

TEST_F(MissionCountTest, StarsAreThoseOfTheChosenDifficulty)
{
    Pass(1);
    Pass(8, 3);
    const Handle<TextSprite> stars = world.New<TextSprite>("stars");
    stars->Object().Add<StarCounter>();
    world.Frame();
    ApplicationInitialization::InitializedEvent.Raise();
    // 2 and 3 stars make 5, and 75 missions with 3 stars each make 225.
    EXPECT_EQ(stars->Text(), "5 / 225");
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Kids);
    // Pass stored its results for Normal, so Kids has none. No frame runs in between: the setter
    // itself must lead to the new text.
    EXPECT_EQ(stars->Text(), "0 / 225");
}

TEST_F(MissionCountTest, AVehicleIsLockedUntilItIsOwnedOrReached)
{
    const auto count = Count<MissionCountForSpecifiedVehicle>(&MissionCountForSpecifiedVehicle::spriteText);
    count->stateLocked = world.NewObject("locked");
    count->stateUnlocked = world.NewObject("unlocked");
    count->vehicleType = VehicleType::RIB;
    count->VehicleIndex = 1;
    count->Object().SetActive(true);
    world.Frame();
    EXPECT_TRUE(count->stateLocked->IsActive() && !count->stateUnlocked->IsActive());
    // Buying is not needed here. The unlocked item must switch the two objects without a frame or
    // a reload.
    StoreManager::Instance().UnlockItem(StoreItemID::unlock_RIB);
    EXPECT_TRUE(!count->stateLocked->IsActive() && count->stateUnlocked->IsActive());
    Pass(7);
    count->SetGarageVehicle(VehicleType::RIB);
    // The vehicle with index 1 has missions 6 to 10, and of these five just mission 7 has stars.
    EXPECT_EQ(count->spriteText->Text(), "1/5");

    count->SetGarageVehicle(VehicleType::Marvoss);
    LevelScoreDataManager::Instance().ScoreReloadHandler.Raise();
    EXPECT_TRUE(count->stateLocked->IsActive());
    Pass(11); // the first mission with the Marvoss
    // Reaching mission 11 is enough to own the Marvoss: the reload has to hand it over without a
    // purchase.
    LevelScoreDataManager::Instance().ScoreReloadHandler.Raise();
    EXPECT_TRUE(StoreManager::Instance().IsItemOwned(StoreItemID::unlock_Marvoss));
    EXPECT_TRUE(count->stateUnlocked->IsActive());
}

TEST_F(MissionCountTest, AMissionsPlaceOnTheListCountsNotItsName)
{
    const GameConfiguration::GameConfig& config = GameConfiguration::GameConfigDataManager::Instance().Config();
    // Without the first five levels, level11 moves from place 11 to place 6. The configuration is
    // changed through pointers, so the program reads the changed list too.
    for (int number = 1; number <= 5; ++number)
        config.FindMode(GameMode::Marvoss)->LevelsConfig->erase("level" + ToText(number, 2));
    (*config.FindMode(GameMode::Marvoss)->LevelsConfig)["bonus"] = std::make_shared<GameConfiguration::ModeLevelConfig>(); // last
    const auto count = Count<MissionCountForSpecifiedVehicle>(&MissionCountForSpecifiedVehicle::spriteText);
    count->stateLocked = world.NewObject("locked");
    count->stateUnlocked = world.NewObject("unlocked");
    count->vehicleType = VehicleType::Marvoss;
    count->Object().SetActive(true);
    world.Frame();
    for (const int place : {11, 6}) // the first mission of the next vehicle, then of this one
    {
        // In the second round this shows that a result at place 11 did not open the Marvoss,
        // although that was its first mission before the list changed.
        EXPECT_FALSE(StoreManager::Instance().IsItemOwned(StoreItemID::unlock_Marvoss));
        Pass(place);
        LevelScoreDataManager::Instance().ScoreReloadHandler.Raise();
    }
    EXPECT_TRUE(StoreManager::Instance().IsItemOwned(StoreItemID::unlock_Marvoss));
    EXPECT_EQ(count->spriteText->Text(), "0/5");
}

TEST_F(MissionCountTest, WhereOneChoosesTheDifficultyItsStarsComeFirst)
{
    const Handle<SceneObject> window = Template::Copy("templates/difficulty_menu");
    const Handle<SceneObject> stars = window->FindBelow("won");
    // Taken out of the window, the stars no longer depend on whether the window is active.
    stars->SetParent({});
    Pass(1);
    for (const auto& [difficulty, title] :
         {std::pair{GameDifficulty::Kids, "EASY"}, {GameDifficulty::Normal, "NORMAL"}, {GameDifficulty::Fun, "FUN"}})
    {
        Settings::Chosen().SetGameDifficulty(difficulty);
        world.Run(0.1f);
        std::string shown;
        // Titles of fully opaque displays are joined, so two of them at once would give a text
        // such as EASYNORMAL and fail.
        for (const Handle<StarDisplay>& each : stars->FindAllBelow<StarDisplay>())
            if (each->Opacity() == 1)
                shown += each->Title();
        EXPECT_EQ(shown, title);
    }
}

TEST_F(MissionCountTest, CoinsAreKept)
{
    StoreManager::Instance().SetCurrencyCount(40);
    // A new StoreManager has to read the 40 from storage, not from the instance that was told.
    EXPECT_EQ(StoreManager().CurrencyCount(), 40);
}
}
}
