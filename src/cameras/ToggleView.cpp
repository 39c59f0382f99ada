#include "ToggleView.h"

#include "CameraFreeMove.h"
#include "CameraSettingsManager.h"
#include "core/game/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ToggleView> registered;
}

void ToggleView::ViewType::Describe(Fields<ViewType>& fields) { fields.Add<&ViewType::cameraType, &ViewType::cameraPosition>(); }

void ToggleView::Describe(Fields<ToggleView>& fields)
{
    fields.Base<ButtonCommand>().Add<&ToggleView::defaultCamera, &ToggleView::views>();
}

void ToggleView::OnCreate()
{
    ButtonCommand::OnCreate();
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->VehicleLoaded, &ToggleView::HandleVehicleLoaded);
    On(CameraFreeMove::CameraMoved, [this] { cameraMoved = true; });
}

void ToggleView::HandleVehicleLoaded()
{
    counter = 0;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    cameras.ChangeCameraType(defaultCamera);
    if (defaultCamera == CameraType::Outside)
        cameras.SetCameraPosition(RelativeCameraPosition::Back);
}

void ToggleView::HandlePressed(Button&)
{
    if (views.empty())
        return;
    if (!std::exchange(cameraMoved, false))
        counter = (counter + 1) % views.size();
    const ViewType& view = views[counter];
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    cameras.ChangeCameraType(view.cameraType);
    if (view.cameraType == CameraType::Outside)
        cameras.SetCameraPosition(view.cameraPosition);
    OnToggled.Raise(view.cameraType);
}
}
