#include "DebugMode.h"

#include "TesterGUI.h"
#include "cameras/CameraSettingsManager.h"
#include "engine/data/Number.h"
#include "engine/gui/Gui.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Quality.h"
#include "engine/render/Screen.h"
#include "ui/input/ButtonCommand.h"
#include "ui/widgets/ElementsBar.h"

#include <cmath>

using engine::Quality;
using TXSDK::Testing::TesterGUI;

namespace Trevalo
{
namespace
{
constexpr float furthestShadow = 150, furthestSight = 1000; ///< metres, at the ends of the bars

class DebugShadowCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override { FindAbove<DebugMode>()->ShadowToogle(); }
};

class DebugFrameRateCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override { FindAbove<DebugMode>()->UpdateSkidmark(); }
};

const engine::Registered<DebugMode> registered;
const engine::Registered<DebugShadowCommand> shadows;
const engine::Registered<DebugFrameRateCommand> frameRate;
}

void DebugMode::Describe(engine::Fields<DebugMode>& fields)
{
    fields.Add<&DebugMode::slider, &DebugMode::cameraSlider, &DebugMode::carCamera, &DebugMode::interiorCamera, &DebugMode::debugCanvas>();
}

void DebugMode::OnStart()
{
    if (const auto main = engine::World::Current().FindTag("MainCamera"); main && !carCamera)
        carCamera = main->Get<engine::Camera>();
    if (!interiorCamera)
        interiorCamera = CameraSettingsManager::Instance().CabCamera();
    if (slider)
        On(slider->ValueChange, [this](float value) { ShadowRange(std::round(value * furthestShadow)); });
    if (cameraSlider)
        On(cameraSlider->ValueChange, &DebugMode::CameraVievChange);
    On(TesterGUI::WasShownEvent, &DebugMode::SetUpDebugCanvas);
    SetUpDebugCanvas();
}

void DebugMode::SetUpDebugCanvas()
{
    const bool wasShown = showDebug;
    showDebug = TesterGUI::WasShown();
    if (debugCanvas)
        debugCanvas->SetActive(showDebug);
    if (!showDebug || wasShown)
        return;
    const float chosen = Quality::Current().shadowDistance;
    if (slider)
        slider->SetValue(Quality::Current().ShadowDistance() / furthestShadow);
    Quality::Current().shadowDistance = chosen; // setting the bar has changed it, which only the tester should do
}

void DebugMode::OnUpdate()
{
    if (showDebug)
        SetupCameraView();
}

void DebugMode::SetupCameraView()
{
    if (!carCamera || carCamera->farClip == shownFarClip)
        return;
    shownFarClip = carCamera->farClip;
    if (cameraSlider)
        cameraSlider->SetValue(shownFarClip / furthestSight);
}

void DebugMode::CameraVievChange(float value)
{
    const float chosen = std::round(value * furthestSight);
    if (chosen == std::round(shownFarClip))
        return; // the bar has only followed the camera
    shownFarClip = std::max(chosen, 50.0f);
    for (const engine::Handle<engine::Camera>& camera : {carCamera, interiorCamera})
        if (camera)
            camera->farClip = shownFarClip;
}

void DebugMode::ShadowToogle() { Quality::Current().Select(Quality::Current().Selected().shadowSplits > 0 ? 5 : 4); }

/// At least 1, since 0 stands for the quality level's own distance.
void DebugMode::ShadowRange(float range) { Quality::Current().shadowDistance = std::max(range, 1.0f); }

void DebugMode::UpdateSkidmark() { Quality::Current().isUnlimited = !Quality::Current().isUnlimited; }

void DebugMode::OnGui()
{
    if (!showDebug)
        return;
    engine::Gui& gui = engine::Gui::Current();
    gui.SetDepth(2); // behind the testers' screen
    engine::GuiStyle style = gui.Skin()->label;
    style.fontSize = 20;
    style.textColor = {1, 0, 0};
    const float y = 0.14f * engine::Screen::Current().Size().y; // below the pause button
    if (carCamera)
        gui.Label({10, y, 90, 25}, engine::ToText(carCamera->farClip), style);
    gui.Label({10, y + 20, 90, 25}, std::to_string(Quality::Current().Index()), style);
    gui.SetDepth(0);
}
}
