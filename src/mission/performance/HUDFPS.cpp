/*
 * Draws a frame rate counter and judges from its first samples whether the game runs too slowly.
 * StartCounter runs when the application is initialised or refreshed, and a remote parameter
 * decides whether the component is enabled. OnUpdate then feeds frames into a mean, the FPS
 * routine takes it as the displayed value, and AddFPS collects those values until the verdict.
 */
#include "HUDFPS.h"

#include "DevicePerformance.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/gui/Gui.h"
#include "engine/render/Quality.h"
#include "engine/render/Screen.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "publisher/startup/ApplicationInitialization.h"

#include <algorithm>
#include <numeric>

using Trevalo::ApplicationInitialization;

namespace Performance
{
namespace
{
const engine::Registered<HUDFPS> registered;
constexpr std::size_t samplesForVerdict = 6;
}

engine::Color ColorOfFrameRate(float fps)
{
    // Exactly 30 is green and exactly 10 is still yellow.
    return fps >= 30 ? engine::Color{0, 1, 0} : fps < 10 ? engine::Color{1, 0, 0} : engine::Color{1, 0.92f, 0.016f};
}

bool IsTooSlow(const std::vector<float>& fpsList)
{
    // Samples of 20, 20, 20, 25, 25 and 25 average 22.5, which is too slow. An empty list gives 0
    // / 0, which compares as false.
    return std::accumulate(fpsList.begin(), fpsList.end(), 0.0f) / float(fpsList.size()) < 23;
}

void HUDFPS::Describe(engine::Fields<HUDFPS>& fields)
{
    fields.Add<&HUDFPS::updateColor, &HUDFPS::allowDrag, &HUDFPS::frequency, &HUDFPS::nbDecimal>();
}

void HUDFPS::OnStart()
{
    Object().SurviveSceneLoads();
    const engine::Screen& screen = engine::Screen::Current();
    // Centred near the bottom edge: on a screen of 1280 by 720 it starts at 602, 660.
    startRect = {float(screen.width) / 2 - 38, float(screen.height) - 60, 75, 50};
    SetEnabled(false);
    On(ApplicationInitialization::InitializedEvent, &HUDFPS::StartCounter);
    On(ApplicationInitialization::Refresh, &HUDFPS::StartCounter);
    if (ApplicationInitialization::IsInitialized())
        StartCounter();
}

void HUDFPS::StartCounter()
{
    // Two events lead here, so the old routines must end first or samples would be taken twice.
    StopCounter();
    SetEnabled(HubrexUtil::GetRemoteParamBool(RemoteParamName::ENABLE_FPS));
    if (!IsEnabled())
        return;
    StartRoutine(FPS());
    fpsList.clear();
    Repeat(1, frequency, [this] { AddFPS(); }, "AddFPS");
}

void HUDFPS::OnUpdate()
{
    // Dividing by the scale gives real time: 0.01 seconds at half speed are 0.02 real ones, or 50
    // frames a second.
    if (GameTime().Delta() > 0)
        rate.Count(GameTime().Delta() / GameTime().Scale());
}

engine::Routine HUDFPS::FPS()
{
    while (true)
    {
        if (!rate.IsEmpty())
            fps = rate.Take();
        color = ColorOfFrameRate(fps);
        co_await engine::GameSeconds(frequency);
    }
}

void HUDFPS::AddFPS()
{
    // Zero means that no frame has been measured yet.
    if (fps > 0)
        fpsList.push_back(fps);
    if (fpsList.size() < samplesForVerdict)
        return;
    // Ends only the sampling; the FPS routine keeps the display up to date.
    StopRoutines("AddFPS");
    if (!IsTooSlow(fpsList))
        return;
    DevicePerformance::Instance().SetPerformanceClass(DevicePerformanceClass::Medium);
    engine::Log().Info("-----> Setting Quality to: HalfRes <-----");
    engine::Quality::Current().Select("HalfRes");
}

void HUDFPS::OnGui()
{
    engine::Gui& gui = engine::Gui::Current();
    engine::GuiStyle style = gui.Skin()->box;
    style.alignment = engine::Anchor::MiddleCenter;
    style.textColor = updateColor ? color : engine::Color();
    gui.Label(startRect, engine::ToText(fps, std::clamp(nbDecimal, 0, 10)) + " FPS", style);
    if (allowDrag)
        startRect = gui.Drag(startRect);
}
}
