/*
 * Computes limits for steering and throttle from slip and angle; apart from the timer in
 * SteerLimit, nothing is kept between calls.
 */
#include "DriverAids.h"

#include "engine/math/Approach.h"

namespace Trevalo
{
float SteerLimit::Update(float lateralSlip, float step)
{
    const float limit = std::clamp(1 - std::abs(lateralSlip), -1.0f, 1.0f);
    if (timer > 1)
        return limit;
    timer += step;
    // Blends from 1 to the limit: halfway through, a limit of 0.7 gives 0.85.
    return 1 - timer + timer * limit;
}

float AssistedSteering(float steering, float limit, float lateralSlip, float share)
{
    const float wanted = limit > 0 ? std::clamp(steering, -limit, limit) : engine::Sign(lateralSlip) * limit * 0.5f;
    return engine::LerpUnclamped(steering, wanted, share);
}

float TractionLimit(float slip, float threshold)
{
    const float beyond = slip - threshold;
    const float limit = engine::Clamp01(2 - beyond);
    // Takes effect only from 0.9 down: 1.05 beyond the threshold still gives 1, 1.5 gives 0.5.
    return beyond > 1 && limit <= 0.9f ? limit : 1;
}

float StabilityLimit(float maxThrottle, float angle, float strength, float idleThrottle)
{
    return std::abs(angle) > 0.1f ? std::max(maxThrottle - std::abs(angle) * strength, idleThrottle) : maxThrottle;
}
}
