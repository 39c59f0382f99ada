#pragma once

#include <cstdint>

namespace engine
{
/// The world's time. Counts in whole nanoseconds; only the getters return floats.
class GameClock
{
public:
    static constexpr std::int64_t step = 20'000'000;
    static constexpr std::int64_t longestFrame = 1'000'000'000 / 3;

    /// Scaled seconds since the start. Inside a physics step: the physics clock.
    float Now() const { return Seconds(inStep ? stepTime : gameTime); }
    /// Scaled length of this frame; inside a physics step: the step.
    float Delta() const { return inStep ? Seconds(step) : Seconds(gameDelta); }
    /// Unscaled seconds, which run on at time scale 0.
    float RealNow() const { return Seconds(realTime); }
    float RealDelta() const { return Seconds(realDelta); }
    float Scale() const { return scale; }
    void SetScale(float value) { scale = value; }
    int Frame() const { return frame; }
    bool InStep() const { return inStep; }
    static constexpr float Step() { return 0.02f; }

    /// Where this frame lies between the last two physics steps, 0 to 1, for interpolation.
    float StepFraction() const { return float(gameTime - stepTime) / float(step); }

private:
    friend class World;
    friend class RoutineRunner;
    static float Seconds(std::int64_t nanoseconds) { return float(double(nanoseconds) * 1e-9); }
    void BeginFrame(std::int64_t steady);
    bool BeginStep();

    std::int64_t lastSteady = -1;
    std::int64_t realTime = 0;
    std::int64_t realDelta = 0;
    std::int64_t gameTime = 0;
    std::int64_t gameDelta = 0;
    std::int64_t stepTime = 0;
    float scale = 1;
    int frame = 0;
    bool inStep = false;
};

/// The current world's clock.
GameClock& GameTime();
}
