/*
 * Plays the game from outside with taps, key presses and simulated frames, and reads the result
 * from menus, managers and texts on the screen. Each test calls Start itself, and what it changes
 * goes through the preferences to one file, so a second Start within a test shows what was really
 * kept. Taps go to fixed positions, whatever lies there, so a test first waits with Until for the
 * menu that it means to touch. Where driving would take too long, stars and coins are set directly
 * through the managers before the menu that depends on them opens.
 */
#include "WholeWay.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "levels/CampaignDriver.h"
#include "menus/ControllerMenuSupportAgent.h"
#include "menus/garage/GarageManager.h"
#include "menus/shop/CurrencyMenus.h"
#include "mission/MissionParameter.h"
#include "services/ads/VideoAdRequest.h"
#include "ui/input/ObserverCollider.h"
#include "ui/lists/SlideList.h"

#include <thread>

namespace Trevalo
{
TEST_F(WholeWay, FromStartToStarsThatStay)
{
    Start();
    EXPECT_TRUE(Hears(menuMusic) && !Hears(gameMusic));
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Tap(firstMission);
    WinLevel01();
    EXPECT_EQ(Game().GameResult, GameResult::Finished);
    EXPECT_EQ(StarsOfLevel01(), 3);
    MenuManager::Instance().OpenMenu("GameMode", false);
    Wait(0.1f);
    EXPECT_EQ(world->Find("NORMAL")->FindChild("count")->Get<TextSprite>()->Text(), "3/225");
    // Closed again before the tap on nextStep, which is meant for the end screen below this
    // window.
    MenuManager::Instance().CloseMenu("GameMode", false);

    Tap(nextStep);
    ASSERT_TRUE(Until([] { return Game().GameState() == GameState::WaitingForPlayer; }, 5));
    EXPECT_EQ(Game().CurrentLevelSettings->LevelName, "level02");
    Wait(1);
    EXPECT_TRUE(Hears(gameMusic) && !Hears(menuMusic));
    Tap(pause);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Wait(1);
    // Without a name, Hears accepts any playing source, so this fails even if only a button's
    // click gets past the pause.
    EXPECT_FALSE(Hears());
    Tap(leaveMission);
    ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
    // Leaving from the pause must not leave the game's clock stopped. Wait(1) runs 60 frames of
    // 16.667 ms, so the time has to grow by about one second.
    const float now = GameTime().Now();
    Wait(1);
    EXPECT_NEAR(GameTime().Now(), now + 1, 0.1f);
    EXPECT_TRUE(Hears(menuMusic) && !Hears(gameMusic));
    Quit();

    Start();
    Wait(1);                             // until the coins are counted up
    EXPECT_EQ(Text("coins won"), "380"); // includes the coins on the player's lane
    EXPECT_EQ(GarageConfigDataManager::Instance().Config().CurrentVehicleType(), VehicleType::ClassicAmerican) << "the one driven last";
    Tap(play);
    ASSERT_TRUE(Until([] { return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer; }, 5));
    EXPECT_EQ(Game().CurrentLevelSettings->LevelName, "level02");
    // The stars are read from the first record of the mode, so they are those of level01 although
    // level02 is loaded.
    EXPECT_EQ(StarsOfLevel01(), 3);
    EXPECT_EQ(PluginAgents::RemotePrefsAgent::GetInt(PrefNamesInt::FirstModeSelectLogged), 1) << "the statistics know of no start";
}

TEST_F(WholeWay, TheGarageKeepsWhatStandsThereWhenOneQuits)
{
    Start();
    MenuManager::Instance().OpenMenu("Garage");
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 5));
    // The colour is set before the tap turns to the next vehicle, so it belongs to the
    // ClassicAmerican while the RIB becomes the selected one. After the restart both are checked
    // separately.
    GarageVehiclesList::Instance()->CurrentGarageVehicle()->SetCurrentColorID(2);
    Tap({96.5f, 2}); // the next vehicle
    // The fixture's Quit waits for the main menu, which is not open here. The world is therefore
    // ended by hand, in the same order: first the world, then the preferences, so that the next
    // Start reads the file anew.
    world->Quit();
    world.reset();
    Services::Current().preferences = nullptr;

    Start();
    GarageConfig& garage = GarageConfigDataManager::Instance().Config();
    EXPECT_EQ(garage.CurrentVehicleType(), VehicleType::RIB);
    EXPECT_EQ(garage.GetSerializableParameters(VehicleType::ClassicAmerican)->currentColorID, 2);

    // The name needs its class here, because the local reference garage hides the position of the
    // button.
    Tap(WholeWay::garage);
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 5));
    // One further than the RIB stands the Marvoss. This time the garage is left by its back button
    // and the game by its menu, and the selection has to survive that way as well.
    Tap({96.5f, 2});
    Tap({-96.5f, 50}); // back
    Quit();
    Start();
    EXPECT_EQ(GarageConfigDataManager::Instance().Config().CurrentVehicleType(), VehicleType::Marvoss);
}

TEST_F(WholeWay, TheGarageOpensAtTheVehicleThatOneCanPay)
{
    const auto chosen = [] { return GarageConfigDataManager::Instance().Config().CurrentVehicleType(); };
    Start();
    // Set before the garage opens, since it chooses the vehicle to show on opening. The RIB costs
    // 500 coins, so this is just enough.
    Scoring::StoreManager::Instance().SetCurrencyCount(500);
    Tap(garage);
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 5));
    EXPECT_EQ(chosen(), VehicleType::RIB);
    Tap({-96.5f, 50}); // back, without buying it
    ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    // Looking at a vehicle without buying it must not change the one that drives: the list of
    // missions goes back to the vehicle owned.
    EXPECT_EQ(chosen(), VehicleType::ClassicAmerican);
}

TEST_F(WholeWay, WhoLeavesWithKeysIsAskedToo)
{
    Start();
    // These keys lead from the first button of the main menu to the one for quitting. The last
    // Return only opens the question, so the world must still be running half a second later.
    for (const Key key : {Key::Down, Key::Down, Key::Down, Key::Right, Key::Return})
        Press(key);
    Wait(0.5f);
    EXPECT_FALSE(world->IsQuitting());
    Press(Key::Return); // yes
    EXPECT_TRUE(world->IsQuitting());
}

TEST_F(WholeWay, KeysBeginAtTheChosenDifficulty)
{
    Start();
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    // The window is opened anew in each round and gets a single Down. If the selection began at a
    // fixed entry, both rounds would end at the same difficulty; only by starting from the chosen
    // one does the second round get further than the first.
    for (const GameDifficulty next : {GameDifficulty::Fun, GameDifficulty::Kids})
    {
        Tap(hardness);
        ASSERT_TRUE(Until([] { return IsOpen("GameMode"); }, 2));
        Press(Key::Down);
        Press(Key::Return);
        EXPECT_EQ(Settings::Chosen().GameDifficulty(), next);
        Tap(done);
        ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    }
}

TEST_F(WholeWay, KeysStayInARowOfTheSettings)
{
    Start();
    MenuManager::Instance().OpenMenu("Settings");
    ASSERT_TRUE(Until([] { return IsOpen("Settings"); }, 2));
    // Gives an empty name while nothing is selected, which lets the loop below go on pressing
    // instead of reading a missing button.
    const auto chosen = [] {
        const Handle<ObserverCollider> button = ControllerMenuSupport::ControllerMenuSupportAgent::Instance().Selected();
        return button ? button->Object().Name() : "";
    };
    // Goes down to the row that starts with Wheel, however many rows lie above it, but at most
    // five, so that a missing button fails the test instead of hanging it.
    for (int i = 0; i < 5 && chosen() != "Wheel"; ++i)
        Press(Key::Down);
    for (const char* next : {"Buttons", "Mouse", "Keys"})
    {
        Press(Key::Right);
        EXPECT_EQ(chosen(), next);
    }
}

TEST_F(WholeWay, KeysGoThroughTheVehiclesAndTheirMissions)
{
    Start();
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    const SlideList& pages = *world->Find("list")->Get<SlideList>();
    struct Case
    {
        Key key;
        int page;
    };
    // Left on the first page stays there, and Up and Down keep the page; only Left and Right turn
    // it. The current element is compared without its sign, as just the distance from the first
    // page matters.
    for (const Case& c : {Case{Key::Left, 0}, Case{Key::Right, 1}, Case{Key::Down, 1}, Case{Key::Right, 2}, Case{Key::Left, 1},
                          Case{Key::Left, 0}, Case{Key::Up, 0}})
    {
        Press(c.key);
        EXPECT_EQ(std::abs(pages.CalculateCurrentElement()), c.page);
        // The page number is right at once, but the next key waits until the list has had time to
        // slide.
        Wait(0.5f);
    }
    // Down twice goes from the vehicles into the missions of page 0, and Right then crosses to
    // page 1. That page begins with level06, so its second mission is level07.
    for (const Key key : {Key::Down, Key::Down, Key::Right})
        Press(key);
    Wait(1);
    const Handle<ObserverCollider> chosen = ControllerMenuSupport::ControllerMenuSupportAgent::Instance().Selected();
    EXPECT_EQ(chosen ? chosen->Object().Name() : "", "level07") << "the second one, as on the page before";
}

TEST_F(WholeWay, OnTheFirstStartTheGarageLeadsStraightOntoTheRoad)
{
    // The same place holds the button for buying while the vehicle shown is not owned.
    const Vector2 drive{73, -46};
    Start();
    Tap(garage);
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 5));
    Tap(drive);
    Load();
    EXPECT_EQ(Game().CurrentLevelSettings->LevelName, "level01");
    Tap(pause);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Tap(leaveMission);
    ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
    Tap(garage);
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 5));
    // The very same tap as before, but a mission has been started since, so the list of missions
    // opens instead of level01.
    Tap(drive);
    EXPECT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
}

TEST_F(WholeWay, TheMenusMusicIsBackAfterAVideo)
{
    Start();
    Wait(0.5f);
    ASSERT_TRUE(Hears(menuMusic));
    // The music was heard before, so hearing it half a second later shows that the video has given
    // the sound back.
    VideoAdRequest::ShowVideoAdOnly(VideoAdRequest::VideoAdVariant::VIDEO);
    EXPECT_FALSE(VideoAdRequest::IsCycleOpen()); // the video counts as watched at once
    Wait(0.5f);
    EXPECT_TRUE(Hears(menuMusic));
}

TEST_F(WholeWay, FiveMissionsBringTheNextVehicle)
{
    using Scoring::StoreManager;
    Start();
    Tap(play);
    // One driver serves all five missions. Drive waits for each to load, so the tap on nextStep
    // needs no wait of its own.
    CampaignDriver driver(*services.input);
    for (int mission = 1; mission <= 5; ++mission)
    {
        Drive(driver);
        ASSERT_EQ(Game().GameResult, GameResult::Finished) << "mission " << mission;
        Tap(nextStep);
    }
    // After the fifth mission nextStep leads to an offer instead of level06. The coins are still
    // untouched here, so those won on the way must suffice for it.
    ASSERT_TRUE(Until([] { return IsOpen("EndScreenCurrencyEnoughMenu"); }, 2));
    const int coins = 100; // too few for the garage to offer the third vehicle
    // The vehicle costs 500, so exactly these 100 coins must be left, which checkAll compares
    // before and after the restart.
    StoreManager::Instance().SetCurrencyCount(coins + 500);
    Tap(buy);
    ASSERT_TRUE(Until([] { return IsOpen("CongratulationsCurrencyPurchase"); }, 2));
    Tap({25, -48}); // drives the new vehicle
    ASSERT_TRUE(Until([] { return Settings::Chosen().LevelName() == "level06" && Game().GameState() == GameState::WaitingForPlayer; }, 8));
    Wait(1);
    EXPECT_FALSE(IsOpen("CongratulationsCurrencyPurchase"));
    Press(Key::Return); // closes the tutorial on steering a boat
    Wait(1);
    Tap(pause);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Tap(leaveMission);
    ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5));
    Tap(garage);
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 2));
    EXPECT_EQ(Text("vehicle"), "救生艇");
    Tap({8, -44}); // orange
    Tap({-96.5f, 50});

    // Runs once in the game that made the changes and once after a restart, so a difference
    // between the two can only come from saving or loading.
    const auto checkAll = [&] {
        GarageConfig& cars = GarageConfigDataManager::Instance().Config();
        EXPECT_EQ(cars.CurrentVehicleType(), VehicleType::RIB);
        EXPECT_EQ(cars.GetSerializableParameters(VehicleType::RIB)->currentColorID, 2);
        EXPECT_EQ(StoreManager::Instance().CurrencyCount(), coins);
        const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
        // Missions 1 to 5 are won, 6 to 10 were opened by the new vehicle but have no stars yet,
        // and mission 11 belongs to the next vehicle and is still locked.
        for (int i = 0; i < 11; ++i)
        {
            EXPECT_EQ(records[i]->StarCount > 0, i < 5) << "mission " << i + 1;
            EXPECT_EQ(records[i]->LevelState == Scoring::LevelState::Locked, i == 10) << "mission " << i + 1;
        }
    };
    checkAll();
    Quit();
    Start();
    checkAll();
}

TEST_F(WholeWay, PlayOffersTheNextVehicleOnceAllOpenMissionsAreWon)
{
    Start();
    const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
    // Stars are written straight into the game's own score records, which makes the first
    // vehicle's five missions count as won without driving them.
    for (int i = 0; i < 5; ++i)
        records[i]->StarCount = 3;
    Scoring::StoreManager::Instance().SetCurrencyCount(500);
    Tap(play);
    ASSERT_TRUE(Until([] { return IsOpen(CurrencyMenus::CommonEnoughCurrencyMenuName); }, 2));
    Tap(buy);
    Wait(1);
    // The first tap on the same button brought the offer. Now that the vehicle is bought, it
    // starts the first mission of that vehicle.
    Tap(play);
    EXPECT_TRUE(Until([] { return GameManager::Instance() && Settings::Chosen().LevelName() == "level06"; }, 8));
}

TEST_F(WholeWay, AMissionPlayedAgainOffersTheVehicleThatItsCoinsPay)
{
    Start();
    const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
    for (int i = 0; i < 5; ++i)
        records[i]->StarCount = 1;
    // One coin short of the price. Winning level01 again with more than its one star pays for the
    // stars gained, and that lifts the sum over 500.
    Scoring::StoreManager::Instance().SetCurrencyCount(499);
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Tap(firstMission);
    WinLevel01();
    Tap(nextStep);
    ASSERT_TRUE(Until([] { return IsOpen(CurrencyMenus::EndScreenEnoughCurrencyMenuName); }, 2));
    Tap(buy);
    ASSERT_TRUE(Until([] { return IsOpen("CongratulationsCurrencyPurchase"); }, 2));
    EXPECT_EQ(GarageConfigDataManager::Instance().Config().CurrentVehicleType(), VehicleType::RIB);
}

TEST_F(WholeWay, WhoLacksCoinsForTheNextVehicleGoesOnWithTheEasiestMission)
{
    Start();
    const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
    // Four missions have stars, so Play goes to the fifth, the first one without any.
    for (int i = 0; i < 4; ++i)
        records[i]->StarCount = 2;
    Tap(play);
    CampaignDriver driver(*services.input);
    Drive(driver); // the fifth mission
    // Set after the drive, because the mission itself pays coins, and before the tap, which
    // decides by them which window opens.
    Scoring::StoreManager::Instance().SetCurrencyCount(100);
    Tap(nextStep);
    ASSERT_TRUE(Until([] { return IsOpen("EndScreenCurrencyNotEnoughMenu"); }, 2));
    Tap({21.5f, -38}); // earn coins
    EXPECT_TRUE(Until([] { return Settings::Chosen().LevelName() == "level01" && Game().GameState() == GameState::WaitingForPlayer; }, 8));
    const int* coins = MissionParameter<int>(GameConfiguration::MissionConfigurationParameters::Reward);
    ASSERT_TRUE(coins);
    // Only what is still to be won is shown: with a reward of 90 and two stars already paid, that
    // would be 45.
    EXPECT_EQ(Text("reward"), std::to_string(*coins / 2)) << "two stars were paid for";
}

TEST_F(WholeWay, TheGarageSellsAVehicleAndPaintsIt)
{
    Start();
    Tap(garage);
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 2));
    const SceneObject& choice = *world->Find("choice");
    // Joins the names of both buttons when both are active, so comparing with one name also proves
    // that the other is hidden.
    const auto offers = [&] {
        return std::string(choice.FindChild("buy")->IsActive() ? "buy" : "") + (choice.FindChild("drive")->IsActive() ? "drive" : "");
    };
    // The marks stand 12 units apart, so a marker at x = 24 gives colour 2. The wait lets the
    // marker arrive, and rounding takes care of small remainders.
    const auto markedColor = [&] {
        Wait(0.5f);
        return std::lround(choice.FindChild("drive")->FindChild("colours")->FindChild("chosen")->LocalPosition().x / 12);
    };
    EXPECT_EQ(offers(), "drive");
    Press(Key::Right); // the next vehicle
    Tap({-96.5f, 50});
    ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 2));
    Scoring::StoreManager::Instance().SetCurrencyCount(500);
    Tap(garage); // still shows that vehicle, so buying it changes no selection
    ASSERT_TRUE(Until([] { return IsOpen("Garage"); }, 2));
    EXPECT_EQ(offers(), "buy");
    Tap({73, -46});
    ASSERT_TRUE(Until([] { return IsOpen(CurrencyMenus::CommonEnoughCurrencyMenuName); }, 2));
    Tap(buy);
    Wait(1);
    EXPECT_TRUE(Hears("Audio/Sound/GUI/unlock") && Hears("Audio/Sound/GUI/vroom"));
    EXPECT_EQ(offers(), "drive");
    EXPECT_EQ(markedColor(), 0);
    Tap({8, -44}); // orange
    EXPECT_EQ(markedColor(), 2);
    Tap({-96.5f, 2});
    EXPECT_EQ(markedColor(), 0) << "the other one has kept its own";
}

TEST_F(WholeWay, WhatWasChangedIsOnTheDiskWhenTheWindowLosesTheFocus)
{
    Start();
    Preferences().SetFloat("Music", 0.25f);
    // Pausing the world stands for the lost focus, and it alone has to trigger the writing: no
    // frame runs afterwards.
    world->SetPaused(true);
    // A second store reads the file each time, so this sees the disk and not the value in memory.
    // 0.25 has an exact binary form, so comparing with == is fine.
    const auto isKept = [this] { return PreferenceStore(file).Float("Music") == 0.25f; };
    for (int i = 0; i < 100 && !isKept(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(20)); // written in the background
    EXPECT_TRUE(isKept());
}

TEST_F(WholeWay, AFailureIsTriedAgain)
{
    Start();
    Tap(play);
    // This overload of Drive also checks the speed shown: 14 m/s are 50.4 km/h, give or take 5.
    Drive({{-178, 0, -7.4f}, {-160, 0, -8}, {-140, 0, -10.9f}}, 14); // a parked car stands there
    EXPECT_EQ(Game().GameResult, GameResult::Failed);
    EXPECT_EQ(StarsOfLevel01(), 0);
    Press(Key::Return); // the yellow button
    WinLevel01();
    EXPECT_EQ(Game().GameResult, GameResult::Finished);
    EXPECT_EQ(StarsOfLevel01(), 3);
    Tap(home);
    Quit();
}

TEST_F(WholeWay, WhoCrashesAtFullThrottleTurnsBackTimeWithTheLeftArrow)
{
    Start();
    Tap(play);
    Load();
    services.input->Hold(Key::Up).Hold(Key::Right);
    ASSERT_TRUE(Until([] { return IsOpen("TimeRewind"); }, 20));
    // The keys stay down for a second after the crash, as a startled player's would, and neither
    // they nor the brake may close the window for turning back time.
    Wait(1);
    services.input->Release(Key::Up).Release(Key::Right);
    Press(Key::Down); // too late to brake
    const float crash = Game().ElapsedTime;
    services.input->Hold(Key::Left);
    Wait(0.5f);
    services.input->Release(Key::Left);
    // Half a second of Left must take back more than 0.2 s of the mission's time.
    EXPECT_LT(Game().ElapsedTime, crash - 0.2f);
    services.input->Hold(Key::Up); // held at once, without pressing the yellow button
    EXPECT_TRUE(Until([] { return Game().GameState() == GameState::Playing && !IsOpen("TimeRewind"); }, 2));
}

TEST_F(WholeWay, HowHardItIsIsThePlayersChoice)
{
    const auto isReady = [] { return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer; };
    Start();
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Tap(hardness);
    Choose(easy, done);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Tap(firstMission);
    Load();
    // The easy mode doubles the time for the stars: a target of 30 s becomes 60 s.
    EXPECT_EQ(Game().BestTime, 2 * Levels::LevelDataManager::Instance().LastLoadedLevelData->Settings->TargetTime);
    Wait(1);
    Tap(pause);
    ASSERT_TRUE(Until([] { return IsOpen("PauseMenu"); }, 2));
    Tap({20, -4.5f});
    // Choosing with back closes the window without a new start, so the mission goes on with the
    // difficulty it began with.
    Choose(invincible, back);
    Wait(1);
    EXPECT_EQ(Settings::Chosen().GameDifficulty(), GameDifficulty::Kids) << "taken back: nothing was started";
    Tap({20, -4.5f});
    // This time the choice is neither confirmed nor taken back when the game ends. The next start
    // must still find the earlier one.
    ASSERT_TRUE(Until([] { return IsOpen("GameMode"); }, 2));
    Tap(invincible);
    world->Quit(); // by the window's cross
    world.reset();
    Services::Current().preferences = nullptr;

    Start();
    EXPECT_EQ(Settings::Chosen().GameDifficulty(), GameDifficulty::Kids);
    Tap(play);
    // In the easy mode this crash still ends the mission. Below, the same car is hit while
    // invincible, and there the mission must go on.
    Drive({{-178, 0, -7.4f}, {-160, 0, -8}, {-140, 0, -10.9f}}, 14); // a parked car stands there
    EXPECT_EQ(Game().GameResult, GameResult::Failed);
    Tap({30, -48});
    Choose(invincible, again);
    ASSERT_TRUE(Until(isReady, 5));
    Wait(1);
    // After the restart no window may be left open, neither the end screen nor the one of
    // difficulties, as it would lie over the pedals.
    for (const auto& [name, window] : MenuManager::Instance().MenuWindows())
        EXPECT_EQ(window->CurrentMenuState(), MenuState::Closed) << name;
    Tap({0, 0}); // beside all buttons: the pedals come back
    // Holds the pedal at (90, -38) in GUI units, which is pixel (1180, 132).
    services.input->TouchDown({640 + 6 * 90, 360 - 6 * 38}, 0);
    Wait(2);
    EXPECT_GT(Game().Vehicle->Velocity(), 2);
    services.input->TouchUp(0);
    bool hasCrashed = false;
    Game().Vehicle->VehicleCollision.Add([&] { hasCrashed = true; });
    ScriptedDriver driver(*services.input);
    driver.way = {{-160, 0, -8}, {-140, 0, -10.9f}};
    // The comma operator drives one step per frame and then returns whether the collision has been
    // reported.
    EXPECT_TRUE(Until([&] { return driver.Drive(*Game().Vehicle), hasCrashed; }, 20));
    driver.LetGo();
    Wait(3);
    EXPECT_EQ(Game().GameState(), GameState::Playing);
}

TEST_F(WholeWay, AnotherDifficultyKeepsThePageOfMissions)
{
    Start();
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Tap({-55.4f, -47}); // the ambulance
    Wait(1);
    const Handle<SlideList> pages = world->Find("list")->Get<SlideList>();
    // The pages count from 0, so the ambulance's is the fourth. Choosing another difficulty must
    // not send the list back to the first.
    ASSERT_EQ(std::abs(pages->CalculateCurrentElement()), 3);
    Tap(hardness);
    Choose(easy, done);
    Wait(1);
    EXPECT_EQ(std::abs(pages->CalculateCurrentElement()), 3);
}

TEST_F(WholeWay, TheVehicleBesideTheMissionsTurnsThePagesToo)
{
    Start();
    Tap(missions);
    ASSERT_TRUE(Until([] { return IsOpen("Levels"); }, 2));
    Wait(1);
    const Vector3 vehicle = world->Find("card ClassicAmerican")->Position();
    // The card's position is in GUI units and is turned into pixels the same way as in Tap.
    const Vector2 finger{640 + 6 * vehicle.x, 360 + 6 * vehicle.y};
    services.input->TouchDown(finger);
    // Drags 300 pixels to the left, 30 in each frame. A frame runs before each move and once more
    // before the finger lifts, so the list sees every position and not just a jump.
    for (float way = 0; way <= 300; way += 30)
    {
        Frame();
        services.input->TouchMove(finger - Vector2{way, 0});
    }
    Frame();
    services.input->TouchUp();
    Wait(1);
    EXPECT_EQ(std::abs(world->Find("list")->Get<SlideList>()->CalculateCurrentElement()), 1);
}

/// Counts the frames until each next screen, from the menu through a lost and a won mission and back. Ads must not add any.
TEST_F(WholeWay, IsAsFastWithAnyAds)
{
    // One way in which ads can behave: the tag that the configuration names, whether the scripted
    // provider shows anything, and when it fails, with 0 where no failure is wanted.
    struct Kind
    {
        const char* name;
        const char* tag;
        bool shows;
        float failsAfter;
    };
    std::string expected;
    for (const Kind& kind : {Kind{"none", "Nobody", false, 0}, Kind{"refuses", "X", false, 0}, Kind{"never answers", "X", true, 0},
                             Kind{"fails late", "X", true, 2}, Kind{"the own ones", "NV", true, 0}})
    {
        // Both copies must go, or a later kind would start with the progress of the one before and
        // count other frames.
        for (const char* copy : {"", ".previous"}) // starts as a new player
            std::filesystem::remove(file + copy);
        Start();
        if (kind.tag == std::string("X"))
        {
            const Handle<ScriptedProvider> provider = ScriptedProvider::Make("X", kind.shows);
            provider->failsAfter = kind.failsAfter;
        }
        Hubrex::Dictionary config{{"BANNER_SEQUENCE", kind.tag}, {"END_GAME_AD_INTERVAL", "1"}, {"HX_SAVE_CP", "FALSE"}};
        // Each full-screen variant gets the same tag, so no ad of another kind can slip into the
        // measurement.
        for (const auto variant : ValuesOf<AdManager::FullScreenVariant>())
            config["AD_VARIANT_" + NameOf(variant)] = kind.tag;
        Hubrex::Instance()->platformHubrex->UpdateConfiguration(config);
        Wait(1);

        std::string way;
        // Presses the key, counts the frames until the screen is there and appends the number to
        // way. The frames of the press itself are not counted, and after 1000 it gives up, so that
        // a missing screen cannot hang the test. The five seconds afterwards leave time for a late
        // failure to arrive.
        const auto next = [&](Key key, auto isThere) {
            int frames = 0;
            if (AdManager::IsScreenTaken())
                Press(Key::Escape); // closes the ad's picture
            Press(key);
            while (!isThere() && frames < 1000)
                Frame(), ++frames;
            way += std::to_string(frames) + " ";
            Wait(5);
        };
        const auto isReady = [] { return GameManager::Instance() && Game().GameState() == GameState::WaitingForPlayer; };
        next(Key::Return, isReady);
        for (const GameResult result : {GameResult::Failed, GameResult::Finished})
        {
            Press(Key::Up);
            // Ends the mission directly, without driving. Up has started it just before.
            Game().PlayEndGameAnimation(result);
            ASSERT_TRUE(Until([] { return IsOpen("EndGameMenu"); }, 20)) << kind.name;
            Wait(5);
            next(Key::Return, isReady);
        }
        next(Key::Escape, [] { return IsOpen("PauseMenu"); });
        if (AdManager::IsScreenTaken())
            Press(Key::Escape);
        Tap(leaveMission);
        ASSERT_TRUE(Until([] { return IsOpen("Play"); }, 5)) << kind.name;
        // The first kind, without ads, sets the measure. Its four numbers must come out exactly
        // the same for each later kind, so even one frame more is a failure.
        if (expected.empty())
            expected = way;
        EXPECT_EQ(way, expected) << kind.name;
        world.reset();
        Services::Current().preferences = nullptr;
    }
}
}
