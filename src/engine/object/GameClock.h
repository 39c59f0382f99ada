#pragma once

#include <chrono>

namespace engine
{
/// The world's time. Counts whole nanoseconds; only what is read is a float.
class GameClock
{
public:
    static constexpr std::chrono::nanoseconds step = std::chrono::milliseconds(20);
    static constexpr std::chrono::nanoseconds longestFrame = std::chrono::nanoseconds(std::chrono::seconds(1)) / 3;

    /// Scaled seconds since the start. Inside a physics step: the physics clock.
    float Now() const { return Seconds(inStep ? stepTime : gameTime); }
    /// Scaled length of this frame; inside a physics step: the step.
    float Delta() const { return inStep ? Seconds(step) : Seconds(gameDelta); }
    /// Runs on at time scale 0.
    float RealNow() const { return Seconds(realTime); }
    float RealDelta() const { return Seconds(realDelta); }
    float Scale() const { return scale; }
    void SetScale(float value) { scale = value; }
    int Frame() const { return frame; }
    bool InStep() const { return inStep; }
    static constexpr float Step() { return 0.02f; }

    /// How far the picture is between the last two physics steps, 0 to 1.
    float StepFraction() const { return float((gameTime - stepTime).count()) / float(step.count()); }

private:
    friend class World;
    static float Seconds(std::chrono::nanoseconds time) { return float(double(time.count()) * 1e-9); }
    void BeginFrame(std::chrono::nanoseconds steady);
    bool BeginStep();

    std::chrono::nanoseconds lastSteady{-1};
    std::chrono::nanoseconds realTime{};
    std::chrono::nanoseconds realDelta{};
    std::chrono::nanoseconds gameTime{};
    std::chrono::nanoseconds gameDelta{};
    std::chrono::nanoseconds stepTime{};
    float scale = 1;
    int frame = 0;
    bool inStep = false;

    friend class RoutineRunner;
};

/// The clock of the world that runs.
GameClock& GameTime();
}
