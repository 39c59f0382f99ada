/*
 * Steps the camera through the configured views, one for each press. HandlePressed applies the
 * entry at counter and stores the resulting view in left, which Advance later compares with the
 * view shown, to notice changes made elsewhere. A drag of the outside camera sets cameraMoved, and
 * the next press then applies the same entry again. Each loaded vehicle starts over with
 * defaultCamera.
 */
#include "ToggleView.h"

#include "CabinCamera.h"
#include "CameraFreeMove.h"
#include "CameraSettingsManager.h"
#include "mission/GameManager.h"

#include <algorithm>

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
    // In the cabin, the view returns to straight ahead by itself.
    On(CameraFreeMove::CameraMoved, [this] { cameraMoved = CameraSettingsManager::Instance().CurrentCamType() == CameraType::Outside; });
}

ToggleView::Shown ToggleView::ShownNow()
{
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    return {cameras.CurrentCamType(), cameras.CurrentCameraPosition()};
}

void ToggleView::HandleVehicleLoaded()
{
    counter = 0;
    cameraMoved = false;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    cameras.ChangeCameraType(defaultCamera);
    if (defaultCamera == CameraType::Outside)
        cameras.SetCameraPosition(RelativeCameraPosition::Back);
    left = ShownNow();
}

void ToggleView::Advance()
{
    // Something else has changed the view since, so the cycle continues from the entry that
    // matches it. Without a match, counter stays as it was.
    if (const Shown shown = ShownNow(); shown != left)
    {
        const auto same = std::ranges::find(views, shown, [](const ViewType& view) { return Shown{view.cameraType, view.cameraPosition}; });
        if (same != views.end())
            counter = std::size_t(same - views.begin());
    }
    // One round at most, or a list of cabin views would loop forever in a vehicle without a cabin.
    // With three views and counter 2, the first candidate is (2 + 1) % 3 = 0.
    for (std::size_t i = 0; i < views.size(); ++i)
    {
        counter = (counter + 1) % views.size();
        if (views[counter].cameraType != CameraType::Cabin || CabinCamera::HasCabin())
            return;
    }
}

void ToggleView::HandlePressed(Button&)
{
    if (views.empty())
        return;
    // Reading the flag also clears it, so a drag holds up the cycle for one press only.
    if (!std::exchange(cameraMoved, false))
        Advance();
    const ViewType& view = views[counter];
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    cameras.ChangeCameraType(view.cameraType);
    if (view.cameraType == CameraType::Outside)
        cameras.SetCameraPosition(view.cameraPosition);
    left = ShownNow();
    OnToggled.Raise(view.cameraType);
}
}
