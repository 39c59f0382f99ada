/*
 * Limits how fast steering and pedals follow the input, by turning the time for a change of 1 into
 * the largest change per step.
 */
#include "InputSmoothing.h"

#include "engine/math/Approach.h"

namespace Trevalo
{
float SmoothSteer(float steering, float input, const SteerTimes& times, float velo, float seconds)
{
    const bool releases = (input < steering && steering > 0) || (input > steering && steering < 0);
    const float time = releases ? times.steerReleaseTime + times.veloSteerReleaseTime * velo : times.steerTime + times.veloSteerTime * velo;
    if (time <= 0)
        return input;
    float rate = 1 / time;
    // Only for opposite signs, so not for an input of 0. Steering 0.8, input −0.2 and a factor of
    // 2 give 2 * 0.6 + 1 = 2.2 times the rate.
    if (input * steering < 0)
        rate *= times.steerCorrectionFactor * std::abs(std::abs(steering) - std::abs(input)) + 1;
    return engine::MoveTowards(steering, input, rate * seconds);
}

float SmoothPedal(float pedal, float input, float pressTime, float releaseTime, float seconds)
{
    const float time = input > pedal ? pressTime : releaseTime;
    return time <= 0 ? input : engine::MoveTowards(pedal, input, seconds / time);
}
}
