/*
 * Turns the circling of a finger into a steering value from -1 to 1. Grab and Drag gather the
 * finger's movement in currentAngle, from which OnUpdate turns the picture and sets the value.
 * Release hands over to SpringBack, which OnUpdate then runs until Center has reset the wheel.
 */
#include "SteeringWheelGUI.h"

#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/sprite/SpritePlane.h"
#include "mission/GameManager.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"
#include "vehicles/Vehicle.h"
#include "vehicles/wheeled/TouchScreenCarController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SteeringWheelGUI> registered;

/// Angle from straight up.
float AngleOf(const Vector2& direction) { return std::atan2(-direction.x, direction.y) * degreesPerRadian; }
}

void SteeringWheelGUI::Describe(Fields<SteeringWheelGUI>& fields)
{
    fields.Base<InputControll>()
        .Add<&SteeringWheelGUI::maximumAngle, &SteeringWheelGUI::rotationSpeed, &SteeringWheelGUI::minTouchSqrDistance,
             &SteeringWheelGUI::returnTime>();
}

void SteeringWheelGUI::OnStart()
{
    model = FindBelow<SpritePlane>();
    collider = Get<ObserverCollider>();
    On(collider->TouchDown, &SteeringWheelGUI::Grab);
    On(collider->BeginMove, &SteeringWheelGUI::Drag);
    On(collider->Moving, &SteeringWheelGUI::Drag);
    On(collider->TouchUp, &SteeringWheelGUI::Release);
    On(collider->TouchCancel, &SteeringWheelGUI::Release);
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->GameFinished, &SteeringWheelGUI::Center);
        On(game->VehicleLoaded, &SteeringWheelGUI::HandleVehicleLoaded);
        HandleVehicleLoaded(); // the wheel may have been hidden when the vehicle loaded
    }
}

void SteeringWheelGUI::HandleVehicleLoaded()
{
    if (const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle)
        if (const auto car = vehicle->Get<TouchScreenCarController>())
            returnTime = car->steerReleaseTime;
    // With 0 the wheel would jump to the middle instead of turning back.
    if (returnTime == 0)
        returnTime = 0.2f;
}

Vector2 SteeringWheelGUI::FromCentre(const ObserverTouch& touch) const
{
    const Vector3 centre = Position();
    return touch.worldPosition - Vector2{centre.x, centre.y};
}

void SteeringWheelGUI::Grab(ObserverTouch& touch)
{
    // Only the finger's starting angle is noted, so a grab doesn't turn the wheel. A wheel that is
    // springing back stops at the angle it has reached.
    tempAngle = AngleOf(FromCentre(touch));
    rotateBack = false;
}

void SteeringWheelGUI::Drag(ObserverTouch& touch)
{
    const Vector2 place = FromCentre(touch);
    const float angle = AngleOf(place);
    // Adding up steps allows more than one full turn: from 170 to -170 degrees counts as 20, not
    // -340. Movement beyond full lock is dropped, so turning back takes effect at once.
    if (SquaredLength(place) > minTouchSqrDistance)
        currentAngle = std::clamp(currentAngle + DeltaAngle(tempAngle, angle), -maximumAngle, maximumAngle);
    // Also updated close to the centre, or the wheel would jump by the angle crossed there as soon
    // as the finger left that area.
    tempAngle = angle;
}

void SteeringWheelGUI::Release()
{
    rotateBack = true;
    returnStart = GameTime().Now() + GameTime().Delta();
    tempAngle = currentAngle;
}

void SteeringWheelGUI::Center()
{
    currentAngle = tempAngle = 0;
    rotateBack = false;
    SetValue(0);
    // OnDisable gets here too, possibly before OnStart has found the model.
    if (model)
        model->Object().SetLocalRotation({});
}

void SteeringWheelGUI::SpringBack()
{
    const float progress = GameTime().Now() - returnStart;
    // The time shrinks with the angle, so the wheel returns at the same speed from anywhere: let
    // go at 270 of 540 degrees with a returnTime of 0.2, it takes 0.1 seconds.
    const float currentReturnTime = returnTime * std::abs(tempAngle / maximumAngle);
    if (progress >= currentReturnTime)
        return Center();
    currentAngle = Lerp(tempAngle, 0.0f, progress / currentReturnTime);
    model->Object().SetLocalEulerAngles({0, 0, currentAngle});
    SetValue(-currentAngle / maximumAngle);
}

void SteeringWheelGUI::OnUpdate()
{
    if (rotateBack)
        return SpringBack();
    SceneObject& picture = model->Object();
    const float factor = GameTime().Delta() * rotationSpeed;
    // Only the picture lags behind; the value below comes from the angle itself.
    picture.SetLocalRotation(Nlerp(picture.LocalRotation(), Quaternion::Euler(0, 0, currentAngle), factor));
    // Angles grow counter-clockwise, so the sign is reversed: -270 of 540 degrees gives 0.5.
    SetValue(-currentAngle / maximumAngle);
}
}
