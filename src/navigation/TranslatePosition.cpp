/*
 * Projects a world point through the camera that shows the vehicle into the GUI camera's space,
 * and puts the HUD element there on each late update. SetWorldCamera picks camera and offset at
 * the start and at each change of view. CalculatePosition does the projection, clamping and
 * pointer rotation. With scaleWithDistance the element is a label that also shrinks with distance,
 * steps aside from a person, and is hidden by a scale of zero.
 */
#include "TranslatePosition.h"

#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/layout/PlacementManager.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TranslatePosition> registered;
constexpr float nearest = 9;   ///< metres; labels that are nearer grow no more, or they would hide the vehicle
constexpr float upperRow = 26; ///< HUD units that the plates at the top take, plus half a label
constexpr float beside = 260;  ///< HUD units between the centres of a label and a person beside it, at one metre's distance
constexpr float furthest = 25; ///< metres; labels further away can't be read, and would only clutter the view
}

void TranslatePosition::Describe(Fields<TranslatePosition>& fields)
{
    fields.Add<&TranslatePosition::guiCam, &TranslatePosition::worldCam, &TranslatePosition::worldTarget, &TranslatePosition::targetOffset,
               &TranslatePosition::targetOffsetCabCam, &TranslatePosition::targetOffsetOutsideCam, &TranslatePosition::guiCamDepthOffset,
               &TranslatePosition::clampToScreen, &TranslatePosition::isPointer, &TranslatePosition::scaleWithDistance,
               &TranslatePosition::vehicleWithin>();
}

Handle<SceneObject> TranslatePosition::HangLabel(const Template& label, SceneObject& target, const Vector3& outside, const Vector3& cabin)
{
    const Handle<SceneObject> copy = label.Copy();
    // A component that the template already has is kept with its other settings; only the target,
    // the offsets and the scaling are overwritten.
    const Handle<TranslatePosition> place = copy->GetOrAdd<TranslatePosition>();
    place->worldTarget = &target;
    place->targetOffsetOutsideCam = outside;
    place->targetOffsetCabCam = cabin;
    place->scaleWithDistance = true;
    return copy;
}

void TranslatePosition::OnStart()
{
    if (!guiCam)
        guiCam = PlacementManager::Instance().Cam();
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    SetWorldCamera(cameras.CurrentCamType());
    On(cameras.CameraPositionChanged, [this](RelativeCameraPosition, CameraType type) { SetWorldCamera(type); });
}

void TranslatePosition::SetWorldCamera(CameraType cameraType)
{
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const bool isOutside = cameraType == CameraType::Outside;
    // The outside camera may be missing. Then worldCam is null, and OnLateUpdate leaves the
    // element where it is.
    worldCam = !isOutside ? cameras.CabCamera() : cameras.CarCamera() ? cameras.CarCamera()->camera : nullptr;
    targetOffset = isOutside ? targetOffsetOutsideCam : targetOffsetCabCam;
}

void TranslatePosition::OnLateUpdate()
{
    if (!worldTarget || !worldCam)
        return;
    Vector3 place = CalculatePosition();
    if (scaleWithDistance)
    {
        const Vector3 target = worldTarget->Position() + targetOffset;
        // The upper edge of the GUI view: a camera at y 0 with an orthographicSize of 160 gives
        // 160.
        const float distance = Distance(worldCam->Position(), target), top = guiCam->Position().y + guiCam->orthographicSize;
        const Handle<GameManager> game = GameManager::Instance();
        // Without a game both this and isDriving hold, so that only distance and view decide.
        const bool isNear = !game || !game->Vehicle || Distance(game->Vehicle->Position(), worldTarget->Position()) < vehicleWithin;
        const bool isDriving =
            !game || (game->GameState() <= GameState::Playing && !game->IsPaused() && !GameStateRecorder::IsTurningBack());
        // The dot product rules out targets behind the camera, which ToScreen would otherwise
        // place at an edge of the screen.
        const bool isSeen = isDriving && isNear && distance < furthest && place.y < top &&
                            Dot(worldCam->Object().Forward(), target - worldCam->Position()) > 0;
        // At 18 m the scale is 1/18, half of that at 9 m; at 4 m it is still 1/9.
        Object().SetLocalScale(isSeen ? Vector3::One() / std::max(nearest, distance) : Vector3());
        // With top at 160 a label gets no higher than 134. This has to follow isSeen, which needs
        // the unlimited height to notice a target above the view.
        place.y = std::min(place.y, top - upperRow);
        // Forgetting the side lets the label choose anew when it next appears.
        if (!isSeen)
            side = 0;
        else if (clearOf)
            place.x = Aside(place.x);
    }
    Object().SetPosition(place);
    // Tested last, because the bounds depend on the scale and position just set. The scale is set
    // afresh on the next update, so a covered label comes back once the panel is gone.
    if (scaleWithDistance && IsCovered())
        Object().SetLocalScale({});
}

/// True if a HUD panel covers part of the label, which makes it unreadable.
bool TranslatePosition::IsCovered() const
{
    const Handle<MessageDisplayManager> messages = MessageDisplayManager::Instance();
    // A label already hidden by its scale needs no test. Otherwise the renderer found below it
    // stands for the whole label.
    const Handle<Renderer> plate = messages && Object().LocalScale().x > 0 ? FindBelow<Renderer>() : nullptr;
    return plate && messages->Covers(plate->WorldBounds());
}

/// Moves points behind the camera to the upper or lower edge.
Vector3 TranslatePosition::ToScreen(const Vector3& point) const
{
    Vector3 place = worldCam->WorldToScreen(point);
    const Vector3 forward = worldCam->Object().Forward();
    const Vector3 way = Normalized(point - worldCam->Position());
    if (Dot(forward, way) < 0)
    {
        place.x = -place.x;
        place.y = Cross(forward, way).x > 0 ? float(Screen::Current().height) : 0;
    }
    return place;
}

/// The label stays on the side of the person on which it first appeared.
float TranslatePosition::Aside(float x)
{
    // Uses the scale that OnLateUpdate has just set, so the gap shrinks with the label: at 13 m it
    // is 260 / 13 = 20 units.
    const float who = guiCam->ScreenToWorld(ToScreen(clearOf->Position())).x, room = beside * Object().LocalScale().x;
    if (side == 0)
        side = x < who ? -1 : 1;
    // Moves the label only if it is too close: with the person at 50, room 20 and side 1, an x of
    // 55 becomes 70, while 80 stays.
    return side < 0 ? std::min(x, who - room) : std::max(x, who + room);
}

Vector3 TranslatePosition::CalculatePosition()
{
    Vector3 place = ToScreen(worldTarget->Position() + targetOffset);
    if (clampToScreen)
    {
        const Vector2 screen{float(Screen::Current().width), float(Screen::Current().height)};
        // Clamping puts points outside exactly on 0 or the screen size, which is what PointerAngle
        // tests for, so the rotation must come after it.
        place.x = std::clamp(place.x, 0.0f, screen.x);
        place.y = std::clamp(place.y, 0.0f, screen.y);
        if (isPointer)
            Object().SetLocalRotation(Quaternion::Euler(0, 0, PointerAngle({place.x, place.y}, screen)));
    }
    Vector3 onGui = guiCam->ScreenToWorld(place);
    // Replaces the depth left from the world projection, so that the element lies at a fixed
    // distance from the GUI camera.
    onGui.z = guiCam->Position().z + guiCamDepthOffset;
    return onGui;
}

float TranslatePosition::PointerAngle(Vector2 place, Vector2 screen)
{
    const bool left = place.x <= 0, right = place.x >= screen.x, bottom = place.y <= 0, top = place.y >= screen.y;
    // The sides go first so that corners get diagonals: bottom left gives -45, top right 135, the
    // middle of the left edge -90.
    if (left || right)
        return (left ? -1.0f : 1.0f) * (bottom ? 45 : top ? 135 : 90);
    return top ? 180 : 0;
}
}
