/*
 * Turns the camera's parent or the platform in fixed steps, so that the speed doesn't depend on
 * the frame rate. The touch handlers only record where the finger is and whether it is down;
 * OnLateUpdate makes the angle from that. A new vehicle first uses up stepsHome to turn the object
 * back to its start, and swipes have no effect until then. The zoom is separate and works even
 * when nothing is set to turn.
 */
#include "GarageRotation.h"

#include "GarageManager.h"
#include "engine/math/Approach.h"
#include "engine/render/Screen.h"
#include "ui/input/ObserverTouch.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<GarageRotation> registered;
}

void Describe(Names<GarageRotation::RotableObjects>& names)
{
    using enum GarageRotation::RotableObjects;
    names.Add<None, OutsideCamera, Platform>();
}

void GarageRotation::Describe(Fields<GarageRotation>& fields)
{
    fields.Base<TouchSurface>()
        .Add<&GarageRotation::rotableObject, &GarageRotation::outsideCameraParent, &GarageRotation::platformParent,
             &GarageRotation::outsideCamera, &GarageRotation::switchRotationDirection, &GarageRotation::zoomCamera,
             &GarageRotation::maxAngle, &GarageRotation::defaultAngle>();
}

void GarageRotation::OnCreate()
{
    TouchSurface::OnCreate();
    if (rotableObject != RotableObjects::None)
        trans = rotableObject == RotableObjects::Platform ? platformParent : outsideCameraParent;
    if (trans)
        start = trans->LocalRotation();
    platformRotationAngle = defaultAngle;
}

void GarageRotation::OnStart()
{
    TouchSurface::OnStart();
    const Handle<GarageManager> garage = GarageManager::Instance();
    if (!garage)
        return;
    On(MenuManager::Instance().MenuOpen, [this](MenuWindow& menu) {
        if (trans && menu.Object().Name() == GarageManager::menuName)
            trans->SetLocalRotation(start);
    });
    On(garage->GarageVehicleChanged, [this](GarageVehicle& vehicle) {
        // Each step covers 15% of the remaining way, so after 40 steps about 0.85^40 = 0.15% of
        // the turn is left.
        stepsHome = 40;
        ZoomCamera(vehicle);
    });
    if (const Handle<GarageVehicle> vehicle = GarageVehiclesList::Instance()->CurrentGarageVehicle())
        ZoomCamera(*vehicle);
}

float GarageRotation::CalculateAngle(float delta) const
{
    // With the default angles on a screen 1920 pixels wide, 96 pixels give 10 * 96 / 192 = 5
    // degrees, and 2 pixels give 0.1, raised to 0.15. std::clamp requires that defaultAngle is not
    // above maxAngle.
    return std::clamp(maxAngle * std::abs(delta) / (float(Screen::Current().width) / 10), defaultAngle, maxAngle);
}

void GarageRotation::Follow(const ObserverTouch& touch)
{
    touchPos = touch.position.x;
    // A new touch starts with no movement; otherwise the distance from the previous touch would
    // count as a swipe.
    if (!isTouched)
        lastTouchPos = touchPos;
    isTouched = true;
}

void GarageRotation::OnLateUpdate()
{
    // When no step is due, lastTouchPos stays as it is, so the movement counts in a later frame.
    const int count = steps.Take(GameTime().RealDelta());
    if (!trans || count == 0)
        return;
    // The movement is shared among the steps: 30 pixels over 2 steps are 15 for each.
    const float moved = (touchPos - std::exchange(lastTouchPos, touchPos)) / float(count);
    for (int i = 0; i < count; ++i)
    {
        if (stepsHome > 0)
        {
            --stepsHome;
            trans->SetLocalRotation(Slerp(trans->LocalRotation(), start, 0.15f));
            continue;
        }
        const float wanted = std::abs(moved) > 0.1f ? std::copysign(CalculateAngle(moved), moved) : 0;
        // A finger that rests brings the turning to a stop, as wanted is 0 then. After release the
        // angle drifts more slowly to defaultAngle, so a swipe against the usual direction turns
        // round in the end: from -5 the next step gives -4.79.
        platformRotationAngle = isTouched ? Lerp(platformRotationAngle, wanted, 0.2f) : Lerp(platformRotationAngle, defaultAngle, 0.04f);
        trans->SetRotation(Quaternion::Euler(0, switchRotationDirection ? platformRotationAngle : -platformRotationAngle, 0) *
                           trans->Rotation());
    }
}

void GarageRotation::ZoomCamera(const GarageVehicle& vehicle)
{
    const Handle<StageObjectAnimation> animation = zoomCamera && outsideCamera ? outsideCamera->Get<StageObjectAnimation>() : nullptr;
    AnimationData* move = animation ? animation->GetDataOfType(AnimationType::Move) : nullptr;
    if (!move)
        return;
    animation->Stop();
    // Starting from where the camera is now keeps it from jumping when an earlier move was
    // interrupted.
    move->positionFrom = outsideCamera->LocalPosition();
    move->positionTo = {0, 0, vehicle.cameraZPos};
    animation->Play();
}
}
