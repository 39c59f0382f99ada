/*
 * Turns drags, pinches and the mouse wheel into changes of the view. A drag passes through begin,
 * move and end, which share the list of active touches. Each move either zooms, if it belongs to a
 * pinch, or turns the cabin camera or the outside rig, depending on the current camera type.
 */
#include "CameraFreeMove.h"

#include "CabinCamera.h"
#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/input/ObserverTouch.h"
#include "vehicles/driver/InputManager.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CameraFreeMove> registered;
}

void CameraFreeMove::Describe(Fields<CameraFreeMove>& fields)
{
    using C = CameraFreeMove;
    fields.Base<TouchSurface>().Add<&C::cabinCamera, &C::maxCameraRotationIncrease, &C::wheelStep, &C::depthInRewind>();
}

Handle<CameraFreeMove> CameraFreeMove::Instance() { return World::Current().Find<CameraFreeMove>(); }

void CameraFreeMove::OnStart()
{
    TouchSurface::OnStart();
    if (!cabinCamera)
        cabinCamera = World::Current().Find<CabinCamera>();
    // The depth is captured once, here at the start, so that leaving a rewind restores it.
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this, depth = Position().z](RecorderState state) {
            const Vector3 place = Position();
            Object().SetPosition({place.x, place.y, state == RecorderState::Rewinding ? depthInRewind : depth});
        });
}

void CameraFreeMove::HandleColliderBeginMove(ObserverTouch& touch)
{
    touches.push_back(&touch);
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // The bonnet view stays as it is, while a drag in other views switches to the free one.
    if (cameras.CurrentCameraPosition() != RelativeCameraPosition::Bonnet)
        cameras.SetCameraPosition(RelativeCameraPosition::Free);
    // Sets the starting value of a pinch, so that its first move measures only the change since
    // the second finger came down.
    if (touches.size() == 2)
        lastSqrMagnitude = SquaredLength(touches[0]->position - touches[1]->position);
}

bool CameraFreeMove::Pinch(const ObserverTouch& touch)
{
    const Handle<CarCameras> rig = CameraSettingsManager::Instance().CarCamera();
    // A third finger is no part of the pinch, so the caller lets it turn the view.
    if (!rig || touches.size() < 2 || (&touch != touches[0] && &touch != touches[1]))
        return false;
    const float now = SquaredLength(touches[0]->position - touches[1]->position);
    // Fingers moving apart shorten the distance: from 200 to 210 pixels, the squares differ by
    // -4100, which asks for 41 less.
    rig->Zoom(rig->distance + (lastSqrMagnitude - now) / 100, GameTime().Delta() * distanceChangeSpeed);
    lastSqrMagnitude = now;
    return true;
}

void CameraFreeMove::HandleColliderMoving(ObserverTouch& touch)
{
    if (Pinch(touch))
        return;
    // A step of 5 becomes 50 and is cut to 30, which gives 10 degrees outside or 3 in the cabin.
    const auto limited = [this](float way) { return std::clamp(way * 10, -maxCameraRotationIncrease, maxCameraRotationIncrease); };
    const float x = limited(touch.deltaWorldPosition.x) * (PlayerInput::Instance().ReverseSteering() ? -1.0f : 1.0f);
    const float y = -limited(touch.deltaWorldPosition.y);
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    if (cameras.CurrentCamType() == CameraType::Cabin && cabinCamera)
    {
        cabinCamera->angleY = std::clamp(cabinCamera->angleY + x / 10, cabinPanYMin, cabinPanYMax);
        cabinCamera->angleX = std::clamp(cabinCamera->angleX + y / 10, cabinPanXMin, cabinPanXMax);
    }
    else if (const Handle<CarCameras> rig = cameras.CarCamera())
        rig->Turn(x / 3, y / 3);
}

void CameraFreeMove::HandleColliderEndMove(ObserverTouch& touch)
{
    if (cabinCamera)
        cabinCamera->LookAhead();
    // Erased before the event is raised, so that listeners find IsDragged already false after the
    // last finger.
    std::erase(touches, &touch);
    CameraMoved.Raise();
}

void CameraFreeMove::OnUpdate()
{
    const float clicks = Input().MouseWheel();
    const Handle<CarCameras> rig = CameraSettingsManager::Instance().CarCamera();
    // Scales the distance instead of adding to it, so that a click has a finer effect close up.
    // With a wheelStep of 0.1, three clicks leave 0.7 of it.
    if (clicks != 0 && rig && InputManager::Profile() == ProfileState::Gameplay &&
        CameraSettingsManager::Instance().CurrentCamType() == CameraType::Outside)
        rig->Zoom(rig->distance * (1 - wheelStep * std::clamp(clicks, -3.0f, 3.0f)));
}
}
