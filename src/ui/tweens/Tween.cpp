#include "Tween.h"

namespace AnimationContainers
{
engine::Routine Tween(TimeMode clock, float duration, std::function<void(float part)> apply)
{
    const float start = Now(clock);
    for (float elapsed = 0; elapsed < duration;)
    {
        apply(elapsed / duration);
        elapsed = Now(clock) - start; // what this frame has reached is shown in the next
        co_await engine::NextFrame();
    }
    apply(1);
}
}
