/*
 * Tests components that show or hide their own object by a condition, such as the difficulty, the
 * vehicle, the controls or the open menu. They are added by name with JSON settings, mostly while
 * the object is inactive, and the tests then compare whether it is active. Some checks follow a
 * frame or an event that is raised by hand, others come right after the change and so demand that
 * the component hears of it at once.
 */
#include "mission/GameSettings.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/StoreManager.h"
#include "ui/ByName.h"
#include "ui/TestGui.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "vehicles/driver/InputManager.h"

using namespace engine;

namespace Trevalo
{
// The settings above the table fix the state that its rows rely on: the difficulty Fun and the
// vehicle Quad.
TEST(Conditions, ShowTheirElementByStateAndFlag)
{
    TestGui gui;
    Settings::Chosen().SetLevelName("a level that lays down no vehicle");
    Settings::Chosen().SetGameDifficulty(GameDifficulty::Fun);
    Settings::Chosen().SetVehicleType(VehicleType::Quad);
    struct Case
    {
        const char *name, *settings;
        bool shown;
    };
    // In the rows for the difficulty and the pad, an element shows if its condition equals its
    // flag, and a flag that is left out counts as false. Fun is in the list of the first two rows,
    // so the one with the flag shows and the one without it hides. In the third row Fun is not in
    // the list, which equals the missing flag, so the element shows.
    for (const Case& c : {
             Case{"ShowElementWithDifficulty", R"({"difficultiesActive": ["Fun", "Kids"], "stateWithDifficulty": true})", true},
             Case{"ShowElementWithDifficulty", R"({"difficultiesActive": ["Fun", "Kids"]})", false},
             Case{"ShowElementWithDifficulty", R"({"difficultiesActive": ["Normal"]})", true},
             Case{"ShowElementWithPadConnected", "{}", true},
             Case{"ShowElementWithPadConnected", R"({"stateWithPadConnected": true})", false},
             Case{"ShowElementWithGameItemCount", R"({"requiredCount": 1})", false},
             Case{"ShowElementWithGameItemCount", R"({"requiredCount": 0})", true},
             Case{"ShowElementWithMoreGamesAvailable", "{}", false},
             Case{"ShowElementWithTwitterFollowed", R"({"stateWithTwitterFollowed": true})", true}, // there is no reward for it
             Case{"ShowElementWithRemoteParameterValue", R"({"paramName": "REWARD_TWITTER", "stateWithValue": true})", true},
             Case{"ShowElementWithRemoteParameterValue", R"({"paramName": "REWARD_TWITTER", "targetValue": "5", "stateWithValue": true})",
                  false},
             Case{"ShowElementWithGameRecorderState", "{}", true},
             Case{"ShowElementWithGameRecorderState", R"({"stateEnabled": "Rewinding"})", false},
             Case{"ShowElementWithVehicle", R"({"gameModeActive": "Quad"})", true},
             Case{"ShowElementWithVehicle", R"({"gameModeActive": "RIB"})", false},
             Case{"ShowWithInternetReady", "{}", true},
         })
    {
        const Handle<SceneObject> element = gui.NewObject("element");
        element->SetActive(false);
        AddByName(*element, c.name, c.settings);
        element->SetActive(true);
        gui.Frame();
        // Raised anew in each round, since the element of this round did not exist when the event
        // was raised before.
        ApplicationInitialization::InitializedEvent.Raise();
        EXPECT_EQ(element->IsActive(), c.shown) << c.name << " " << c.settings;
        // Leaves no element behind that could react to the events of the later rows.
        element->Destroy();
    }
}

// Two elements with opposite controls must change places. Holding a key for a frame makes the keys
// the controls in use, so the cap shows and the words don't.
TEST(Conditions, NoKeyIsNamedToWhoUsesTheMouseAlone)
{
    TestGui gui;
    const Handle<SceneObject> cap = gui.NewObject("cap"), words = gui.NewObject("words");
    AddByName(*cap, "ShowElementForControls", R"({"controls": ["Keys", "Pad"]})");
    AddByName(*words, "ShowElementForControls", R"({"controls": ["Screen"]})");
    gui.input->Hold(Key::Left);
    gui.Frame();
    gui.input->Release(Key::Left);
    ApplicationInitialization::InitializedEvent.Raise();
    EXPECT_TRUE(cap->IsActive() && !words->IsActive());
    // No frame follows, so both elements have to change within this call.
    InputManager::UseScreen();
    EXPECT_TRUE(!cap->IsActive() && words->IsActive());
}

// The element is hidden by its own condition when the vehicle changes, so the condition must go on
// listening while its object is inactive. Otherwise nothing could bring the element back.
TEST(Conditions, FollowTheirEvents)
{
    TestGui gui;
    Settings::Chosen().SetLevelName("a level that lays down no vehicle");
    const Handle<SceneObject> element = gui.NewObject("element");
    element->SetActive(false);
    AddByName(*element, "ShowElementWithVehicle", R"({"gameModeActive": "Quad"})");
    Settings::Chosen().SetVehicleType(VehicleType::RIB);
    element->SetActive(true);
    gui.Frame();
    EXPECT_FALSE(element->IsActive());
    Settings::Chosen().SetVehicleType(VehicleType::Quad);
    EXPECT_TRUE(element->IsActive());
}

TEST(Conditions, ANewVehicleIsOfferedOnceItsCoinsAreThere)
{
    TestGui gui;
    const Scoring::ScoreList records = Scoring::LevelScoreDataManager::Instance().LoadModeScores();
    // The stars are given before the offer exists, so that in the first check only the coins are
    // missing.
    for (int i = 0; i < 5; ++i)
        records[i]->StarCount = 1;
    const Handle<SceneObject> offer = gui.NewObject("offer");
    AddByName(*offer, "ShowWithVehicleForNewMissions", "{}");
    gui.Frame();
    EXPECT_FALSE(offer->IsActive());
    // The offer has to appear on this change alone, as no frame is run before the check.
    Scoring::StoreManager::Instance().AddCurrency(500); // a video has doubled what the mission brought
    EXPECT_TRUE(offer->IsActive());
}

// Follows one element through a row of menus. It names only "Levels", so it has to show there, and
// to stay when a popup lies on top.
TEST(ShowElementOnMenu, StandsOverItsPagesAlone)
{
    TestGui gui;
    const auto window = [&](const char* name, MenuWindowType type) { gui.New<MenuWindow>(name)->windowType = type; };
    window("Play", MenuWindowType::NormalWindow);
    window("Levels", MenuWindowType::NormalWindow);
    window("Question", MenuWindowType::PopupWindow);
    const Handle<SceneObject> coins = gui.NewObject("coins");
    coins->SetActive(false);
    AddByName(*coins, "ShowElementOnMenu", R"({"menuNames": ["Levels"]})");
    coins->SetActive(true);
    gui.Frame();
    EXPECT_FALSE(coins->IsActive());

    MenuManager& menus = MenuManager::Instance();
    struct Step
    {
        const char* menu;
        bool opens, shown;
    };
    // The steps build on each other, so their order matters. "Question" is not among the names of
    // the element, yet opening and closing it changes nothing, since it is a popup and "Levels"
    // stays beneath it. Only the other normal window, "Play", hides the element.
    for (const Step& step : {Step{"Play", true, false}, Step{"Levels", true, true}, Step{"Question", true, true},
                             Step{"Question", false, true}, Step{"Play", true, false}})
    {
        step.opens ? menus.OpenMenu(step.menu, false) : menus.CloseMenu(step.menu, false);
        gui.Frame();
        EXPECT_EQ(coins->IsActive(), step.shown) << step.menu << (step.opens ? " opened" : " closed");
    }
}
}
