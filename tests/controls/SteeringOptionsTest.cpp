/*
 * Copies the game's own control and menu templates into a simulated screen and checks which
 * controls appear and what they report when the player touches, presses keys, changes options or
 * gets another vehicle. The fixture sets up the settings, the screen and a disabled MissionRun,
 * then StartGame copies the controls and LoadVehicle raises the loading events. Calling StartGame
 * again after destroying the controls plays a restart, and LoadVehicle alone plays the next
 * mission. Choices travel between these steps through the stored preferences, which some tests
 * also read or write directly.
 */
#include "base/preferences/RemotePrefsAgent.h"
#include "controls/GearStick.h"
#include "controls/SteeringButtonsControll.h"
#include "controls/SteeringLayoutCommands.h"
#include "controls/WheelSensitivitySlider.h"
#include "engine/scene/Template.h"
#include "engine/sprite/SpritePlane.h"
#include "engine/sprite/TextSprite.h"
#include "run/MissionRun.h"
#include "ui/TestGui.h"
#include "ui/widgets/ElementsBar.h"
#include "ui/widgets/SwitchButton.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/boats/Boat.h"
#include "vehicles/car/Siren.h"
#include "vehicles/driver/ControlWords.h"
#include "vehicles/driver/InputManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
/// The game's steering controls, on a screen with the game's aspect ratio.
class SteeringOptions : public testing::Test
{
protected:
    SteeringOptions()
    {
        game->SetEnabled(false); // it has no level to load
        VehicleSettingsManager::Instance().CurrentVehicleSettings = std::make_shared<VehicleSettingsData>();
        Screen::Current() = {1280, 720};
        // The view reaches 60 units up and down from its middle, so 720 pixels cover 120 units.
        // That makes 6 pixels to a unit, the factor in Down and Slide, and these numbers have to
        // change together.
        DragObserver::Instance()->Cam->orthographicSize = 60;
        StartGame();
    }

    void StartGame()
    {
        controls = Template::Copy("templates/driving_controls");
        LoadVehicle();
    }
    template <class V = Vehicle>
    void LoadVehicle()
    {
        // The vehicle and its sensitivity are in place before the events are raised, because the
        // listeners read them from the game manager.
        game->Vehicle = gui.New<V>("vehicle");
        game->Vehicle->SetEnabled(false); // it has no body
        game->Vehicle->SetSteeringSensitivity(2);
        game->VehicleLoaded.Raise();
        game->LevelLoaded.Raise();
        gui.Frame();
    }

    std::string Shown() const
    {
        // The names are joined without a separator. If two layouts were shown at once, the text
        // would match neither of them, so comparing with one name also proves that the others are
        // hidden.
        std::string names;
        for (const Handle<SceneObject>& child : controls->FindChild("shown")->FindChild("Car")->Children())
            if (child->IsActive())
                names += child->Name();
        return names;
    }
    void Down(Vector2 at, int finger = 0)
    {
        // Positions are in units from the middle of the screen: {-80, -15} becomes pixel {160,
        // 270}.
        gui.input->TouchDown(Vector2{640, 360} + at * 6, finger);
        gui.Frame();
    }
    void Slide(Vector2 to, int finger)
    {
        gui.input->TouchMove(Vector2{640, 360} + to * 6, finger);
        gui.Frame();
    }

    TestGui gui;
    Handle<GameManager> game = gui.New<MissionRun>();
    Handle<SceneObject> controls;
    const PlayerInput& player = PlayerInput::Instance();
};
}

TEST_F(SteeringOptions, TheGearSticksKnobStaysInItsSlotWhileTheControlsSlideIn)
{
    for (const Handle<GearStick>& stick : controls->FindAllBelow<GearStick>())
        if (stick->stickModel)
        {
            // The place is taken relative to the stick's own object, which is then moved up by 30
            // as if it were sliding in. A knob placed by world coordinates would be off by that
            // distance after the gear has changed.
            const Vector3 place = stick->stickModel->Object().LocalPosition();
            stick->Object().SetPosition(stick->Position() + Vector3::Up() * 30);
            stick->DecreaseState();
            EXPECT_LT(stick->stickModel->Object().LocalPosition().y, place.y - 3);
            stick->IncreaseState();
            EXPECT_LT(Distance(stick->stickModel->Object().LocalPosition(), place), 0.01f);
        }
}

TEST_F(SteeringOptions, TheChoiceIsKeptOverARestart)
{
    EXPECT_EQ(Shown(), "wheel right");
    SteeringButtonsControll::Instance()->SetSteeringType(1);
    SteeringButtonsControll::Instance()->SetSteeringHand(SteeringHand::Left);
    EXPECT_EQ(Shown(), "arrows left");
    // The old controls must be gone before new ones are copied, so that the choice can only come
    // back from what was stored. It is stored under a name that ends in the kind of vehicle.
    controls->DestroyNow();
    StartGame();
    EXPECT_EQ(Shown(), "arrows left");
    EXPECT_EQ(PluginAgents::RemotePrefsAgent::GetInt("SteeringTypeCar"), 1);
}

TEST_F(SteeringOptions, KeysHideTheControlsUntilTheMousePresses)
{
    gui.input->Hold(Key::Up);
    gui.Frame();
    EXPECT_EQ(player.Throttle(), 1);
    // The throttle answers in the frame of the key press. The change of the controls is looked at
    // one frame later.
    gui.Frame();
    EXPECT_EQ(Shown(), "keys");
    EXPECT_FALSE(game->Vehicle->ManualReverse());
    // A new vehicle doesn't bring the touch controls back: the keys stay in use over missions, and
    // the new car again has no manual reverse.
    LoadVehicle();
    EXPECT_EQ(Shown(), "keys");
    EXPECT_FALSE(game->Vehicle->ManualReverse());
    LoadVehicle<Boat>();
    EXPECT_TRUE(game->Vehicle->ManualReverse()); // for a boat, this means that the brake reverses
    LoadVehicle();
    gui.input->Release(Key::Up);
    Down({0, 0});
    // A finger that moves 20 units is a drag and not a tap, so it doesn't call the controls back.
    // Neither does the tap on the siren below.
    Slide({20, 0}, 0); // the player looks around
    gui.input->TouchUp();
    gui.Frame();
    EXPECT_EQ(Shown(), "keys");
    Down({-98, -51}); // the siren
    gui.input->TouchUp();
    gui.Frame();
    EXPECT_EQ(Shown(), "keys");
    // This is a reference into the settings. The braced list copies its present value before the
    // loop overwrites it, so the second round restores the vehicle's own setup.
    SteeringSetupName& setup = VehicleSettingsManager::Instance().CurrentVehicleSettings->SteeringSettings.SteeringSetup;
    for (const SteeringSetupName looksThrough : {SteeringSetupName::Binoculars, setup})
    {
        setup = looksThrough;
        Down({0, 0});
        gui.input->TouchUp();
        gui.Frame();
        EXPECT_EQ(Shown(), setup == SteeringSetupName::Binoculars ? "keys" : "wheel right") << "there it is for whom he has found";
    }
    EXPECT_TRUE(game->Vehicle->ManualReverse());
    // Showing the keys has not replaced the player's chosen type, which is why the wheel could
    // come back by itself.
    EXPECT_EQ(SteeringButtonsControll::Instance()->Type(), 0);
    EXPECT_FALSE(SteeringOptionsManager::Instance()->ShowsKeys());
    SteeringButtonsControll::Instance()->SetSteeringType(2); // the player's choice, without a key pressed
    EXPECT_TRUE(SteeringOptionsManager::Instance()->ShowsKeys());
}

TEST_F(SteeringOptions, OneFingerSteersWhileAnotherSlidesOverThePedals)
{
    Down({-80, -15}, 0);
    Down({90, -38}, 1);
    EXPECT_EQ(player.Throttle(), 1);
    // The wheel's middle is at {-80, -33}. The finger goes from 18 above it to 18 right of it,
    // which is 90 of the 270 degrees to the lock, so the steering is a third.
    Slide({-62, -33}, 0); // a quarter to the right
    EXPECT_NEAR(player.Steer(), 90.0f / 270, 0.01f);
    // The second finger slides from one pedal to the other without being lifted. The first pedal
    // has to let go as the other is pressed.
    Slide({62, -44}, 1);
    EXPECT_EQ(player.Throttle(), 0);
    EXPECT_EQ(player.Brakes(), 1);
    gui.input->TouchUp(1);
    gui.Frame();
    EXPECT_EQ(player.Brakes(), 0);
}

TEST_F(SteeringOptions, AThumbThatStaysOnThePedalThroughAPauseDrivesOn)
{
    Down({90, -38});
    for (const bool isShown : {false, true})
    {
        controls->FindChild("shown")->SetActive(isShown);
        // The finger stays down and moves by one unit in each round, so the controls hear of it
        // again after they are shown. The pedal then has to answer without a new press.
        Slide({90, isShown ? -40.0f : -39.0f}, 0);
        EXPECT_EQ(player.Throttle(), isShown);
    }
}

TEST_F(SteeringOptions, OneHandDrivesWithTheStickForTheMouse)
{
    SteeringButtonsControll::Instance()->SetSteeringType(4);
    EXPECT_EQ(Shown(), "one_hand right");
    EXPECT_FALSE(game->Vehicle->ManualReverse()) << "the brake drives backwards: there is no gear stick";
    for (const float up : {13.0f, -13.0f}) // on the stick's labels
    {
        // The finger presses 13 above or below the stick's middle and doesn't move. The stick must
        // stay where it is and lean towards the finger, or there would be no throttle or brake.
        Down(Vector2{80, -33 + up});
        // The stick needs time to reach the finger, so the axes are read only after 60 frames.
        for (int i = 0; i < 60; ++i)
            gui.Frame();
        EXPECT_NEAR(player.Throttle(), up > 0, 0.02f);
        EXPECT_NEAR(player.Brakes(), up < 0, 0.02f);
        EXPECT_NEAR(player.Steer(), 0, 0.02f);
        gui.input->TouchUp();
        gui.Frame();
    }
    Down({80, -33});
    struct Case
    {
        Vector2 pull;
        float steer, throttle, brakes;
    };
    // The finger stays down through all the cases and goes from one pull to the next. A pull of 18
    // is the full way on each axis by itself: the diagonal gives full steering and full throttle
    // together.
    for (const Case& c : {Case{{0, 18}, 0, 1, 0}, {{18, 18}, 1, 1, 0}, {{-18, 0}, -1, 0, 0}, {{0, -18}, 0, 0, 1}})
    {
        Slide(Vector2{80, -33} + c.pull, 0);
        for (int i = 0; i < 60; ++i)
            gui.Frame();
        EXPECT_NEAR(player.Steer(), c.steer, 0.02f);
        EXPECT_NEAR(player.Throttle(), c.throttle, 0.02f);
        EXPECT_NEAR(player.Brakes(), c.brakes, 0.02f);
    }
    gui.input->TouchUp();
    gui.Frame();
    EXPECT_EQ(player.Brakes(), 0);
}

TEST_F(SteeringOptions, TheStickAsksForGears)
{
    std::string gears;
    // Each request is written down as a word, so the comparisons below check the order of the
    // requests and that there is none too many.
    PlayerInput::Instance().ActionInputRegistered.Add(
        [&](PlayerInput::InputActions action) { gears += action == PlayerInput::InputActions::GearUp ? "up " : "down "; });
    const auto tap = [this] {
        Down({39, -42});
        gui.input->TouchUp();
        gui.Frame();
    };
    tap();
    tap();
    EXPECT_EQ(gears, "down up ");
    tap();
    // The third tap has put the stick into reverse. Another layout brings its own stick, which
    // must take over that state without asking for a gear again, so the text gets no further word.
    SteeringButtonsControll::Instance()->SetSteeringType(1); // another stick, the same gear
    gui.Frame();
    EXPECT_EQ(gears, "down up down ");
    // The stick is looked up at each call, because the layout in use, and with it the stick,
    // changes during the test.
    const auto state = [] { return SteeringOptionsManager::Instance()->CurrentSteeringSetupObject()->FindBelow<GearStick>()->State(); };
    EXPECT_EQ(state(), 0);
    LoadVehicle();
    EXPECT_EQ(state(), 1) << "the next mission begins forwards";
}

TEST_F(SteeringOptions, TheSirenStaysOnWhenTheControlsChange)
{
    const Handle<Siren> siren = gui.New<Siren>("siren");
    // The siren has to belong to the vehicle, as it is the vehicle's siren that the button on the
    // controls works on.
    siren->Object().SetParent(&GameManager::Instance()->Vehicle->Object());
    const auto tap = [this] {
        Down({-45, -35});
        gui.input->TouchUp();
        gui.Frame();
    };
    tap();
    EXPECT_TRUE(siren->IsPlaying());
    SteeringButtonsControll::Instance()->SetSteeringType(1);
    gui.Frame();
    EXPECT_TRUE(siren->IsPlaying());
    // The button of the new layout is at the same place. That this tap switches the siren off
    // shows that the new button knows it was on.
    tap();
    EXPECT_FALSE(siren->IsPlaying());
}

TEST_F(SteeringOptions, SwitchesFollowTheChoice)
{
    std::vector<Handle<SwitchButton>> switches;
    for (const SteeringHand hand : {SteeringHand::Right, SteeringHand::Left})
    {
        // The switches are 10 wide and lie at -10 and 10, so they don't touch each other. The tap
        // below at {10, 0} can only reach the one for the left hand.
        const Handle<SceneObject> object = gui.Touchable("hand", {hand == SteeringHand::Right ? -10.0f : 10.0f, 0}, {10, 10});
        switches.push_back(object->Add<SwitchButton>());
        object->Add<SetSteeringLayoutHandCommand>()->handValue = hand;
        object->SetActive(true);
    }
    gui.Frame();
    EXPECT_TRUE(switches[0]->State());
    Down({10, 0});
    gui.input->TouchUp();
    gui.Frame();
    EXPECT_EQ(Shown(), "wheel left");
    // Nobody has tapped this switch. It goes off because the hand it stands for is no longer the
    // one in use.
    EXPECT_FALSE(switches[0]->State());
    EXPECT_TRUE(switches[1]->State());
}

TEST_F(SteeringOptions, OneChoiceCanCountForAllVehicles)
{
    using PluginAgents::RemotePrefsAgent;
    const Handle<SceneObject> object = gui.Touchable("by mouse", {0, 0}, {10, 10});
    object->Add<SwitchButton>();
    const Handle<SetSteeringLayoutTypeCommand> command = object->Add<SetSteeringLayoutTypeCommand>();
    command->typeValue = 4;
    // The vehicle is a car, yet the tap has to store the type for boats as well.
    command->forAllVehicles = true;
    object->SetActive(true);
    gui.Frame();
    Down({0, 0});
    gui.input->TouchUp();
    gui.Frame();
    EXPECT_EQ(Shown(), "one_hand right");
    EXPECT_EQ(RemotePrefsAgent::GetInt("SteeringTypeBoat"), 4);
    gui.input->Hold(Key::Up);
    gui.Frame();
    gui.input->Release(Key::Up);
    gui.Frame();
    EXPECT_EQ(Shown(), "keys");
    // The stored type is still 4, but the switch shows what is in use, and that is now the keys.
    EXPECT_FALSE(object->Get<SwitchButton>()->State());
    Down({0, 0}); // the one-hand stick was the choice before the keys
    gui.input->TouchUp();
    gui.Frame();
    EXPECT_EQ(Shown(), "one_hand right");
    EXPECT_TRUE(object->Get<SwitchButton>()->State());

    RemotePrefsAgent::SetInt("SteeringTypeBoat", 0); // a later choice, for boats only
    controls->DestroyNow();
    // The switch is hidden over the restart and then finds its own type in use, so it turns on by
    // itself. This must not count as a tap, or it would store 4 for boats again and undo the later
    // choice.
    object->SetActive(false);
    StartGame();
    object->SetActive(true);
    gui.Frame();
    EXPECT_EQ(RemotePrefsAgent::GetInt("SteeringTypeBoat"), 0);
}

TEST_F(SteeringOptions, TheMenuKeepsWhatWasChosenForBoatsAlone)
{
    using PluginAgents::RemotePrefsAgent;
    // The values for boats differ from what the car uses. Opening the menu sets its switches and
    // its slider, and none of that may be written back over them.
    RemotePrefsAgent::SetInt("SteeringTypeBoat", 4);
    RemotePrefsAgent::SetInt("SteeringHandBoat", int(SteeringHand::Left));
    RemotePrefsAgent::SetFloat("SteeringSensitivityBoat", 1);
    // Without the driving controls the menu is open outside a drive.
    controls->DestroyNow();
    const Handle<SceneObject> settings = Template::Copy("templates/settings_menu");
    settings->FindBelow("in the menu")->SetActive(true);
    gui.Frame();
    EXPECT_EQ(RemotePrefsAgent::GetInt("SteeringTypeBoat"), 4);
    EXPECT_EQ(RemotePrefsAgent::GetInt("SteeringHandBoat"), int(SteeringHand::Left));
    EXPECT_EQ(RemotePrefsAgent::GetFloat("SteeringSensitivityBoat"), 1);
    // Now a switch is really turned on, and here in the menu the choice does count for boats too.
    for (const Handle<SetSteeringLayoutTypeCommand>& command : settings->FindAllBelow<SetSteeringLayoutTypeCommand>())
        if (command->typeValue == 1)
            command->button->SetState(true);
    EXPECT_EQ(RemotePrefsAgent::GetInt("SteeringTypeBoat"), 1);
}

TEST_F(SteeringOptions, WhatIsChosenDuringASearchCountsForTheDriveAfterIt)
{
    // The setup has to be written before the vehicle is loaded, since the loading events make the
    // controls pick their layout.
    const auto drive = [this](SteeringSetupName setup) {
        VehicleSettingsManager::Instance().CurrentVehicleSettings->SteeringSettings.SteeringSetup = setup;
        LoadVehicle();
    };
    drive(SteeringSetupName::Binoculars);
    const Handle<SceneObject> settings = Template::Copy("templates/settings_menu");
    gui.Frame();
    for (const Handle<SetSteeringLayoutTypeCommand>& command : settings->FindAllBelow<SetSteeringLayoutTypeCommand>())
        if (command->typeValue == 4)
            command->button->SetState(true);
    for (const Handle<SetSteeringLayoutHandCommand>& command : settings->FindAllBelow<SetSteeringLayoutHandCommand>())
        if (command->handValue == SteeringHand::Left)
            command->button->SetState(true);
    // LoadVehicle gives each vehicle a sensitivity of 2, so the 1 read after the next load can
    // only be the choice made here.
    settings->FindBelow<WheelSensitivitySlider>()->Get<ElementsBar>()->SetValue(1);
    drive(SteeringSetupName::Car);
    EXPECT_EQ(Shown(), "one_hand left");
    EXPECT_EQ(player.SteeringSensitivity(), 1);
}

TEST_F(SteeringOptions, ATapOnKeysLeavesThemChosenWhereTheyAreInUse)
{
    const Handle<SceneObject> settings = Template::Copy("templates/settings_menu");
    gui.Frame();
    InputManager::UseKeys();
    for (const Handle<SetSteeringLayoutTypeCommand>& command : settings->FindAllBelow<SetSteeringLayoutTypeCommand>())
        if (command->typeValue == SteeringOptionsManager::keysType)
        {
            // This stops the test if the switch is off, because switching it off would then prove
            // nothing.
            ASSERT_TRUE(command->button->State());
            // A tap on the switch that is already on would turn it off and leave no type chosen.
            // It has to turn itself on again.
            command->button->SetState(false); // as a tap does
            EXPECT_TRUE(command->button->State());
        }
}

TEST_F(SteeringOptions, WhoChoosesKeysByTheMouseIsToldAboutKeys)
{
    const Handle<SceneObject> object = gui.Touchable("keys", {0, 0}, {10, 10});
    object->Add<SwitchButton>();
    object->Add<SetSteeringLayoutTypeCommand>()->typeValue = SteeringOptionsManager::keysType;
    object->SetActive(true);
    // Starts from the screen controls, so that the change to the keys can only come from the tap.
    InputManager::UseScreen();
    gui.Frame();
    Down({0, 0});
    gui.input->TouchUp();
    gui.Frame();
    EXPECT_EQ(CurrentControls(), ControlsInUse::Keys);
    EXPECT_EQ(Shown(), "keys");
}

TEST_F(SteeringOptions, WhatIsReadInAVehicleIsAboutItsOwnControls)
{
    // Joins the given words that occur in the window's texts. A second word, or the same word in
    // two texts, makes the result longer, so comparing with a single word also proves that the
    // texts for other vehicles are absent.
    const auto read = [](const Handle<SceneObject>& window, std::initializer_list<const char*> words) {
        std::string found;
        for (const Handle<TextSprite>& text : window->FindAllBelow<TextSprite>())
            for (const char* each : words)
                found += text->Text().find(each) == std::string::npos ? "" : each;
        return found;
    };
    InputManager::UseKeys();
    // Both windows are copied once and stay open through all the cases, so their texts have to
    // change with each vehicle that is loaded.
    const Handle<SceneObject> settings = Template::Copy("templates/settings_menu"), afterCrash = Template::Copy("templates/time_rewind");
    struct Case
    {
        SteeringSetupName setup;
        const char *keys, *button;
    };
    using enum SteeringSetupName;
    for (const Case& c : {Case{Airplane, "thrust", "Fly on"}, Case{Helicopter, "climb,", "Fly on"}, Case{Boat, "No brakes", "Drive on"},
                          Case{Car, "handbrake", "Drive on"}, Case{Jet, "thrust", "Fly on"}})
    {
        VehicleSettingsManager::Instance().CurrentVehicleSettings->SteeringSettings.SteeringSetup = c.setup;
        LoadVehicle();
        EXPECT_EQ(read(settings, {"handbrake", "No brakes", "thrust", "climb,"}), c.keys) << NameOf(c.setup);
        EXPECT_EQ(read(afterCrash, {"Drive on", "Fly on"}), c.button) << NameOf(c.setup);
    }
    controls->DestroyNow();
    // The setup is still that of the jet, but with no driving controls the menu falls back to the
    // text for cars.
    EXPECT_EQ(read(Template::Copy("templates/settings_menu"), {"handbrake", "thrust"}), "handbrake") << "in the menu";
}

TEST_F(SteeringOptions, TheSliderMovesTheSensitivityAroundTheVehiclesOwn)
{
    const Handle<SceneObject> object = gui.NewObject("sensitivity");
    // The object is switched off while it is put together, so that the slider knows its preference
    // before it first runs.
    object->SetActive(false);
    const Handle<ElementsBar> bar = object->Add<ElementsBar>();
    object->Add<WheelSensitivitySlider>()->pref = PrefNames::SteeringSensitivity;
    object->SetActive(true);
    gui.Frame();
    // A slider that nobody has moved leaves the vehicle's own sensitivity of 2 alone.
    EXPECT_EQ(player.SteeringSensitivity(), 2);
    bar->SetValue(1);
    EXPECT_EQ(player.SteeringSensitivity(), 1);
    // The new vehicle starts with 2 again, and loading it has to bring back the chosen 1.
    LoadVehicle();
    EXPECT_EQ(game->Vehicle->SteeringSensitivity(), 1);
    EXPECT_EQ(PluginAgents::RemotePrefsAgent::GetFloat("SteeringSensitivityCar"), 1);
}
