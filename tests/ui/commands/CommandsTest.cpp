/*
 * Presses buttons that carry a command and checks what the command did to the rest of the game.
 * Commands are found by class name and take their settings as JSON, as in a scene file. Their
 * effects are gathered from listeners, the car, the chosen settings and the stored preferences.
 * The last test presses the camera button itself, which steps through a list of views.
 */
#include "cameras/CameraFreeMove.h"
#include "cameras/ToggleView.h"
#include "core/game/CrashHandling.h"
#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "sdk/facade/Hubrex.h"
#include "social/SocialAgent.h"
#include "ui/ByName.h"
#include "ui/TestGui.h"
#include "ui/input/Button.h"
#include "vehicles/VehicleSettingsManager.h"
#include "vehicles/car/Car.h"

using namespace engine;

namespace Trevalo
{
namespace
{
struct Commands : testing::Test
{
    // The command is added while the object is inactive, so its settings are read before it wakes.
    // The press is raised directly on the button's event, with no touch and no frame. The object
    // is destroyed at the end, so each press has a button of its own.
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
    const Handle<GameManager> game = gui.New<GameManager>("GameManager");
    game->SetEnabled(false); // it has no level to load
    const Handle<Car> car = gui.New<Car>("car");
    car->SetEnabled(false);
    game->Vehicle = car;
    Hubrex::StartHubrex();
    Settings::Chosen().SetLevelName("a level that lays down no vehicle");
    const Handle<SceneObject> ears = gui.NewObject("ears");
    std::string called;
    // The comma binds last: the text is added first, then true is returned to the caller.
    Machine().openInBrowser = [&](const std::string& address) { return called += "opens " + address, true; };
    SocialAgent::OpeningSharePanel.AddOwned(ears->Life(), [&] { called += "shares"; });
    SocialAgent::OpeningRateThisApp.AddOwned(ears->Life(), [&] { called += "rates"; });
    struct Case
    {
        const char *name, *settings, *called;
    };
    // The rows share one car, so their order matters. The first wipers row switches them on and
    // the second off again; a row between the two would see the wipers running and report them as
    // well.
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
        // Put back before each press, so that a type is noted just when this command has changed
        // it.
        Settings::Chosen().SetVehicleType(VehicleType::RIB);
        Press(c.name, c.settings);
        if (Settings::Chosen().VehicleType() != VehicleType::RIB)
            called += NameOf(Settings::Chosen().VehicleType());
        // Reads the belt and takes it off again, so that the next row doesn't report it.
        called += std::exchange(car->Seatbelts, false) ? "belt" : "";
        called += car->Wipers() ? "wipers" : "";
        called += Preferences().Int("WasAppRated") ? "rated" : "";
        Preferences().SetInt("WasAppRated", 0);
        EXPECT_EQ(called, c.called) << c.name;
    }
}

TEST_F(Commands, AnswerACrashOnlyWhileItIsAsked)
{
    gui.New<GameManager>("GameManager");
    const Handle<CrashHandling> crashes = gui.New<CrashHandling>("CrashHandling");
    std::vector<CrashHandlingResult> answers;
    crashes->ShouldGameEnd.Add([&](CrashHandlingResult answer) { answers.push_back(answer); });
    Press("FinishCrashHandlingCommand", R"({"result": "EndGame"})");
    EXPECT_TRUE(answers.empty());
    // The same press that was ignored above is now passed on, exactly once.
    crashes->IsHandlingCrash = true;
    Press("FinishCrashHandlingCommand", R"({"result": "EndGame"})");
    EXPECT_EQ(answers, std::vector{CrashHandlingResult::EndGame});
}

TEST_F(Commands, TheCameraButtonComesBackToTheViewAfterADrag)
{
    gui.New<GameManager>("GameManager");
    VehicleSettingsManager::Instance().CurrentVehicleSettings = std::make_shared<VehicleSettingsData>();
    const Handle<SceneObject> object = gui.Touchable("camera", {});
    const Handle<Button> button = object->Add<Button>();
    const Handle<ToggleView> toggle = object->Add<ToggleView>();
    toggle->views = {{.cameraType = CameraType::Outside}, {.cameraType = CameraType::Cabin}, {.cameraType = CameraType::Outside}};
    object->SetActive(true);
    std::vector<CameraType> seen;
    toggle->OnToggled.Add([&](CameraType type) { seen.push_back(type); });
    // The presses go to view 1 (Cabin), then to Cabin again because the camera was dragged, then
    // to view 2 (Outside), and at last round to view 0 (Outside).
    for (const bool dragged : {false, true, false, false})
    {
        if (dragged)
            CameraFreeMove::CameraMoved.Raise();
        button->ButtonUp.Raise(*button);
    }
    using enum CameraType;
    EXPECT_EQ(seen, (std::vector{Cabin, Cabin, Outside, Outside}));
}
}
