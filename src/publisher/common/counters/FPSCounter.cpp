/*
 * Counts frames against real time and keeps the current, average, lowest and highest rate.
 * OnUpdate counts, the routine Measure passes the rate to Note at intervals, and Note stores it
 * and restarts the count. This goes on while the counter is hidden; just the text depends on being
 * shown.
 */
#include "FPSCounter.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "publisher/common/HubrexBase.h"

#include <algorithm>

namespace TXSDK
{
namespace
{
using Keys = Params::RemoteParameterKeys;

std::string Line(const char* name, float value) { return name + engine::ToText(value, 2) + "\n"; }
}

FPSCounter::FPSCounter() : Counter({Keys::HX_SHOW_FPS, Keys::HX_FPS_POS, Utils::Enums::DisplayPositionEnum::BottomRight, 5, 0.21f}) {}

void FPSCounter::OnCreate()
{
    Utils::TXLogger::Info("Initialize", this);
    Counter::OnCreate();
    // Slow frames at the start shouldn't remain as the minimum, so it is reset 5, 10 and 15 game
    // seconds after the SDK is ready.
    if (HubrexBase::IsHubrexReady())
        ResetMinFPS(5, 3);
    else
        Once(HubrexEvents::HubrexIsReadyEvent, [this] { ResetMinFPS(5, 3); });
    StartRoutine(Measure());
}

void FPSCounter::UpdateParameters()
{
    // A text that is no positive number leaves the interval as it was.
    if (const auto seconds = engine::ParseFloat(HubrexBase::GetRemoteParameter(Keys::HX_FPS_FRQ)); seconds && *seconds > 0)
        refreshFrequency = *seconds;
    Counter::UpdateParameters();
}

void FPSCounter::OnUpdate()
{
    timePassed = GameTime().RealNow() - lastRealTime;
    ++frames;
}

void FPSCounter::OnLateUpdate()
{
    if (IsShown())
        displayString = Line("FPS: ", currentFps) + Line("MAX FPS: ", maxFPS) + Line("MIN FPS: ", minFPS) + "AVG FPS: <b>" +
                        engine::ToText(averageFPS, 1) + "</b>\n" + Line("MIN FPS(t): ", LowestInTable());
}

engine::Routine FPSCounter::Measure()
{
    while (true)
    {
        if (const float rate = Fps(); rate > 0)
            Note(rate);
        if (refreshFrequency > 0)
            co_await engine::RealSeconds(refreshFrequency);
        else
            co_await engine::NextFrame();
    }
}

void FPSCounter::Note(float rate)
{
    currentFps = rate;
    frames = 0;
    timePassed = 0;
    lastRealTime = GameTime().RealNow();
    // With 40 slots, the 41st measurement finds noted at 40 and overwrites slot 0.
    const std::size_t slot = noted % measurePointsCount;
    rates[slot] = rate;
    points[slot] = {GameTime().Frame(), lastRealTime};
    ++noted;
    averageFPS = Average();
    // 0 stands for no minimum yet, as after a reset.
    minFPS = minFPS == 0 ? rate : std::min(minFPS, rate);
    maxFPS = std::max(maxFPS, rate);
}

/// The average over the stored measurements or, while there are fewer than two, over the whole run.
float FPSCounter::Average() const
{
    if (noted < 2)
        return GameTime().RealNow() > 0 ? float(GameTime().Frame()) / GameTime().RealNow() : averageFPS;
    const Point& latest = points[(noted - 1) % measurePointsCount];
    // Once the ring is full, the slot to be overwritten next is the oldest: after 41 measurements
    // the latest is in slot 0 and the oldest in slot 1.
    const Point& oldest = points[noted > measurePointsCount ? noted % measurePointsCount : 0];
    return float(latest.frame - oldest.frame) / (latest.time - oldest.time);
}

float FPSCounter::LowestInTable() const
{
    const std::size_t count = std::min(noted, measurePointsCount);
    return count == 0 ? 0 : *std::min_element(rates.begin(), rates.begin() + count);
}

void FPSCounter::Reset()
{
    // noted has to be 0 first, so that Average falls back to the whole run: 600 frames in 10
    // seconds give 60.
    noted = 0;
    averageFPS = Average();
    minFPS = maxFPS = 0;
}

void FPSCounter::ResetMinFPS(float delay, int times)
{
    if (delay > 0)
        StartRoutine(ResetMinFPSDelayed(delay, times));
    else
        minFPS = maxFPS;
}

engine::Routine FPSCounter::ResetMinFPSDelayed(float delay, int times)
{
    for (int i = 1; i <= times; ++i)
    {
        co_await engine::GameSeconds(delay);
        Utils::TXLogger::Info("ResetMinFPS delayed " + engine::ToText(delay * float(i)) +
                              "s. Game time: " + engine::ToText(GameTime().RealNow()));
        // With the highest rate as the new minimum, the next lower measurement replaces it.
        minFPS = maxFPS;
    }
}
}
