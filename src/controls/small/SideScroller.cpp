/*
 * Moves a character over the ground plane and keeps a camera at a fixed offset from its target. On
 * each update the input becomes a step, the step moves and turns the character, and a change
 * between moving and standing switches the clip.
 */
#include "SideScroller.h"

#include "controls/DynamicDpad.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/gui/Gui.h"
#include "engine/physics/CharacterMover.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SideScrollerController, SideScrollerCamera> registered;
}

void SideScrollerController::Describe(Fields<SideScrollerController>& fields)
{
    fields.Add<&SideScrollerController::movementSpeed, &SideScrollerController::turnSpeed>();
}

void SideScrollerController::OnStart()
{
    dpad = Get<DynamicDpad>();
    controller = Get<CharacterMover>();
    animation = FindBelow<ClipPlayer>();
    PlayAnimation("idle");
}

void SideScrollerController::PlayAnimation(const std::string& name)
{
    if (animation && animation->HasClip(name))
        animation->CrossFade(name, 0.2f);
}

void SideScrollerController::OnUpdate()
{
    const PlayerInput& keys = PlayerInput::Instance();
    // Touch input wins over the keys while it is not zero. Without a pad, the keys alone count.
    const Vector2 axes = dpad && dpad->HasNonZeroInput() ? dpad->Axes() : Vector2{keys.Steer(), keys.Throttle() - keys.Brakes()};
    const Vector3 way = Vector3{axes.x, 0, axes.y} * (movementSpeed * GameTime().Delta());
    // A zero step gives no direction to look along, so standing still keeps the last rotation.
    const bool moves = controller && way != Vector3();
    if (moves)
    {
        controller->Move(way);
        // Turns by a share of the remaining angle: 0.02 s at a turnSpeed of 10 covers 0.2 of it.
        Object().SetRotation(Slerp(Rotation(), Quaternion::Look(way), GameTime().Delta() * turnSpeed));
    }
    // Stores the new state and compares the old one, so a clip starts only on a change, not on
    // each frame.
    if (std::exchange(isMoving, moves) != moves)
        PlayAnimation(moves ? "run" : "idle");
}

void SideScrollerController::OnGui() { Gui::Current().Label({5, 5, 200, 100}, "Touch and drag on the left side of the screen to move."); }

void SideScrollerCamera::Describe(Fields<SideScrollerCamera>& fields)
{
    fields.Add<&SideScrollerCamera::target, &SideScrollerCamera::distance, &SideScrollerCamera::height>();
}

void SideScrollerCamera::UpdateCamera()
{
    if (!target)
        return;
    Object().SetPosition(target->Position() + Vector3{0, height, -distance});
    Object().LookAt(target->Position());
}
}
