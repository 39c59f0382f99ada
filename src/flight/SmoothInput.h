#pragma once

#include "engine/animation/Animator.h"

namespace Trevalo
{
/// Eases an animator's "Steer" and "Throttle" towards "steerInput" and "throttleInput", while its state plays.
class SmoothInput : public engine::StateBehaviour
{
public:
    bool useDeltaTime = true;
    float speed = 1; ///< change per second, or per frame without useDeltaTime

    static void Describe(engine::Fields<SmoothInput>& fields);

protected:
    void OnStateUpdated(engine::Animator& animator, const engine::AnimatorMoment&) override;
};
}
