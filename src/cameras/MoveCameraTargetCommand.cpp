/*
 * Shifts the target of the outside camera while a button is held. Pressing starts a routine that
 * calls PosOffset once per frame, and releasing or cancelling stops it. ButtonAxis selects the
 * direction, or puts the target back at the vehicle.
 */
#include "MoveCameraTargetCommand.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "engine/data/SystemInfo.h"
#include "mission/GameManager.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "ui/input/Button.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MoveCameraTargetCommand> registered;
constexpr float stepLength = 0.05f; // metres in a frame
}

void Describe(Names<CameraDirectionAxis>& names)
{
    using enum CameraDirectionAxis;
    names.Add<none, Plus_X_Axis, Plus_Y_Axis, Plus_Z_Axis, Minus_X_Axis, Minus_Y_Axis, Minus_Z_Axis>();
}

void MoveCameraTargetCommand::Describe(Fields<MoveCameraTargetCommand>& fields)
{
    fields.Add<&MoveCameraTargetCommand::button, &MoveCameraTargetCommand::ButtonAxis>();
}

void MoveCameraTargetCommand::OnCreate()
{
    // Once the application is initialized, the object is active only if the machine is online and
    // the remote parameter allows it. Before that, its state stays as it was.
    if (ApplicationInitialization::IsInitialized())
        Object().SetActive(Machine().isOnline() && HubrexUtil::GetRemoteParamBool("CAN_DISABLE_GUI", false));
    if (!button)
        button = Get<Button>();
    // Routines are stopped by name, so this must match the name given at the start.
    const auto stop = [this] { StopRoutines("MoveTasklet"); };
    On(button->ButtonDown, [this] { StartRoutine(MoveTasklet(), "MoveTasklet"); });
    On(button->ButtonUp, stop);
    On(button->ButtonCancel, stop);
}

Routine MoveCameraTargetCommand::MoveTasklet()
{
    while (true)
    {
        PosOffset(ButtonAxis);
        co_await NextFrame();
    }
}

void MoveCameraTargetCommand::PosOffset(CameraDirectionAxis axis) const
{
    SceneObject& target = *CameraSettingsManager::Instance().CarCamera()->target;
    if (axis == CameraDirectionAxis::none)
        return target.SetPosition(GameManager::Instance()->Vehicle->Position());
    const int number = int(axis) - 1;
    Vector3 position = target.LocalPosition();
    // Relies on the order of the enum: Minus_Y_Axis is 5, so number is 4, 4 % 3 = 1 selects y, and
    // 4 is not below 3, so the step is negative.
    position[number % 3] += number < 3 ? stepLength : -stepLength;
    target.SetLocalPosition(position);
}
}
