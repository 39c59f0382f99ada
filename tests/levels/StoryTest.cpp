/*
 * Plays whole missions in a simulated world and checks how dialogues, descriptions, comics,
 * tutorials and the pause menu take turns with the game. A test builds a `Mission`, which loads a
 * level, and then lets time pass with `Wait` or `RunUntil` while it presses keys, clicks buttons
 * or calls the managers directly. Events are gathered by name in the mission, and `Story()` hands
 * them over as one line of words, so that an expected order can be written as plain text. The
 * managers for menus, stories, comics, settings and scores are singletons, so a mission is built
 * before they are asked for anything. Waiting times are part of what is tested: many of them place
 * an action before, during or after a fade or a load.
 */
#include "Mission.h"
#include "controls/SteeringButtonsControll.h"
#include "engine/data/ResourceStore.h"
#include "engine/render/Material.h"
#include "engine/render/Screen.h"
#include "engine/scene/Template.h"
#include "levels/LevelLoader.h"
#include "menus/EnterKey.h"
#include "menus/missions/LevelCommands.h"
#include "mission/MissionParameter.h"
#include "mission/level/GameFinishMonitor.h"
#include "navigation/OnObjectAnimationPlayer.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/StoreManager.h"
#include "scoring/statistics/StatisticsManager.h"
#include "ui/input/Button.h"
#include "ui/input/ObserverCollider.h"
#include "vehicles/driver/InputManager.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// Plays a mission of two steps with a start story, a description, a comic between the steps and an end story. Closes each of them after
/// `patience` seconds, and returns the events.
std::string StoryOfLevel05(float patience)
{
    // Listening begins after the constructor has returned. The expected record accordingly has a
    // "told" for the opening dialogue but no "dialog" before it, while the closing dialogue has
    // both.
    Mission mission("level05", true);
    Story::StoryManager& story = *Story::StoryManager::Instance();
    mission.Listen(story.DialogStarted, "dialog");
    mission.Listen(story.DialogFinished, "told");
    mission.Listen(StoryMissionDecription::Instance()->MissionDescriptionClosed, "described");
    Levels::AnimationManager& comics = *Levels::AnimationManager::Instance();
    mission.Listen(comics.AnimationStared, "comic");
    mission.Listen(comics.AnimationEnded, "drawn");
    mission.Listen(comics.AnimationWindowClosed, "closed");

    // Follows these points whenever the searcher has nothing to do.
    ScriptedDriver driver(*mission.world.input);
    driver.way = {{-11.7f, 0, -121}, {-11.7f, 0, -98}, {-13.5f, 0, -92.5f}, {-18, 0, -88}, {-21.5f, 0, -84.5f}, {-22.5f, 0, -78}};
    float shownSince = 0; // time at which the current window was opened
    // Once false it stays false, so a HUD that is missing for a single step fails the run even if
    // it comes back.
    bool hasHud = true;
    MenuManager& menus = MenuManager::Instance();
    const auto isOpen = [&](const char* name) { return menus.GetMenu(name)->IsOpenOrOpening(); };
    // The condition does the playing as well: each time it is asked, it closes what is due, then
    // steers, and then says whether the end screen is reached. 90 s is the limit for both steps of
    // the mission together.
    const bool hasEnded = mission.RunUntil(
        [&] {
            // Without a window the clock is moved along, so that patience counts from the step in
            // which one opens. With a patience of 0 a window is closed the first time it is seen;
            // with 0.4 it goes at the first step that is at least 0.4 s later.
            if (!isOpen("StoryMenu") && !isOpen("MissionDescription") && !isOpen("Comic"))
            {
                shownSince = GameTime().RealNow();
                const Handle<SceneObject> hud = mission.world.Find("above");
                // The HUD is looked at from one second of play onwards, which leaves it time to
                // return to its place at height 0.
                if (mission.Game().GameState() == GameState::Playing && mission.Game().ElapsedTime > 1)
                    hasHud = hasHud && hud && hud->Position().y == 0;
            }
            else if (GameTime().RealNow() - shownSince >= patience)
            {
                // Starts the clock anew after each action too, because a window can need several:
                // a comic is first completed and, one more patience later, closed.
                shownSince = GameTime().RealNow();
                // The order matters when windows overlap: the dialogue is left before the
                // description, and the description before the comic. A comic can be closed once
                // the next step waits for the player; until then its remaining pictures are shown
                // at once.
                if (isOpen("StoryMenu"))
                    story.SkipDialog();
                else if (isOpen("MissionDescription"))
                {
                    // Closing the window is not enough here: the pause has to be lifted and the
                    // closing reported as well, otherwise "described" would be absent from the
                    // record and the mission would not go on to "Playing".
                    menus.CloseMenu("MissionDescription");
                    mission.Game().PauseLevel(false);
                    StoryMissionDecription::Instance()->OnMissionDescriptionClosed();
                }
                else if (mission.Game().GameState() == GameState::WaitingForPlayer)
                    comics.CloseAnimation();
                else
                    comics.ShowAllTiles();
            }
            // Relies on the order of the game states: those up to and including `Playing` let the
            // driver steer, the later ones do not. A vehicle may be absent while a step loads.
            if (mission.Game().Vehicle && mission.Game().GameState() <= GameState::Playing && !mission.Game().IsPaused())
            {
                // The search comes first; the driver gets the wheel in the steps in which it
                // returns false.
                if (!mission.searcher.Search())
                    driver.Drive(*mission.Game().Vehicle);
            }
            return mission.Game().GameState() == GameState::EndGameScreen;
        },
        90);
    EXPECT_TRUE(hasHud);
    // Reaching the end screen is not enough, since a lost mission gets there as well; the result
    // has to be `Finished`.
    EXPECT_TRUE(hasEnded && mission.Game().GameResult == GameResult::Finished) << "it hit " << mission.hit;
    EXPECT_EQ(mission.Game().CurrentScoreData()->StarCount, 3);
    return mission.Story();
}

/// Loads a mission with an opening dialogue, during which the player is in another program. The pause menu is open afterwards.
void BeginAndLookElsewhere(Mission& mission, float seconds, const char* level = "level15")
{
    // `LoadLevel` is given no name, so the choice has to be made before it.
    Settings::Chosen().SetLevelName(level);
    mission.Game().LoadLevel(false);
    // A failed ASSERT leaves this function but not the test that called it, and needs a function
    // that returns nothing.
    ASSERT_TRUE(mission.RunUntil([] { return Mission::IsTold(); }, 3));
    mission.world.SetPaused(true);
    mission.Wait(seconds);
    mission.world.SetPaused(false);
    // Gives the pause menu a moment to open before it is looked for.
    mission.Wait(0.1f);
    ASSERT_TRUE(MenuManager::Instance().GetMenu("PauseMenu")->IsOpenOrOpening());
}

// The texts of the line windows, joined without a separator. Tests compare two results to learn
// whether the same line is still being shown, so an empty window does no harm.
std::string Said()
{
    std::string all;
    for (const auto& window : Story::StoryManager::Instance()->lineWindows)
        all += window->linesFont->Text();
    return all;
}
}

// A restart in the very step in which the closing dialogue announces itself must not let its
// windows open later on.
TEST(Story, NothingOfTheClosingDialogueIsLeftAfterARestartAsItBegins)
{
    Mission mission("level01", true);
    MenuManager& menus = MenuManager::Instance();
    menus.CloseAll(false);
    mission.Start();
    bool fadesIn = false;
    // Added after the start, so that it is the closing dialogue that sets the flag and not the
    // opening one.
    Story::StoryManager::Instance()->DialogStarted.Add([&] { fadesIn = true; });
    mission.Game().PlayEndGameAnimation();
    ASSERT_TRUE(mission.RunUntil([&] { return fadesIn; }, 5));
    menus.CloseAll(false);
    mission.Game().RestartLevel();
    menus.OpenMenu("Loading", false);
    mission.Load();
    // Long enough for a fade that was already under way to show itself, if the restart had not
    // ended it.
    mission.Wait(3);
    for (const char* name : {"StoryMenu", "BackgroundMenu"})
        EXPECT_FALSE(menus.GetMenu(name)->IsOpenOrOpening()) << name;
}

// The tutorial pauses the game when the level is first loaded. After it has been closed, a restart
// of the same level has to leave it closed.
TEST(Tutorial, StopsTheGameOnceUntilItIsClosed)
{
    Mission mission("level01", true);
    mission.Wait(0.1f);
    const MenuWindow& tutorial = *MenuManager::Instance().GetMenu("Tutorial_1");
    EXPECT_TRUE(tutorial.IsOpenOrOpening());
    EXPECT_TRUE(mission.Game().IsPaused());
    MenuManager::Instance().CloseMenu("Tutorial_1");
    EXPECT_FALSE(mission.Game().IsPaused());
    mission.Game().RestartLevel();
    mission.Load();
    mission.Wait(0.5f);
    EXPECT_FALSE(tutorial.IsOpenOrOpening());
}

// Two things hold the game at once, the tutorial and the pause menu. Closing the first must not
// lift the pause of the second; the game goes on after both are closed.
TEST(Tutorial, LeavesTheGameToThePauseMenuBehindIt)
{
    Mission mission("level03", true);
    Settings::Chosen().SetLevelName("level01");
    mission.Game().LoadLevel(false);
    mission.Wait(0.1f);
    mission.world.SetPaused(true); // the player looks elsewhere while it loads
    mission.Wait(1);
    mission.world.SetPaused(false);
    mission.Wait(0.1f);
    MenuManager::Instance().CloseMenu("Tutorial_1");
    EXPECT_TRUE(mission.Game().IsPaused());
    MenuManager::Instance().CloseMenu("PauseMenu");
    EXPECT_FALSE(mission.Game().IsPaused());
}

TEST(Tutorial, ShowsTheStickToWhoHasChosenTheMouse)
{
    Mission mission("level03");
    MenuManager& menus = MenuManager::Instance();
    // Opens the tutorial anew for each question, because the part to show is to follow the
    // controls in use at that moment, and closes it again for the next one.
    const auto isShown = [&](const char* part) {
        menus.OpenMenu("Tutorial_1", false);
        const bool found = menus.GetMenu("Tutorial_1")->Object().FindBelow(part)->IsActive();
        menus.CloseMenu("Tutorial_1", false);
        return found;
    };
    EXPECT_TRUE(isShown("keys"));
    // Choosing the stick does not suffice: it is shown while the screen is in use. As soon as keys
    // are used the keys are back, although the chosen type is still the stick.
    SteeringButtonsControll::Instance()->SetSteeringType(SteeringOptionsManager::stickType);
    InputManager::UseScreen();
    EXPECT_TRUE(isShown("stick"));
    EXPECT_FALSE(isShown("keys"));
    InputManager::UseKeys();
    EXPECT_TRUE(isShown("keys"));
}

// However early the windows are closed, the same events must follow in the same order. The most
// patient run is checked against the written record first, and the hasty ones are then compared
// with it.
TEST(Story, GoesOnHoweverSoonItIsLeft)
{
    const std::string whole = StoryOfLevel05(20);
    // "Playing started" occurs twice, once for each step. Between "comic" and "closed" the second
    // step is loaded behind the pictures, and it begins to play after the comic has been closed.
    EXPECT_EQ(
        whole,
        "vehicle WaitingForPlayer loaded told described Playing started comic records LoadingLevel preload drawn vehicle WaitingForPlayer "
        "loaded closed Playing started EndGameAnimation swing dialog told EndGameScreen finished");
    // From closing at first sight, through leaving in the middle of a fade, to reading for a
    // while.
    for (const float patience : {0.0f, 0.1f, 0.4f, 1.0f, 3.0f})
        EXPECT_EQ(StoryOfLevel05(patience), whole) << "left after " << patience << " s";
}

// The key for driving is held for three seconds while somebody speaks. A shift of less than half a
// metre counts as standing still.
TEST(Story, NobodyDrivesOffBehindIt)
{
    for (const char* level : {"level15", "level70"}) // a car, and a boat
    {
        Mission mission(level, true);
        ASSERT_TRUE(Mission::IsTold());
        const Vector3 start = mission.Game().Vehicle->Position();
        mission.world.input->Hold(Key::Up);
        mission.Wait(3);
        EXPECT_LT(Distance(mission.Game().Vehicle->Position(), start), 0.5f) << level;
    }
}

// Looking elsewhere must not use up a dialogue. The first half tests the opening one, which waits
// behind the pause menu, the second half the closing one, which has to stay at the line that was
// being said.
TEST(Story, WaitsForWhoLooksElsewhere)
{
    Mission mission("level03", true);
    BeginAndLookElsewhere(mission, 20, "level42");
    mission.Wait(20); // the pause menu hides it
    EXPECT_FALSE(Mission::IsTold());
    // Leaves the pause menu, after which the dialogue is expected to be back within a second.
    mission.world.input->Hold(Key::Escape).Release(Key::Escape);
    mission.Wait(1);
    EXPECT_TRUE(Mission::IsTold());
    // Nobody skips anything here, so the limit has to cover the whole dialogue.
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::WaitingForPlayer; }, 40));
    EXPECT_FALSE(Mission::IsTold()) << "somebody who is silent covers the game";
    EXPECT_FALSE(mission.Game().IsPaused());

    mission.Start();
    mission.Game().PlayEndGameAnimation(GameResult::Finished);
    ASSERT_TRUE(mission.RunUntil([] { return Mission::IsTold(); }, 10));
    mission.Wait(2);
    // Remembered before the player turns away, to be compared after 30 s of absence and a key
    // press.
    const std::string line = Said();
    mission.world.SetPaused(true);
    mission.Wait(30);
    mission.world.SetPaused(false);
    mission.Wait(0.1f);
    // Comes 0.1 s after the return, too soon to be meant for the dialogue, and so must not move it
    // on to another line.
    mission.world.input->Hold(Key::Return).Release(Key::Return); // as the click that brings the window back
    mission.Wait(0.3f);
    EXPECT_TRUE(Mission::IsTold()) << "what is said after it";
    EXPECT_EQ(Said(), line);
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 40));
}

// The dialogue has just ended and the displays are on their way back when the player turns away.
// After the pause menu is closed, the pause button has to be within reach again.
TEST(Story, GivesTheDisplaysBackAlsoToWhoTurnsAwayAsItEnds)
{
    Mission mission("level17", true);
    mission.Wait(1);
    Story::StoryManager::Instance()->SkipDialog();
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::WaitingForPlayer; }, 5));
    mission.world.SetPaused(true);
    mission.Wait(0.1f);
    mission.world.SetPaused(false);
    MenuManager::Instance().CloseMenu("PauseMenu");
    mission.Wait(1);
    EXPECT_TRUE(PlaceToPress(*mission.world.Find("pause")->FindBelow<ObserverCollider>()));
}

// The pause menu can come up before, during or after the dialogue. In each case it has to stay in
// front until it is left, and then give way to whatever was due: the dialogue or the description.
TEST(Story, GoesOnOnlyOnceThePauseMenuIsLeft)
{
    for (const std::string moment : {"while it loads", "as somebody speaks", "as they leave"})
    {
        SCOPED_TRACE(moment);
        const bool isLoading = moment == "while it loads", isEnding = moment == "as they leave";
        Mission mission("level03", true);
        MenuManager& menus = MenuManager::Instance();
        // Waits a second before it looks, so that the answer is the menu that has settled and not
        // one that is still fading. Empty when no menu is open.
        const auto seen = [&] {
            mission.Wait(1);
            return menus.CurrentMenu() ? menus.CurrentMenu()->Object().Name() : "";
        };
        // Includes the wait of `seen`, so every key press in this test takes a second.
        const auto press = [&](Key key) {
            mission.world.input->Hold(key).Release(key);
            return seen();
        };
        Settings::Chosen().SetLevelName("level05"); // has a description after its dialogue
        mission.Game().LoadLevel(false);
        // 0.1 s falls into the loading, 1.5 s into the dialogue, as the next check confirms.
        mission.Wait(isLoading ? 0.1f : 1.5f);
        EXPECT_EQ(Mission::IsTold(), !isLoading);
        if (isEnding)
            Story::StoryManager::Instance()->SkipDialog();
        // 0.4 s after the skip the speakers are still leaving. In the other two cases no time is
        // added.
        mission.Wait(isEnding ? 0.4f : 0);
        mission.world.SetPaused(true); // the player turns to another program
        mission.Wait(1);
        mission.world.SetPaused(false);
        EXPECT_EQ(seen(), "PauseMenu");
        // One menu on top of another: Escape has to lead back by one, to the pause menu, and not
        // straight into the game.
        menus.OpenMenu("Settings");
        EXPECT_EQ(seen(), "Settings");
        EXPECT_EQ(press(Key::Escape), "PauseMenu");
        EXPECT_TRUE(mission.Game().IsPaused());

        // Now the pause menu itself is left. If the dialogue had been skipped before, the
        // description is next; otherwise it is the dialogue's turn.
        EXPECT_EQ(press(Key::Escape), isEnding ? "MissionDescription" : "StoryMenu");
        // In the third case the dialogue is already over, and this further skip must leave the
        // description where it is.
        Story::StoryManager::Instance()->SkipDialog();
        EXPECT_EQ(seen(), "MissionDescription");
        EXPECT_TRUE(mission.Game().IsPaused());
        // The description is the last window and the last reason for the pause; after it there is
        // no menu, and the game runs.
        EXPECT_EQ(press(Key::Return), "");
        EXPECT_FALSE(mission.Game().IsPaused());
        EXPECT_TRUE(PlaceToPress(*mission.world.Find("pause")->FindBelow<ObserverCollider>())) << "the displays are away";
    }
}

// A dialogue at the start of the second step meets the comic that still covers it. Both have to
// come to an end without one blocking the other.
TEST(Story, IsToldBeforeTheNextStepToo)
{
    Mission mission("level05");
    mission.Wait(1.5f); // until the comic is there
    mission.Start();
    // The second step has no opening dialogue of its own, so it borrows the element's other one.
    // This has to be hooked in before the comic is called, and the element looked up when the
    // vehicle is loaded, since it belongs to the step that is loaded then.
    mission.Game().VehicleLoaded.Add([&] {
        Story::StoryLevelElement& story = *mission.world.Find<Story::StoryLevelElement>();
        story.storyStartData = story.storyData;
    });
    mission.world.Find<Levels::OnObjectAnimationPlayer>()->CallAnimation();
    mission.listens = true;
    EXPECT_TRUE(mission.RunUntil([] { return Mission::IsTold(); }, 10)) << "each waits for the other";
    mission.listens = false;
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::WaitingForPlayer; }, 5));
}

// Restarts from the pause menu while a dialogue waits behind it. The new attempt has to reach the
// player with neither the loading window nor a description left in front.
TEST(Story, MayBeLeftToStartAnew)
{
    for (const char* level : {"level15", "level05"}) // the second one has a description after its dialogue
    {
        Mission mission("level03", true);
        BeginAndLookElsewhere(mission, 0.5f, level);
        const MenuManager& menus = MenuManager::Instance();
        // The button is found through the command it carries, and raising its event stands for a
        // click.
        const Handle<Button> restart = menus.GetMenu("PauseMenu")->FindBelow<RetryLevelCommand>()->Get<Button>();
        // The result is dropped on purpose: reading the record empties it, so that the next
        // reading begins with the click.
        mission.Story();
        restart->ButtonUp.Raise(*restart);
        mission.Wait(0.2f);
        restart->ButtonUp.Raise(*restart); // while the speakers are still leaving
        mission.Wait(3);
        // Two clicks, but a single "restart": the second has to be ignored. The first two words
        // belong to the attempt that was interrupted.
        EXPECT_EQ(mission.Story(),
                  "WaitingForPlayer loaded restart RestartingLevel records LoadingLevel preload vehicle WaitingForPlayer loaded");
        for (const char* window : {"Loading", "MissionDescription"})
            EXPECT_FALSE(menus.GetMenu(window)->IsOpenOrOpening()) << window << " covers " << level;
    }
}

TEST(Story, ItsComicMayBeLeftToStartAnew)
{
    for (const char* step : {"level05", "level05a"}) // while the pictures still appear; after the next step has loaded behind them
    {
        Mission mission("level05");
        MenuManager& menus = MenuManager::Instance();
        // Used before and after the restart, the second time to prove that the comic can be
        // reached again.
        const auto reachComic = [&] {
            mission.listens = false;
            mission.Wait(1.5f); // until the comic is there
            mission.Start();
            mission.listens = true;
            mission.world.Find<Levels::OnObjectAnimationPlayer>()->CallAnimation();
            mission.Wait(0.5f);
            EXPECT_TRUE(menus.GetMenu("Comic")->IsOpenOrOpening()) << "before " << step;
        };
        reachComic();
        // For "level05" this holds at once, so the restart falls into the first pictures. For
        // "level05a" it waits until the second step is current and has finished loading.
        ASSERT_TRUE(
            mission.RunUntil([&] { return mission.Game().CurrentLevelSettings->LevelName == step && !mission.Game().IsLoadingLevel; }, 10));
        menus.OpenMenu("PauseMenu");
        mission.Wait(0.5f);
        mission.Story();
        const Handle<Button> restart = menus.GetMenu("PauseMenu")->FindBelow<RetryLevelCommand>()->Get<Button>();
        restart->ButtonUp.Raise(*restart);
        const Handle<SceneObject> told = menus.GetMenu("Loading")->Object().FindChild("details");
        // Read right after the click, while the loading window is up. The bare word without a
        // value would mean that it describes a step without a target, though the restart leads
        // back to the first one.
        EXPECT_NE(told->FindChild("target")->Get<Label>()->Text(), "Target ") << "the first step has one";
        mission.Wait(3);
        EXPECT_EQ(mission.Story(), "restart RestartingLevel records LoadingLevel preload vehicle WaitingForPlayer loaded");
        reachComic();
    }
}

// The difficulty is changed in a menu opened on top of the pause menu. The new attempt must be
// loaded with it, so both the choice and the settings of the loaded level are compared.
TEST(Story, MayBeLeftForAnotherDifficulty)
{
    Mission mission("level03", true);
    BeginAndLookElsewhere(mission, 0.5f);
    const Handle<MenuWindow> window = MenuManager::Instance().GetMenu("GameMode");
    MenuManager::Instance().OpenMenu("GameMode");
    mission.Wait(1);
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Fun);
    const Handle<Button> again = window->FindBelow<RetryLevelWithModeMenuCommand>()->Get<Button>();
    again->ButtonUp.Raise(*again);
    mission.Wait(3);
    EXPECT_EQ(Settings::Chosen().GameDifficulty(), GameDifficulty::Fun);
    EXPECT_EQ(Settings::GameSettings::Instance().loadedLevelSettings.GameDifficulty(), GameDifficulty::Fun);
}

// Wins four times in a row: level42 twice, then level43 twice. The first win of each level has a
// closing dialogue, the second has none.
TEST(Story, TheEndOfEachMissionIsToldOnceHoweverOftenItIsWon)
{
    Mission mission("level42");
    mission.Start();
    mission.Listen(Story::StoryManager::Instance()->DialogStarted, "dialog");
    const char *told = "EndGameAnimation swing dialog EndGameScreen finished", *isKnown = "EndGameAnimation swing EndGameScreen finished";
    // Each pair holds the record expected for this win and the level to play after it. If that is
    // the current level it is restarted, as after the first, third and fourth win; after the
    // second, level43 is loaded.
    for (const auto& [end, next] : {std::pair{told, "level42"}, {isKnown, "level43"}, {told, "level43"}, {isKnown, "level43"}})
    {
        mission.Story();
        mission.Game().PlayEndGameAnimation(GameResult::Finished);
        EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 10));
        EXPECT_EQ(mission.Story(), end);
        EXPECT_FALSE(Resources().Load<Material>("materials/story_background")->Texture()) << "hides where the mission ended";
        MenuManager::Instance().CloseAll(false);
        // Drops what closing the menus may have recorded, so that the check below sees the loading
        // alone.
        mission.Story();
        Settings::LevelSettings& chosen = Settings::GameSettings::Instance().levelSettings;
        const bool isKnownTask = chosen.LevelName() == next;
        if (isKnownTask)
            mission.Game().RestartLevel();
        else
        {
            chosen.SetLevelName(next);
            LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
        }
        mission.Load();
        // An opening dialogue is expected exactly when the level is new, which here is the case
        // after the second win.
        EXPECT_EQ(mission.Story().find("dialog") == std::string::npos, isKnownTask) << "the task is told once, too";
        mission.Start();
    }
}

// Stars, coins and statistics have to be stored at the moment of winning, before the closing
// dialogue, and must not be counted again at the end screen.
TEST(Story, WhatAMissionHasBroughtIsKeptBeforeAnybodySpeaksAndOnce)
{
    Mission mission("level42", true);
    Statistics::StatisticsManager& statistics = Statistics::StatisticsManager::Instance();
    statistics.Init();
    mission.RunUntil([] { return Mission::IsTold(); }, 3);
    Story::StoryManager::Instance()->SkipDialog();
    mission.RunUntil([] { return !Mission::IsTold(); }, 3);
    mission.Start();
    const int* reward = MissionParameter<int>(GameConfiguration::MissionConfigurationParameters::Reward);
    ASSERT_TRUE(reward);
    // Worked out before the win and used for both checks, so a reward that is paid twice would
    // fail the second one.
    const int coins = Scoring::StoreManager::Instance().CurrencyCount() + *reward;
    // Forgets what is held in memory and reads it back, so a value that was merely changed but not
    // stored is noticed.
    const auto expectAllKept = [&](const char* when) {
        Scoring::LevelScoreDataManager& scores = Scoring::LevelScoreDataManager::Instance();
        scores.ClearScoresCache(); // what follows is read from the store, as at the next start
        Scoring::StoreManager::Instance().LoadStoreData();
        statistics.LoadStatistics();
        EXPECT_EQ(scores.LoadModeScores()[mission.Game().LevelIndex]->StarCount, 3) << when;
        EXPECT_EQ(Scoring::StoreManager::Instance().CurrencyCount(), coins) << when;
        EXPECT_EQ(statistics.Stats().LevelHistory.size(), 1u) << when;
    };
    mission.Game().PlayEndGameAnimation(GameResult::Finished);
    // A defeat that arrives after the win must change neither what is stored nor the result, which
    // is checked again at the end.
    mission.Game().Lose(FailureCause::TimeUp); // too late
    expectAllKept("as soon as it is won");
    ASSERT_TRUE(mission.RunUntil([] { return Mission::IsTold(); }, 10));
    Story::StoryManager::Instance()->SkipDialog();
    ASSERT_TRUE(mission.RunUntil([&] { return mission.Game().GameState() == GameState::EndGameScreen; }, 10));
    expectAllKept("at the end screen");
    EXPECT_EQ(mission.Game().GameResult, GameResult::Finished);
}

// The choice is changed between the start and the win. The three stars have to be listed under
// Normal, which was played, and none under Baby, which was chosen later.
TEST(Story, WhatAMissionHasBroughtCountsForTheDifficultyThatWasPlayed)
{
    Mission mission("level42");
    mission.Start();
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Baby); // the player's last choice, which start-up has just found
    mission.Game().PlayEndGameAnimation(GameResult::Finished);
    Scoring::LevelScoreDataManager& scores = Scoring::LevelScoreDataManager::Instance();
    scores.ClearScoresCache();
    for (const auto& [difficulty, stars] : {std::pair{GameDifficulty::Normal, 3}, {GameDifficulty::Baby, 0}})
        EXPECT_EQ(scores.LoadModeScores(GameMode::Marvoss, difficulty, VehicleType::None)[mission.Game().LevelIndex]->StarCount, stars)
            << NameOf(difficulty);
}

// Either key, pressed again and again, has to lead out of the dialogue and let the game run.
TEST(Story, EnterAndEscapeLeadOn)
{
    for (const Key key : {Key::Return, Key::Escape})
    {
        Mission mission("level42", true);
        Screen::Current() = {1280, 720};
        const MenuWindow& story = *MenuManager::Instance().GetMenu("StoryMenu");
        // Waits until the window is fully open, since a press during its fade would test something
        // else.
        ASSERT_TRUE(mission.RunUntil([&] { return story.CurrentMenuState() == MenuState::Open; }, 3));
        int frame = 0;
        const auto press = [&] {
            // Presses at the 20th step, the 40th and so on, with pauses between them, because one
            // press may do no more than move on by a line.
            if (++frame % 20 == 0)
                mission.world.input->Hold(key).Release(key);
            return !story.IsOpenOrOpening();
        };
        EXPECT_TRUE(mission.RunUntil(press, 3));
        EXPECT_TRUE(mission.RunUntil([&] { return !mission.Game().IsPaused(); }, 1));
    }
}

// A line that has just changed by itself is protected for a moment: a press 0.45 s after the
// change is ignored, while one about a second later counts.
TEST(Story, APressThatWasMeantForTheLineBeforeSkipsNone)
{
    Mission mission("level33", true);
    mission.Wait(2);
    const std::string first = Said();
    ASSERT_TRUE(mission.RunUntil([&] { return Said() != first; }, 10));
    const std::string second = Said();
    mission.Wait(0.45f);
    mission.world.input->Hold(Key::Return).Release(Key::Return);
    mission.Wait(1);
    EXPECT_EQ(Said(), second);
    EXPECT_TRUE(Mission::IsTold());
    mission.world.input->Hold(Key::Return).Release(Key::Return);
    mission.Wait(1);
    // The second press may lead to another line or end the dialogue; either will do, as long as
    // the old line is no longer being said.
    EXPECT_FALSE(Said() == second && Mission::IsTold());
}

TEST(Story, OnlyItsOwnKeySkipsAllThatIsSaid)
{
    Mission mission("level42", true);
    Screen::Current() = {1280, 720};
    const MenuWindow& story = *MenuManager::Instance().GetMenu("StoryMenu");
    ASSERT_TRUE(mission.RunUntil([&] { return story.CurrentMenuState() == MenuState::Open; }, 3));
    mission.Wait(1);
    std::vector<Pad>& pads = mission.world.input->NextPads();
    // Presses and lets go: the pad is shown for 0.1 s with the button and for 0.1 s without. Both
    // states carry the same name, so they pass for one device.
    const auto press = [&](Pad pad) {
        pad.name = "Pad";
        for (const Pad& next : {pad, Pad{.name = "Pad"}})
        {
            pads.assign(1, next);
            mission.Wait(0.1f);
        }
    };
    press({.dpadY = 1}); // as a player in a hurry to drive
    // `held` has one bit for each button, at the position given by its number in `PadButton`.
    press({.held = 1 << int(PadButton::A)});
    mission.Wait(1);
    EXPECT_TRUE(story.IsOpenOrOpening());
    press({.held = 1 << int(PadButton::X)});
    mission.Wait(1);
    EXPECT_FALSE(story.IsOpenOrOpening());
}

// Collects a find by moving the vehicle onto it, and follows the mission through the comic into
// its second step.
TEST(Story, TheLastFindLeadsThroughTheComicToTheNextStep)
{
    Mission mission("level05");
    mission.Wait(1.5f); // until the comic is there
    mission.Start();
    // Removed, if there is one, so that it takes no part in how this step ends.
    if (mission.Game().FinishMonitor)
        mission.Game().FinishMonitor->Object().DestroyNow();
    // The find is placed 8 units in front of the vehicle, and the vehicle is then put there with
    // its heading unchanged.
    const Vector3 ahead = mission.Game().Vehicle->Position() + mission.Game().Vehicle->Object().Forward() * 8;
    Template::Copy("Prefabs/PerLevel/PointOfInterest/Point", {.position = ahead});
    mission.Wait(0.1f);
    mission.Put(ahead, mission.Game().Vehicle->Object().EulerAngles().y);
    EXPECT_TRUE(mission.RunUntil([] { return Levels::AnimationManager::CoversGame(); }, 3));
    // The comic already covers the game while the first step is still the current one; the change
    // follows behind it.
    EXPECT_EQ(mission.Game().CurrentLevelSettings->LevelName, "level05");
    EXPECT_TRUE(mission.RunUntil([&] { return mission.Game().CurrentLevelSettings->LevelName == "level05a"; }, 15));
}

TEST(Story, ItsLettersAreAsTheWindowWantsThem)
{
    Mission mission("level05", true);
    const std::vector<Handle<Story::StoryLineWindow>> windows = mission.world.FindAll<Story::StoryLineWindow>();
    // Set for each window, since it is not known which of them will speak first.
    for (const Handle<Story::StoryLineWindow>& window : windows)
        window->textDisplayMode = TextDisplayMode::Uppercase;
    std::string line;
    // Also keeps the text it has looked at. `any_of` stops at the first window that speaks, so
    // `line` then holds what that one says; an empty line would pass the comparison below
    // unnoticed.
    const auto speaks = [&](const Handle<Story::StoryLineWindow>& window) { return !(line = window->linesFont->Text()).empty(); };
    EXPECT_TRUE(mission.RunUntil([&] { return std::ranges::any_of(windows, speaks); }, 3));
    EXPECT_EQ(line, Upper(line));
}
