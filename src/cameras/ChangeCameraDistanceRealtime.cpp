/*
 * Steers the camera's far plane, and optionally the global detail bias, by the measured frame
 * rate. Between the two thresholds nothing changes, which keeps the view from swinging back and
 * forth. Begin suspends this at the start and at each restart, until SetInit has waited for the
 * rate to settle.
 */
#include "ChangeCameraDistanceRealtime.h"

#include "engine/data/Log.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "engine/render/Quality.h"
#include "mission/GameManager.h"
#include "publisher/common/counters/FPSCounter.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ChangeCameraDistanceRealtime> registered;
constexpr float settling = 0.5f; // seconds
}

void ChangeCameraDistanceRealtime::Describe(Fields<ChangeCameraDistanceRealtime>& fields)
{
    fields.Add<&ChangeCameraDistanceRealtime::MinFPSThreshold, &ChangeCameraDistanceRealtime::MaxFPSThreshold,
               &ChangeCameraDistanceRealtime::MinDistance, &ChangeCameraDistanceRealtime::MaxDistance,
               &ChangeCameraDistanceRealtime::SpeedFactor, &ChangeCameraDistanceRealtime::biasChangeEnabled,
               &ChangeCameraDistanceRealtime::MinLODBias, &ChangeCameraDistanceRealtime::MaxLODBias,
               &ChangeCameraDistanceRealtime::BiasStep>();
}

void ChangeCameraDistanceRealtime::OnStart()
{
    camera = Get<Camera>();
    Begin();
    const Handle<GameManager> game = GameManager::Instance();
    On(game->GameStarted, &ChangeCameraDistanceRealtime::Begin);
    On(game->GameRestart, [this] {
        Log().Error("GameManager_Instance_GameRestart");
        Begin();
    });
    On(game->GameFinished, [this] {
        // Stopping the routines matters as much as the flag: a SetInit still waiting would clear
        // it again after the finish.
        notInitialized = true;
        StopRoutines();
    });
}

void ChangeCameraDistanceRealtime::Begin()
{
    notInitialized = true;
    StartRoutine(SetInit(), "SetInit");
}

Routine ChangeCameraDistanceRealtime::SetInit()
{
    co_await GameSeconds(settling);
    notInitialized = false;
}

void ChangeCameraDistanceRealtime::OnUpdate()
{
    const float rate = TXSDK::FPSCounter::Instance()->Fps();
    if (notInitialized || (rate >= MinFPSThreshold && rate <= MaxFPSThreshold))
        return;
    // At 30 frames a second and a minimum of 45 this is 0.67, so a far plane of 300 aims at 200
    // but moves only to 299 in this frame. The aim is recomputed from the new value each time, so
    // the change goes on until the rate recovers or the limit is reached.
    const float distFactor = rate / (rate < MinFPSThreshold ? MinFPSThreshold : MaxFPSThreshold);
    const auto adapt = [=](float& value, float min, float max, float step) {
        value = MoveTowards(value, std::clamp(value * distFactor, min, max), step);
    };
    adapt(camera->farClip, MinDistance, MaxDistance, SpeedFactor);
    if (biasChangeEnabled)
        adapt(Quality::Current().detailBias, MinLODBias, MaxLODBias, BiasStep);
}
}
