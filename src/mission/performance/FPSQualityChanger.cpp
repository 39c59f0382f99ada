/*
 * Rates the device and lowers its performance class when memory or frame rate is too low.
 * Initialize rates by memory and then waits for scenes; the menu and the first level each start a
 * test through Begin. During a test OnUpdate counts frames, FPS turns them into samples, and
 * Measure ends the sampling so that the test can judge the average. The first-run state in
 * AndroidQualityChangeManager ties the steps together: it marks a measurement under way, and
 * FirstRunDone ends all rating.
 */
#include "FPSQualityChanger.h"

#include "AndroidQualityChangeManager.h"
#include "DevicePerformance.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/SystemInfo.h"
#include "engine/object/World.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"

#include <algorithm>

using namespace engine;
using Performance::DevicePerformance;
using Trevalo::GameManager;
using Trevalo::KeltoSceneManager;

namespace AndroidTools
{
namespace
{
const Registered<FPSQualityChanger> registered;
const Trevalo::StartupService service(Trevalo::StartupStep::BeforeSdk, [] { Template::Copy("templates/frame_rate"); });

/// Whether the player has chosen a quality during the measurement.
bool IsOverruled() { return AndroidQualityChangeManager::Instance().GetFirstRunState() == FirstRunState::FirstRunDone; }

// The state is checked when the verdict is ready, not when the test begins, because the player can
// choose a quality while the routine waits.
void Rate(DevicePerformanceClass verdict)
{
    if (verdict != DevicePerformanceClass::None && !IsOverruled())
        DevicePerformance::Instance().SetPerformanceClass(verdict);
}
}

void FPSQualityChanger::Describe(Fields<FPSQualityChanger>& fields)
{
    fields.Add<&FPSQualityChanger::qualityChangeMenuName, &FPSQualityChanger::frequency>();
}

void FPSQualityChanger::OnStart()
{
    Object().SurviveSceneLoads();
    AndroidQualityChangeManager& manager = AndroidQualityChangeManager::Instance();
    manager.Init();
    NowOrOnce(manager.isInitialized, manager.IsInitializedEvent, [this] { Initialize(); });
}

// An orderly end puts an unfinished measurement back to FirstRun. FirstRunNotInGame found at the
// next start therefore means that the program ended without coming here.
void FPSQualityChanger::OnDestroy()
{
    AndroidQualityChangeManager& manager = AndroidQualityChangeManager::Instance();
    if (manager.isInitialized && manager.GetFirstRunState() != FirstRunState::FirstRunDone)
        manager.ChangeFirstRunState(FirstRunState::FirstRun);
}

void FPSQualityChanger::Initialize()
{
    AndroidQualityChangeManager& manager = AndroidQualityChangeManager::Instance();
    const FirstRunState state = manager.GetFirstRunState();
    if (state == FirstRunState::FirstRunNotInGame)
    {
        // The program crashed during the measurement: the quality was too high for this device.
        Rate(manager.limits.slowQualityName);
        // Has to follow Rate: with FirstRunDone set, IsOverruled is true and Rate would drop the
        // verdict.
        return manager.ChangeFirstRunState(FirstRunState::FirstRunDone);
    }
    if (state == FirstRunState::FirstRun && manager.isFirstChoice)
        Rate(manager.limits.ByMemory(Machine().memoryMb));
    // A device that is already slow isn't tested. Otherwise 40 frames a second in the menu, under
    // the default limit of 45, would move it up to Medium_Fast.
    if (!manager.RunFPSMesurement() || DevicePerformance::Instance().PerformanceClass() <= manager.limits.slowQualityName)
        return;
    // Set before any test begins, so that a crash during one is recognised at the next start.
    manager.ChangeFirstRunState(FirstRunState::FirstRunNotInGame);
    On(KeltoSceneManager::LoadSceneFinished, &FPSQualityChanger::HandleLoadSceneFinished);
    On(KeltoSceneManager::LoadSceneStarted, [this] { // the frame rate during loading says nothing
        // With no test remembered, OnPause can't restart the one that the loading has cut off.
        test = nullptr;
        StopRoutines();
        ResetCount();
    });
    if (!KeltoSceneManager::IsLoading())
        HandleLoadSceneFinished(KeltoSceneManager::CurrentSceneName()); // the menu was loaded before the SDK was ready
}

void FPSQualityChanger::HandleLoadSceneFinished(const std::string& sceneName)
{
    if (sceneName == KeltoSceneManager::MenuSceneName)
        Begin(&FPSQualityChanger::StartMemuTest);
    // A scene without a GameManager is not a level. The first one that has it ends the
    // subscription below, so only one level is tested.
    if (!GameManager::Instance())
        return;
    KeltoSceneManager::LoadSceneFinished.Remove(this, &FPSQualityChanger::HandleLoadSceneFinished);
    NowOrOnce(bool(GameManager::Instance()->Vehicle), GameManager::Instance()->VehicleLoaded, [this] { HandleGameStarted(); });
}

void FPSQualityChanger::HandleGameStarted() { Begin(&FPSQualityChanger::StartGameTest); }

void FPSQualityChanger::Begin(Test begun)
{
    // Remembered even while the world is paused: then nothing starts yet, and OnPause begins the
    // test when it is called after the pause.
    test = begun;
    if (!World::Current().IsPaused())
        StartRoutine((this->*test)());
}

/// The desktop may draw a hidden window rarely, so the measurement starts again when the player returns.
void FPSQualityChanger::OnPause(bool)
{
    StopRoutines();
    ResetCount();
    if (test)
        Begin(test);
}

// Measurements

void FPSQualityChanger::OnUpdate()
{
    // Count divides by the frame's duration, so a frame of zero length has to be left out.
    if (mesureFPS && GameTime().RealDelta() > 0)
        rate.Count(GameTime().RealDelta());
}

Routine FPSQualityChanger::StartMemuTest()
{
    co_await RealSeconds(2);
    co_await Measure();
    Rate(AndroidQualityChangeManager::Instance().limits.ByMenuRate(AverageFPS));
    // A finished test must not be started again by OnPause, and its samples must not enter the
    // average of the level.
    test = nullptr;
    ResetCount();
}

Routine FPSQualityChanger::StartGameTest()
{
    // Measure leaves this false after the menu test. Setting it here counts the frames of the wait
    // below too, and they go into the first sample.
    mesureFPS = true;
    co_await RealSeconds(2);
    co_await Measure();
    AndroidQualityChangeManager& manager = AndroidQualityChangeManager::Instance();
    const DevicePerformanceClass verdict = manager.limits.ByLevelRate(AverageFPS, DevicePerformance::Instance().PerformanceClass());
    // Without a menu to ask the player, the class is lowered directly. Rate ignores None, so a
    // fast enough device keeps its class.
    if (verdict == DevicePerformanceClass::None || qualityChangeMenuName.empty())
        Rate(verdict);
    else if (!IsOverruled())
        Trevalo::MenuManager::Instance().OpenMenu(qualityChangeMenuName);
    test = nullptr;
    ResetCount();
    // Comes last, since Rate and the check above would otherwise take the state for the player's
    // own choice. It is set whatever the verdict was.
    manager.ChangeFirstRunState(FirstRunState::FirstRunDone);
}

Routine FPSQualityChanger::Measure()
{
    mesureFPS = true;
    // Samples while this routine waits. Clearing mesureFPS afterwards ends the loop in FPS when it
    // next wakes.
    StartRoutine(FPS(), "FPS");
    co_await RealSeconds(1);
    mesureFPS = false;
    Log().Info("Frames a second: " + ToText(AverageFPS, 1) + ", from " + ToText(MinFPS, 1) + " to " + ToText(MaxFPS, 1));
}

Routine FPSQualityChanger::FPS()
{
    while (mesureFPS)
    {
        if (!rate.IsEmpty())
            AddSample(rate.Take());
        // A frequency of zero or less takes a sample every frame.
        co_await (frequency > 0 ? RealSeconds(frequency) : NextFrame());
    }
}

void FPSQualityChanger::AddSample(float fps)
{
    ++secondsCounter;
    // A running mean that needs no list: after samples of 60 and 30 it is 60 + (30 - 60) / 2 = 45.
    AverageFPS += (fps - AverageFPS) / float(secondsCounter);
    // Zero stands for no sample yet; without this case the minimum would stay at zero.
    MinFPS = MinFPS == 0 ? fps : std::min(MinFPS, fps);
    MaxFPS = std::max(MaxFPS, fps);
}

void FPSQualityChanger::ResetCount()
{
    rate = {};
    secondsCounter = 0;
    AverageFPS = MinFPS = MaxFPS = 0;
}
}
