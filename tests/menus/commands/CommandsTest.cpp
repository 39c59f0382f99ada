/*
 * Tests commands that are put on a button by name, with their settings as JSON. The fixture makes
 * a new button for each press and raises its event directly, and the tests then look for the
 * effect in events, the settings, the car or the preferences. The last test goes through a real
 * tap instead, and follows a hidden GUI until a window brings it back.
 */
#include "engine/data/Log.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "mission/CrashHandling.h"
#include "mission/GameSettings.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "run/MissionRun.h"
#include "services/SocialAgent.h"
#include "ui/ByName.h"
#include "ui/TestGui.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "vehicles/car/Car.h"

using namespace engine;

namespace Trevalo
{
namespace
{
struct Commands : testing::Test
{
    // The object is activated only after the command and its settings are in place. It is
    // destroyed at the end, so that the next press works with a new button and its command alone.
    void Press(const char* name, const char* settings = "{}")
    {
        const Handle<SceneObject> object = gui.Touchable("button", {});
        const Handle<Button> button = object->Add<Button>();
        AddByName(*object, name, settings);
        object->SetActive(true);
        button->ButtonUp.Raise(*button);
        object->Destroy();
    }

    TestGui gui;
};
}

TEST_F(Commands, CallWhatTheySay)
{
    const Handle<GameManager> game = gui.New<MissionRun>("GameManager");
    game->SetEnabled(false); // it has no level to load
    const Handle<Car> car = gui.New<Car>("car");
    car->SetEnabled(false);
    game->Vehicle = car;
    Hubrex::StartHubrex();
    Settings::Chosen().SetLevelName("a level that lays down no vehicle");
    const Handle<SceneObject> ears = gui.NewObject("ears");
    std::string called;
    // The comma makes the function note the address first and then answer true, as if the browser
    // had opened it.
    Machine().openInBrowser = [&](const std::string& address) { return called += "opens " + address, true; };
    SocialAgent::OpeningSharePanel.AddOwned(ears->Life(), [&] { called += "shares"; });
    SocialAgent::OpeningRateThisApp.AddOwned(ears->Life(), [&] { called += "rates"; });
    struct Case
    {
        const char *name, *settings, *called;
    };
    // The order of the two rows for the wipers matters: nothing resets the wipers between rows, so
    // the first press turns them on and the second one off. The address loses the spaces around
    // it.
    for (const Case& c : {
             Case{"OpenURLCommand", R"({"url": "  https://example.org/help "})", "opens https://example.org/help"},
             Case{"SocialShareCommand", "{}", "shares"},
             Case{"RateThisAppCommand", "{}", "rates"},
             Case{"SetVehicleTypeCommand", R"({"vehicleType": "Hovercraft"})", "Hovercraft"},
             Case{"SeatbeltCommand", "{}", "belt"},
             Case{"WipersCommand", "{}", "wipers"},
             Case{"WipersCommand", "{}", ""},
             Case{"OpenAppStorePageCommand", "{}", "rated"},
             Case{"OpenFacebookCommand", "{}", ""},
         })
    {
        called.clear();
        // Starting from the same type in each row makes the name of a type appear only where the
        // command has changed it.
        Settings::Chosen().SetVehicleType(VehicleType::RIB);
        Press(c.name, c.settings);
        if (Settings::Chosen().VehicleType() != VehicleType::RIB)
            called += NameOf(Settings::Chosen().VehicleType());
        // Reads the belts and takes them off again in one step, so that they don't show up in the
        // next row.
        called += std::exchange(car->Seatbelts, false) ? "belt" : "";
        called += car->Wipers() ? "wipers" : "";
        called += Preferences().Int("WasAppRated") ? "rated" : "";
        // Without this, the row after the one that opens the store page would read "rated", too.
        Preferences().SetInt("WasAppRated", 0);
        EXPECT_EQ(called, c.called) << c.name;
    }
}

// The same press is made twice, and only the flag differs. The list in the end holds one answer,
// so the early press was dropped and not kept for later.
TEST_F(Commands, AnswerACrashOnlyWhileItIsAsked)
{
    gui.New<MissionRun>("GameManager");
    const Handle<CrashHandling> crashes = gui.New<CrashHandling>("CrashHandling");
    std::vector<CrashHandlingResult> answers;
    crashes->ShouldGameEnd.Add([&](CrashHandlingResult answer) { answers.push_back(answer); });
    Press("FinishCrashHandlingCommand", R"({"result": "EndGame"})");
    EXPECT_TRUE(answers.empty());
    crashes->IsHandlingCrash = true;
    Press("FinishCrashHandlingCommand", R"({"result": "EndGame"})");
    EXPECT_EQ(answers, std::vector{CrashHandlingResult::EndGame});
}

TEST_F(Commands, AHiddenGuiComesBackWithAnyWindow)
{
    const Handle<SceneObject> hide = gui.Touchable("hide all", {});
    AddByName(*hide, "DisableGuiCameraButton", "{}");
    AddByName(*hide, "InGameButton", "{}");
    hide->SetActive(true);
    gui.Frame();
    EXPECT_FALSE(hide->IsActive()) << "nobody has allowed it yet";
    Machine().isOnline = [] { return true; };
    // The button appears only when the configuration allows it, so the value must be there before
    // the event below is raised.
    Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"CAN_DISABLE_GUI", "true"}});
    Hubrex::HubrexIsReadyEvent.Raise();
    const Handle<SceneObject> window = gui.NewObject("EndScreen");
    // The window is inactive while it is put together, so that it has both components by the time
    // it is activated.
    window->SetActive(false);
    window->Add<HitBox>();
    window->Add<MenuWindow>();
    window->SetActive(true);
    gui.Frame();
    int logged = 0;
    // Adding the comparison counts the matching messages only. Exactly one shows that the tap has
    // reached the button, and that it was taken for a single click.
    const int listener =
        Log().Listen([&](const std::string& message, const std::string&, LogType) { logged += message == "hide all Was Clicked."; });
    gui.Tap({});
    Log().StopListening(listener);
    EXPECT_EQ(logged, 1);
    const Handle<Camera> camera = gui.observer->Get<DragObserver>()->Cam;
    EXPECT_FALSE(camera->IsEnabled());
    // No frame is run before the next check, so opening the window has to turn the camera on by
    // itself.
    MenuManager::Instance().OpenMenu("EndScreen");
    EXPECT_TRUE(camera->IsEnabled());
}
}
