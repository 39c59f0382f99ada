/*
 * Feeds two named input controls from the axes of a DynamicDpad and turns its own object toward a
 * pad's direction. CyclicController replaces only the names and the rule in Publish. The main pad
 * counts only while there is a HeliController; rotationDpad turns the object even without one.
 */
#include "ThrottleTailController.h"

#include "AnalogInputHelper.h"
#include "DynamicDpad.h"
#include "flight/HeliController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ThrottleTailController, CyclicController> registered;
}

// Gives -1, 0 or 1: 0.6 becomes 1 and -0.6 becomes -1, while 0.5 is still 0.
float ThrottleTailController::Publish(float axis) const { return std::abs(axis) > 0.5f ? std::copysign(1.0f, axis) : 0; }
float CyclicController::Publish(float axis) const { return std::abs(axis) > 0.1f ? axis : 0; }

void ThrottleTailController::Describe(Fields<ThrottleTailController>& fields)
{
    using T = ThrottleTailController;
    fields.Add<&T::movementSpeed, &T::turnSpeed, &T::rotationDpad, &T::knob, &T::knobRange>();
}

Handle<InputControll> ThrottleTailController::AddControll(const char* name)
{
    const Handle<InputControll> controll = Object().Add<AnalogInputHelper>();
    controll->SetName(name);
    return controll;
}

void ThrottleTailController::OnStart()
{
    dpad = Get<DynamicDpad>();
    upDown = AddControll(UpDownName());
    leftRight = AddControll(LeftRightName());
}

void ThrottleTailController::OnUpdate()
{
    if (dpad && HeliController::Instance())
    {
        const Vector2 axes = dpad->Axes();
        if (knob)
            knob->SetLocalPosition({axes.x * knobRange, axes.y * knobRange, knob->LocalPosition().z});
        leftRight->SetValue(Publish(axes.x));
        upDown->SetValue(Publish(axes.y));
        if (!rotationDpad)
            TurnTowards(axes * movementSpeed);
    }
    if (rotationDpad && rotationDpad->HasNonZeroInput())
        TurnTowards(rotationDpad->Axes());
}

void ThrottleTailController::TurnTowards(const Vector2& direction)
{
    // A zero vector gives no direction to look in, so the object keeps its rotation.
    if (direction == Vector2())
        return;
    // The pad's up becomes z and its right x, so the object turns in the horizontal plane.
    const Quaternion wanted = Quaternion::Look({direction.x, 0, direction.y});
    Object().SetRotation(Slerp(Rotation(), wanted, GameTime().Delta() * turnSpeed));
}
}
