/*
 * Runs the lights of a junction as a timed cycle and admits cars according to the current state.
 * Ask records each request, admitted or not, and RemoveCarInfo drops it when the car leaves; these
 * records tell the cycle whether the junction is empty and whether someone waits to turn left.
 * SwitchState is the one place where the state changes: it restarts the countdown, repaints the
 * lamps and lets in the waiting cars that the new state allows.
 */
#include "TrafficLightCrossroad.h"

#include "TrafficCarBehaviour.h"
#include "base/records/TransformValue.h"
#include "engine/render/Renderer.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
const Registered<TrafficLightCrossroad> registered;

constexpr float lookInterval = 0.2f; ///< seconds between checks for an empty junction

struct LampColors
{
    Color on, off;
};
constexpr LampColors green{{0, 1, 0}, {0, 0.25f, 0}}, orange{{1, 0.75f, 0}, {0.25f, 0.125f, 0}}, red{{1, 0, 0}, {0.25f, 0, 0}};

void Paint(const TrafficLightCrossroad::Lamps& lamps, const LampColors& colors, bool lit)
{
    if (!lamps.empty()) // the lamps share a material
        lamps.front()->SharedMaterial()->SetColor(lit ? colors.on : colors.off);
}
}

void Describe(Names<TrafficLightCrossroad::LightChangeType>& names)
{
    using enum TrafficLightCrossroad::LightChangeType;
    names.Add<timer, timer2, counter, allCarsFromGreen>();
}

void TrafficLightCrossroad::Describe(Fields<TrafficLightCrossroad>& fields)
{
    using Self = TrafficLightCrossroad;
    fields.Add<&Self::type, &Self::path1green, &Self::path1orange, &Self::path1red, &Self::path2green, &Self::path2orange, &Self::path2red,
               &Self::transToSave, &Self::path1time, &Self::path2time, &Self::switchTime, &Self::minGreenLightTime, &Self::path1counter,
               &Self::path2counter, &Self::crossroadHelpers>();
}

void TrafficLightCrossroad::DescribeState(StateFields<TrafficLightCrossroad>& state)
{
    using Self = TrafficLightCrossroad;
    state.Stepped<&Self::state, &Self::activePath, &Self::timeLeft>();
}

void TrafficLightCrossroad::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    // The transform's current values go into the exchange, and whatever comes out is written back,
    // so one loop serves both loading and saving. The keys are numbered by position, as in
    // colliderTrans_0, so reordering transToSave would assign saved places to other entries.
    for (std::size_t i = 0; i < transToSave.size(); ++i)
    {
        ::TransformValue place(*transToSave[i]);
        exchange.Required(("colliderTrans_" + std::to_string(i)).c_str(), place);
        transToSave[i]->SetPosition(place.Position());
        transToSave[i]->SetLocalScale(place.Scale());
        transToSave[i]->SetLocalEulerAngles(place.Rotation());
    }
    exchange.Required("type", type)
        .Required("path1time", path1time)
        .Required("path2time", path2time)
        .Required("switchTime", switchTime)
        .Required("path1counter", path1counter)
        .Required("path2counter", path2counter)
        .Required("minGreenLightTime", minGreenLightTime);
}

void TrafficLightCrossroad::OnStart()
{
    for (const Handle<TrafficLightCrossroadHelper>& entry : crossroadHelpers)
        entry->trafficLights = this;
    // Each of the six lists gets a material of its own, so Paint can recolour all lamps of a list
    // through the first one without touching the other lists. This has to come before Init, which
    // already paints.
    for (const Lamps* lamps : {&path1green, &path1orange, &path1red, &path2green, &path2orange, &path2red})
    {
        const auto material = std::make_shared<Material>("2D/UnlitAlpha Opacity");
        for (const Handle<Renderer>& lamp : *lamps)
            lamp->SetSharedMaterial(material);
    }
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameRestart, &TrafficLightCrossroad::Init);
    Init();
}

void TrafficLightCrossroad::Init()
{
    // Cleared before SwitchState, which would otherwise send cars from the previous run onto the
    // junction. The path is also set first, because GreenTime depends on it.
    carOnCrossroadInfo.clear();
    activePath = 1;
    SwitchState(State::Normal, GreenTime());
}

void TrafficLightCrossroad::OnUpdate()
{
    // While time is turned back the countdown rests, and the lamps just follow the present state
    // and activePath.
    if (GameStateRecorder::IsTurningBack())
        return UpdateTrafficLightsOnScene();
    timeLeft -= GameTime().Delta();
    if (timeLeft <= 0)
        NextState();
}

void TrafficLightCrossroad::NextState()
{
    // With the default times, path 1 has 12 seconds of Normal, then at least 0.4 seconds of
    // WaitForEmpty. If a left turn is wanted, 6 seconds of Left and at least 0.4 of WaitForLeft
    // follow. After 3 seconds of Orange, path 2 begins.
    switch (state)
    {
    case State::Normal: return SwitchState(State::WaitForEmpty, 2 * lookInterval);
    case State::Left: return SwitchState(State::WaitForLeft, 2 * lookInterval);
    case State::WaitForEmpty:
    case State::WaitForLeft:
        // As long as an admitted car is still listed, only the countdown is renewed and the state
        // stays, so the check repeats every 0.2 seconds without a time limit.
        if (CarsDriveOnCrossroads())
            timeLeft = lookInterval;
        else if (state == State::WaitForEmpty && AnyCarOnActivePathTurningLeft())
            SwitchState(State::Left, GreenTime() / 2);
        else
            SwitchState(State::Orange, switchTime);
        return;
    // The path changes before GreenTime is called, so the new path's duration is used.
    case State::Orange: activePath = activePath == 1 ? 2 : 1; SwitchState(State::Normal, GreenTime());
    }
}

bool TrafficLightCrossroad::MayEnter(int pathNo, DirectionOnCrossroad direction) const
{
    // Left turns are admitted in Left alone, the other directions in Normal alone. In both waiting
    // states and in Orange nobody new gets in, which lets the junction drain.
    const bool turnsLeft = direction == DirectionOnCrossroad::left;
    return pathNo == activePath && state == (turnsLeft ? State::Left : State::Normal);
}

bool TrafficLightCrossroad::Ask(TrafficCarBehaviour& car, int pathNo, DirectionOnCrossroad direction)
{
    const bool mayEnter = MayEnter(pathNo, direction);
    // Recorded even when refused, since SwitchState finds the waiting cars here. An admitted car
    // is marked as entered at once and so gets no later EnterOnCrossway call.
    carOnCrossroadInfo.push_back({&car, pathNo, direction, mayEnter});
    return mayEnter;
}

void TrafficLightCrossroad::RemoveCarInfo(TrafficCarBehaviour& car)
{
    const auto found = std::ranges::find(carOnCrossroadInfo, &car, [](const TrafficLightCarInfo& info) { return info.car.Get(); });
    if (found != carOnCrossroadInfo.end())
        carOnCrossroadInfo.erase(found);
}

bool TrafficLightCrossroad::CarsDriveOnCrossroads() const { return std::ranges::any_of(carOnCrossroadInfo, &TrafficLightCarInfo::entered); }

bool TrafficLightCrossroad::AnyCarOnActivePathTurningLeft() const
{
    return std::ranges::any_of(carOnCrossroadInfo, [this](const TrafficLightCarInfo& info) {
        return info.pathNo == activePath && info.dir == DirectionOnCrossroad::left && !info.entered;
    });
}

void TrafficLightCrossroad::SwitchState(State newState, float seconds)
{
    // Set before the loop below, because MayEnter and the lamps read it.
    state = newState;
    timeLeft = seconds;
    UpdateTrafficLightsOnScene();
    for (TrafficLightCarInfo& info : carOnCrossroadInfo)
        if (!info.entered && MayEnter(info.pathNo, info.dir))
        {
            info.entered = true;
            info.car->EnterOnCrossway();
        }
}

void TrafficLightCrossroad::UpdateTrafficLightsOnScene()
{
    // Green stays lit for the active path through the waiting and left phases. In Orange both
    // paths show orange, and the inactive one shows red as well.
    const bool isGreen = state != State::Orange;
    const struct
    {
        const Lamps &green, &orange, &red;
    } paths[]{{path1green, path1orange, path1red}, {path2green, path2orange, path2red}};
    for (int path = 1; path <= 2; ++path)
    {
        const auto& lamps = paths[path - 1];
        const bool isActive = path == activePath;
        Paint(lamps.green, green, isGreen && isActive);
        Paint(lamps.orange, orange, !isGreen);
        Paint(lamps.red, red, !isActive);
    }
}
}
