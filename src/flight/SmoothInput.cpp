/*
 * Moves two animator values towards their targets by a limited step per update, without
 * overshooting.
 */
#include "SmoothInput.h"

#include "engine/math/Approach.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SmoothInput> registered;
}

void SmoothInput::Describe(Fields<SmoothInput>& fields)
{
    fields.Base<StateBehaviour>().Add<&SmoothInput::useDeltaTime, &SmoothInput::speed>();
}

void SmoothInput::OnStateUpdated(Animator& animator, const AnimatorMoment&)
{
    // At speed 1, going from 0 to 1 takes a second, or a single update without useDeltaTime.
    const float step = useDeltaTime ? speed * GameTime().Delta() : speed;
    animator.SetFloat("Steer", MoveTowards(animator.Float("Steer"), animator.Float("steerInput"), step));
    animator.SetFloat("Throttle", MoveTowards(animator.Float("Throttle"), animator.Float("throttleInput"), step));
}
}
