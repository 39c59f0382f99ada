/*
 * Drives a vehicle on and off the stage, rolling its wheels, bringing the camera along and
 * painting its body. Show and Hide set isShown and start Move, which runs over several frames and
 * ends in Arrive. Arrive puts everything in its final place at once, and also serves OnCreate and
 * OnEnable, where nothing drives. The colour index lives in serializableParameters, which
 * GarageVehiclesList fills in.
 */
#include "GarageVehicle.h"

#include "BodyPaint.h"
#include "GarageColorsList.h"
#include "SixtiethSteps.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Material.h"

#include <numbers>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<GarageVehicle> registered;
// Less than half a turn: beyond 180 degrees the shorter way between the two rotations would lead
// in the opposite direction.
constexpr float wheelRoll = 170; // degrees
}

void GarageVehicle::Describe(Fields<GarageVehicle>& fields)
{
    fields.Add<&GarageVehicle::vehicleType, &GarageVehicle::defaultColor, &GarageVehicle::cameraZPos, &GarageVehicle::cameraAnchor,
               &GarageVehicle::wheels, &GarageVehicle::wheelsAnimDir, &GarageVehicle::carHiddenZ, &GarageVehicle::carShownZ,
               &GarageVehicle::carHiddenX, &GarageVehicle::carShowX>();
}

void GarageVehicle::OnCreate()
{
    const float height = Object().LocalPosition().y;
    shownPosition = {carShowX, height, carShownZ};
    hiddenPosition = {carHiddenX, height, carHiddenZ};
    garageCamera = World::Current().Find("GarageCamera");
    // Both lists of rotations run parallel to wheels and are read with the same index, so wheels
    // must not change afterwards. The sign of wheelsAnimDir sets the direction: 1 rolls by 170
    // degrees, -1 by -170.
    for (const Handle<SceneObject>& wheel : wheels)
    {
        startRotations.push_back(wheel->LocalRotation());
        shownRotations.push_back(wheel->LocalRotation() * Quaternion::Euler(float(wheelsAnimDir) * wheelRoll, 0, 0));
    }
    bodyworkGarage = SeparatePaint(Object(), defaultColor);
    Arrive();
}

/// Closing the garage interrupts a moving vehicle.
void GarageVehicle::OnEnable() { Arrive(); }

void GarageVehicle::Arrive()
{
    Object().SetLocalPosition(isShown ? shownPosition : hiddenPosition);
    for (std::size_t i = 0; i < wheels.size(); ++i)
        wheels[i]->SetLocalRotation(isShown ? shownRotations[i] : startRotations[i]);
    for (const Handle<SceneObject>& part : Object().Children())
        part->SetActive(isShown); // the others are out of sight
    // Only the shown vehicle places the camera; otherwise a hidden one could pull it to its own
    // anchor.
    if (isShown && cameraAnchor && garageCamera)
        garageCamera->SetPose(cameraAnchor->Position(), cameraAnchor->Rotation());
}

void GarageVehicle::Show()
{
    isShown = true;
    SetOff();
    SetCurrentColorID(CurrentColorID());
}

void GarageVehicle::Hide()
{
    isShown = false;
    SetOff();
}

/// While the garage is inactive the vehicle doesn't drive: OnEnable puts it in its place.
void GarageVehicle::SetOff()
{
    if (IsActiveAndEnabled())
        StartRoutine(Move(isShown), "move");
}

Routine GarageVehicle::Move(bool onStage)
{
    // Arrive switched off the parts of a hidden vehicle, so they must be on again before it drives
    // in.
    for (const Handle<SceneObject>& part : Object().Children())
        part->SetActive(true);
    // The drive begins at the present place and wheel rotation, so a vehicle that is called back
    // halfway doesn't jump.
    const Vector3 from = Object().LocalPosition(), to = onStage ? shownPosition : hiddenPosition;
    std::vector<Quaternion> turned;
    for (const Handle<SceneObject>& wheel : wheels)
        turned.push_back(wheel->LocalRotation());
    // Only the arriving vehicle moves the camera, so the one leaving at the same time doesn't
    // compete for it.
    const Handle<SceneObject> camera = onStage && cameraAnchor ? garageCamera : nullptr;
    const Vector3 cameraFrom = camera ? camera->Position() : Vector3();
    const Quaternion cameraTurned = camera ? camera->Rotation() : Quaternion();
    SixtiethSteps steps;
    for (float progress = 0; progress < 1; co_await NextFrame())
    {
        // The sine makes the drive slow at both ends, and the 0.001 gets it going, as the sine is
        // 0 at progress 0. Halfway a step is 0.061 when leaving, but 0.061 * 0.75 = 0.046 when
        // arriving, which brakes more gently.
        for (int left = steps.Take(GameTime().RealDelta()); left > 0; --left)
            progress += (0.06f * std::sin(progress * std::numbers::pi_v<float>) + 0.001f) * (onStage ? 1 - 0.5f * progress : 1);
        Object().SetLocalPosition(Lerp(from, to, progress));
        for (std::size_t i = 0; i < wheels.size(); ++i)
            wheels[i]->SetLocalRotation(Slerp(turned[i], onStage ? shownRotations[i] : startRotations[i], Clamp01(progress)));
        if (camera)
            camera->SetPose(Lerp(cameraFrom, cameraAnchor->Position(), progress),
                            Slerp(cameraTurned, cameraAnchor->Rotation(), Clamp01(progress)));
    }
    // The last step can take progress past 1; this sets the exact end and switches off the parts
    // of a vehicle that has left.
    Arrive();
}

void GarageVehicle::SetCurrentColorID(int value)
{
    if (!serializableParameters)
        return;
    serializableParameters->currentColorID = value;
    const Handle<GarageColorsList> colors = GarageColorsList::Instance();
    // 0 is the vehicle's own colour and needs no swatches. An index without a swatch, such as 7
    // among five, also gives defaultColor but stays stored, so GarageColorsList can apply it again
    // once its swatches exist.
    if (bodyworkGarage)
        bodyworkGarage->SetColor(value != 0 && colors ? colors->GetColor(value).value_or(defaultColor) : defaultColor);
}
}
