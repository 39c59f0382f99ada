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
    struct Case { std::vector<Scoring::LevelScoreData> records; int next; };
    for (const Case& c : {Case{{}, -1}, Case{{{Unlocked}, {Unlocked}}, 0}, Case{{{Unlocked, 5, 1}, {Unlocked}, {Locked}}, 1},
                          Case{{{Unlocked, 5, 2}, {Unlocked, 5, 2}, {Gold, 5, 3}, {Locked}}, 1}, Case{{{Gold, 5, 3}, {Gold, 5, 3}}, 1}})
    {
        Scoring::ScoreList records;
        for (const Scoring::LevelScoreData& record : c.records)
            records.push_back(std::make_shared<Scoring::LevelScoreData>(record));
        EXPECT_EQ(NextMissionIndex(records), c.next) << records.size() << " missions";
    }
}

TEST(Missions, OfABoughtVehicleComeFirstWithIt)
{
    const engine::TestServices services;
    const engine::World world;
    Scoring::StoreManager::Instance().UnlockItem(Scoring::StoreItemID::unlock_Marvoss);
    EXPECT_EQ(NextMission(), "level01");
    EXPECT_EQ(NextMission(VehicleType::Marvoss), "level11");
}

TEST(Missions, ToEarnCoinsAreThoseThatCanBeDriven)
{
    TestGui gui;
    Settings::GameSettings::Instance(); // chooses the list
    const engine::Handle<engine::SceneObject> object = gui.Touchable("earn coins", {0, 0});
    object->Add<Button>();
    AddByName(*object, "ChooseNextVehicleCommand", "{}");
    object->SetActive(true);
    gui.Frame();
    GarageConfig& garage = GarageConfigDataManager::Instance().Config();
    garage.SetCurrentVehicleType(VehicleType::Princes); // not his yet
    gui.Tap({0, 0});
    EXPECT_EQ(garage.CurrentVehicleType(), VehicleType::ClassicAmerican);
}

TEST(Missions, KeepTheRewardOfStarsNotYetWon)
{
    for (const auto& [stars, left] : {std::pair{0, 100}, {1, 75}, {2, 50}, {3, 0}})
        EXPECT_EQ(RewardLeft(100, stars), left) << stars << " stars";
}

TEST(Missions, ShowWhatCanStillBeWonAndBringTheirVehicle)
{
    TestGui gui;
    Settings::GameSettings::Instance(); // chooses the list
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
    engine::TestContent::Use({{"Levels/Marvoss/level02_trial.binary", "{}"}});
    EXPECT_EQ(missions(), before);
}
}
