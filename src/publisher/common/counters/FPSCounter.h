#pragma once

#include "Counter.h"
#include "engine/object/World.h"

#include <array>

namespace TXSDK
{
/// Measures the frame rate at all times, since the SDK starts its heavy parts only while the game runs smoothly.
class FPSCounter : public Testing::Counters::Counter
{
public:
    FPSCounter();
    static engine::Handle<FPSCounter> Instance() { return engine::World::Current().Only<FPSCounter>(); }

    /// Since the last measurement; 0 before any time has passed.
    float Fps() const { return timePassed > 0 ? float(frames) / timePassed : 0; }
    float AverageFPS() const { return averageFPS; } ///< of the last 40 measurements
    float MinFPS() const { return minFPS; }         ///< of all measurements since the last reset
    float MaxFPS() const { return maxFPS; }

    void Reset() override;
    /// Resets the minimum after something that is known to be slow. With a delay: after that many game seconds, and `times` times in a row.
    void ResetMinFPS(float delay = 0, int times = 1);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void UpdateParameters() override;

private:
    struct Point
    {
        int frame;
        float time;
    };
    static constexpr std::size_t measurePointsCount = 40;

    engine::Routine Measure();
    engine::Routine ResetMinFPSDelayed(float delay, int times);
    void Note(float rate);
    float Average() const;
    float LowestInTable() const;

    float refreshFrequency = 0.5f; ///< seconds between measurements
    int frames = 0;                ///< since the last measurement
    float timePassed = 0;
    float lastRealTime = 0;
    float currentFps = 0;
    float averageFPS = 0;
    float minFPS = 0;
    float maxFPS = 0;
    std::array<Point, measurePointsCount> points{}; ///< ring buffer
    std::array<float, measurePointsCount> rates{};
    std::size_t noted = 0; ///< number of measurements since the last reset
};
}
