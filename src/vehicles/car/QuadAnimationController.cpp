/*
 * Feeds steering and throttle to the animators of a quad and its rider. FrontTurn then reads the
 * steering back from the animator to move the turning animation towards one end or the other.
 */
#include "QuadAnimationController.h"

#include "vehicles/driver/PlayerInput.h"
#include "vehicles/wheeled/CarController.h"
#include "vehicles/wheeled/Drivetrain.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<QuadAnimationController> registered;
const Registered<FrontTurn> registeredTurn;
}

void QuadAnimationController::Describe(Fields<QuadAnimationController>& fields)
{
    fields.Add<&QuadAnimationController::quadAnimator, &QuadAnimationController::driverAnimator>();
}

void QuadAnimationController::OnStart()
{
    drivetrain = Get<Drivetrain>();
    for (const Handle<CarController>& controller : Object().GetAll<CarController>())
        controller->isQuadAnimationController = true;
}

void QuadAnimationController::OnUpdate()
{
    const PlayerInput& input = PlayerInput::Instance();
    // In gear 0 the animators get -1, whatever the throttle.
    const float throttle = drivetrain->gear == 0 ? -1 : input.Throttle();
    for (const Handle<Animator>& animator : {quadAnimator, driverAnimator})
    {
        if (!animator)
            continue;
        animator->SetFloat("steerInput", input.SteerInWorld());
        animator->SetFloat("throttleInput", throttle);
    }
}

void FrontTurn::Describe(Fields<FrontTurn>& fields) { fields.Base<StateBehaviour>().Add<&FrontTurn::inverse>(); }

void FrontTurn::OnStateUpdated(Animator& animator, const AnimatorMoment& moment)
{
    const float steering = animator.Float("steerInput");
    // Straight steering counts as -1 even when inverted, so the animation runs back to its start.
    const float value = steering == 0 ? -1 : inverse ? -steering : steering;
    const float time = moment.normalizedTime;
    // Stops at either end: with a value of 0.5, steerSign is 0.5 at time 0.4 and 0 from time 1 on.
    const bool turns = value > 0 ? time < 1 : time > 0;
    animator.SetFloat("steerSign", turns ? value : 0);
    if (turns)
    {
        animator.SetBool("reverse", true);
        idleTime = 0;
    }
    // Comes after the block above, so near the start `reverse` ends up false even while turning.
    // Turning also resets the idle time, so it adds up only once the animation has stopped at its
    // start.
    if (time < 0.1f)
    {
        animator.SetBool("reverse", false);
        idleTime += GameTime().Delta();
    }
    if (idleTime >= 0.5f)
    {
        animator.SetTrigger("Idle");
        animator.SetBool("reverse", false);
    }
}
}
