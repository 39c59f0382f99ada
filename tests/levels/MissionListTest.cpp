/*
 * Checks which missions the menus offer and what a choice there brings about: the next mission to
 * play, its reward, its tick and its vehicle. Most tests ask the scoring functions directly, with
 * missions made up for the purpose or with the real list. The others put one object into a
 * TestGui, tap it and read the changed settings from the shared GameSettings and
 * GarageConfigDataManager. A test has to set up services, gui or content before it asks those
 * singletons.
 */
#include "engine/TestContent.h"
#include "engine/TestServices.h"
#include "engine/object/World.h"
#include "engine/sprite/TextSprite.h"
#include "menus/missions/MissionButton.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"
#include "scoring/GarageConfig.h"
#include "scoring/NextMission.h"
#include "scoring/StoreManager.h"
#include "services/AddCurrencyRewardAtEndOfGame.h"
#include "ui/ByName.h"
#include "ui/TestGui.h"
#include "ui/input/Button.h"
#include "ui/widgets/Label.h"

#include <gtest/gtest.h>

namespace Trevalo
{
TEST(Missions, AreOfferedInTurn)
{
    using enum Scoring::LevelState;
    // The first mission that is open but not yet won comes next, and none if there are no
    // missions. In the third case a has a star and b counts as won without one, so c is next. Once
    // all open ones are won, the fourth case takes b: the fewest stars, and the first of two with
    // one star.
    struct Case
    {
        std::vector<PlayableMission> missions;
        std::optional<std::string> next;
    };
    const auto mission = [](std::string name, Scoring::LevelState state, int stars, bool isWonEasily = false, int index = 0) {
        // The last field says whether the mission counts as won. Any star sets it, and isWonEasily
        // sets it for a mission that has brought no star.
        return PlayableMission{name, index, std::make_shared<Scoring::LevelScoreData>(state, 5, stars), stars > 0 || isWonEasily};
    };
    for (const Case& c :
         {Case{{}, {}}, Case{{mission("a", Unlocked, 0), mission("b", Unlocked, 0)}, "a"},
          Case{{mission("a", Unlocked, 1), mission("b", Unlocked, 0, true), mission("c", Unlocked, 0), mission("d", Locked, 0)}, "c"},
          Case{{mission("a", Unlocked, 2), mission("b", Unlocked, 1), mission("c", Unlocked, 1), mission("d", Locked, 0)}, "b"},
          Case{{mission("a", Unlocked, 1), mission("b", Unlocked, 2, false, 5), mission("c", Unlocked, 2, false, 6)}, "b"},
          Case{{mission("a", Gold, 3), mission("b", Gold, 3), mission("c", Locked, 0)}, "b"}})
        EXPECT_EQ(NextMissionOf(c.missions), c.next) << c.missions.size() << " missions";
}

TEST(Missions, OfABoughtVehicleComeFirstWithIt)
{
    // Declared before the world, so that the services are still there when the world is destroyed.
    const engine::TestServices services;
    const engine::World world;
    Scoring::StoreManager::Instance().UnlockItem(Scoring::StoreItemID::unlock_Marvoss);
    EXPECT_EQ(NextMission(), "level01");
    EXPECT_EQ(NextMission(VehicleType::Marvoss), "level11");
}

TEST(Missions, ToEarnCoinsAreThoseThatCanBeDriven)
{
    TestGui gui;
    Settings::GameSettings::Instance(); // selects the list of missions
    const engine::Handle<engine::SceneObject> object = gui.Touchable("earn coins", {0, 0});
    object->Add<Button>();
    AddByName(*object, "ChooseNextVehicleCommand", "{}");
    object->SetActive(true);
    gui.Frame();
    GarageConfig& garage = GarageConfigDataManager::Instance().Config();
    garage.SetCurrentVehicleType(VehicleType::Princes); // a vehicle that the player doesn't own yet
    gui.Tap({0, 0});
    EXPECT_EQ(garage.CurrentVehicleType(), VehicleType::ClassicAmerican);
}

TEST(Missions, KeepTheRewardOfStarsNotYetWon)
{
    // The last star is worth as much as the first two together: of 100 they take 25, 25 and 50.
    for (const auto& [stars, left] : {std::pair{0, 100}, {1, 75}, {2, 50}, {3, 0}})
        EXPECT_EQ(RewardLeft(100, stars), left) << stars << " stars";
}

TEST(Missions, ShowWhatCanStillBeWonAndBringTheirVehicle)
{
    TestGui gui;
    Settings::GameSettings::Instance(); // selects the list of missions
    const engine::Handle<engine::SceneObject> object = gui.Touchable("mission", {0, 0});
    MissionButton& button = *object->Add<MissionButton>();
    button.reward = gui.New<engine::TextSprite>("reward")->Object().Add<Label>();
    button.tick = gui.NewObject("tick");
    object->SetActive(true);
    gui.Frame();
    for (const int stars : {0, 2, 3})
    {
        button.ShowLevel("level06", {Scoring::LevelState::Unlocked, 0, stars});
        EXPECT_EQ(button.reward->Object().IsActive(), stars < 3);
        EXPECT_EQ(button.tick->IsActive(), stars == 3);
    }
    // The button still shows level06 with three stars, so a mission already won completely can be
    // chosen again.
    gui.Tap({0, 0});
    EXPECT_EQ(Settings::Chosen().LevelName(), "level06");
    EXPECT_EQ(GarageConfigDataManager::Instance().Config().CurrentVehicleType(), VehicleType::RIB);
}

TEST(Missions, KeepTheirPlacesWhenAFileComesBetween)
{
    const engine::TestServices services;
    const auto missions = [] {
        const engine::World world;
        std::vector<std::string> names = Levels::LevelDataManager::Instance().GetMissions(GameMode::Marvoss);
        EXPECT_GE(names.size(), 75u);
        names.resize(75); // those of the campaign
        return names;
    };
    const std::vector<std::string> before = missions();
    // This name sorts between level02 and level03. If it took a place there, level03 and all later
    // ones would move on by one and the lists would differ.
    engine::TestContent::Use({{"Levels/Marvoss/level02_trial.binary", "{}"}});
    EXPECT_EQ(missions(), before);
}
}
