#include "cameras/CameraFreeMove.h"
#include "cameras/ToggleView.h"
#include "core/game/CrashHandling.h"
#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "ui/ByName.h"
#include "ui/TestGui.h"
#include "ui/input/Button.h"
#include "vehicles/VehicleSettingsManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
struct Commands : testing::Test
{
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
    std::string opened;
    Machine().openInBrowser = [&](const std::string& address) { return opened = address, true; };
    Press("OpenURLCommand", R"({"url": "  https://example.org/help "})");
    EXPECT_EQ(opened, "https://example.org/help");

    Settings::Chosen().SetLevelName("a level that lays down no vehicle");
    Press("SetVehicleTypeCommand", R"({"vehicleType": "Hovercraft"})");
    EXPECT_EQ(Settings::Chosen().VehicleType(), VehicleType::Hovercraft);

    Press("OpenAppStorePageCommand");
    EXPECT_EQ(Preferences().Int("WasAppRated"), 1);
}

TEST_F(Commands, AnswerACrashOnlyWhileItIsAsked)
{
    gui.New<GameManager>("GameManager");
    const Handle<CrashHandling> crashes = gui.New<CrashHandling>("CrashHandling");
    std::vector<CrashHandlingResult> answers;
    crashes->ShouldGameEnd.Add([&](CrashHandlingResult answer) { answers.push_back(answer); });
    Press("FinishCrashHandlingCommand", R"({"result": "EndGame"})");
    EXPECT_TRUE(answers.empty());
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
