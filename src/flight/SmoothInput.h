#pragma once

#include "engine/animation/Animator.h"

namespace Trevalo
{
/// Eases an animator's "Steer" and "Throttle" towards "steerInput" and "throttleInput", while its state plays.
class SmoothInput : public engine::StateBehaviour
{
public:
    bool useDeltaTime = true;
    float speed = 1; ///< a second, or without that a frame

    static void Describe(engine::Fields<SmoothInput>& fields);

protected:
    void OnStateUpdated(engine::Animator& animator, const engine::AnimatorMoment&) override;
};
}
