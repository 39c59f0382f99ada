#pragma once

namespace Trevalo
{
/// Seconds that a steering change of 1 takes, away from the centre and back to it: at a standstill, and added for each m/s.
struct SteerTimes
{
    float steerTime;
    float steerReleaseTime;
    float veloSteerTime;
    float veloSteerReleaseTime;
    float steerCorrectionFactor; ///< speeds up steering from one side to the other
};

/// Moves the steering towards the input for one step of `seconds`. Times of 0 or less: at once.
float SmoothSteer(float steering, float input, const SteerTimes& times, float velo, float seconds);

/// Moves a pedal towards the input. Times are for the whole way; 0 or less: at once.
float SmoothPedal(float pedal, float input, float pressTime, float releaseTime, float seconds);
}
