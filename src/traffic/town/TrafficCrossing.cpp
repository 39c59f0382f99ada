/*
 * Runs the lights of one crossing and calls the cars that wait before it. In each frame the phase
 * is worked out from the mission's clock and the crossing's own offset; a new phase sets the state
 * of the four sides and their lamps, and a green may call the queues. Every third frame it also
 * polls for what no change of lights announces, and tries to break a deadlock. Because the phase
 * follows from the clock, the lights also run correctly backwards during a rewind, when no cars
 * are called. Far from the player the lights stand still and all sides count as green.
 */
#include "TrafficCrossing.h"

#include "RouteWrapper.h"
#include "TrafficCarBehaviour.h"
#include "TrafficLineGroup.h"
#include "TrafficManager.h"
#include "engine/data/Random.h"
#include "engine/object/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<TrafficCrossing> registered;

constexpr float seenFrom = 4000; ///< squared metres from the player
constexpr int framesDelay = 3;   ///< frames between checks of the queues
}

void Describe(Names<PavementConnectionType>& names)
{
    names.Add<PavementConnectionType::None, PavementConnectionType::Simple, PavementConnectionType::FourSide>();
}

void TrafficCrossing::Describe(Fields<TrafficCrossing>& fields)
{
    fields.Add<&TrafficCrossing::bottomLights, &TrafficCrossing::rightLights, &TrafficCrossing::topLights, &TrafficCrossing::leftLights,
               &TrafficCrossing::allwaysGreen, &TrafficCrossing::connectionRange, &TrafficCrossing::leftSideIncomming,
               &TrafficCrossing::rightSideIncomming, &TrafficCrossing::topSideIncomming, &TrafficCrossing::bottomSideIncomming,
               &TrafficCrossing::leftSideOutgoing, &TrafficCrossing::rightSideOutgoing, &TrafficCrossing::topSideOutgoing,
               &TrafficCrossing::bottomSideOutgoing, &TrafficCrossing::pavementConnectionType>();
}

void TrafficCrossing::OnCreate()
{
    // The offset keeps crossings from all changing at the same moment, and the random start of
    // framesCount spreads their checks over different frames.
    timeOffset = Random().Int(0, 5);
    framesCount = Random().Int(0, framesDelay);
    crossingPosition = Position();
    // Has to be in the order of the sides' numbers, since it is indexed by them.
    const Handle<SceneObject> lights[]{bottomLights, rightLights, topLights, leftLights};
    for (const CrossroadSide side : sides)
        CacheLights(side, lights[int(side)]);
    if (const Handle<BoxCollider> area = Get<BoxCollider>())
        area->SetSize(area->Size() * 0.65f);
}

void TrafficCrossing::CacheLights(CrossroadSide side, const Handle<SceneObject>& lights)
{
    if (!lights)
        return;
    // Lamps are told apart by the exact names of their objects. Inactive ones are included, or a
    // lamp that is off at the start could not be found.
    for (const Handle<Renderer>& lamp : lights->FindAllBelow<Renderer>(Including::Inactive))
        for (const auto& [name, list] : {std::pair{"RED", &redLights}, {"ORANGE", &yellowLights}, {"GREEN", &greenLights}})
            if (lamp->Object().Name() == name)
                (*list)[int(side)].push_back(lamp);
    if (allwaysGreen)
        lights->SetActive(false);
}

void TrafficCrossing::OnStart()
{
    for (Lanes* lanes : {&bottomSideIncomming, &rightSideIncomming, &topSideIncomming, &leftSideIncomming})
    {
        // Comes before the sort, which reads groupType through every handle. The sort is stable,
        // so lanes of the same type keep their order.
        std::erase(*lanes, nullptr);
        std::ranges::stable_sort(*lanes, {}, [](const Handle<TrafficLineGroup>& lane) { return lane->groupType; });
    }
    for (const Handle<TrafficLineGroup>& walk : World::Current().FindAll<TrafficLineGroup>())
        if (walk->crossing == this && walk->IsWalk())
            walks[std::size_t(walk->outgoingSide)].push_back(walk);
    Clear();
    lightsStates.fill(allwaysGreen ? LightState::Green : LightState::Red);
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, &TrafficCrossing::OnStopRewind);
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->VehicleLoaded, &TrafficCrossing::FindCars); // the cars have been placed by then
}

bool TrafficCrossing::AllwaysGreen() const
{
    if (allwaysGreen)
        return true;
    const Handle<Vehicle> player = PlayersVehicle();
    // 4000 is the square of about 63 metres: at 70 metres (4900) the lights no longer count, at 60
    // (3600) they do. Without a player they count as well.
    return player && SquaredLength(player->Position() - crossingPosition) > seenFrom;
}

const TrafficCrossing::Lanes& TrafficCrossing::IncommingGroups(CrossroadSide side) const
{
    switch (side)
    {
    case CrossroadSide::Right: return rightSideIncomming;
    case CrossroadSide::Top: return topSideIncomming;
    case CrossroadSide::Left: return leftSideIncomming;
    default: return bottomSideIncomming;
    }
}

const TrafficCrossing::Lanes& TrafficCrossing::OutgoingGroups(CrossroadSide side) const
{
    switch (side)
    {
    case CrossroadSide::Right: return rightSideOutgoing;
    case CrossroadSide::Top: return topSideOutgoing;
    case CrossroadSide::Left: return leftSideOutgoing;
    default: return bottomSideOutgoing;
    }
}

Color TrafficCrossing::GetLightColor(int side) const
{
    if (side < 0 || side >= int(lightsStates.size()))
        return {0, 1, 0, 1};
    switch (lightsStates[side])
    {
    case LightState::Green: return {0, 0.7f, 0, 1};
    case LightState::Yellow: return {1, 235.0f / 255, 4.0f / 255, 1};
    case LightState::Red:
    case LightState::YellowAndRed: return {1, 0, 0, 1};
    }
    return {1, 0, 1, 1};
}

void TrafficCrossing::OnUpdate()
{
    // During a rewind the lights follow the clock, but no car is called and framesCount stands
    // still.
    if (GameStateRecorder::IsTurningBack())
        return AllwaysGreen() ? void() : UpdateCrossing();
    const bool looks = ++framesCount % framesDelay == 0;
    if (AllwaysGreen())
    {
        // No change of lights calls the cars that were stopped by a light that no longer counts, so this does.
        if (looks)
            for (const CrossroadSide side : sides)
                NotifyWaitingCars(side);
    }
    else
    {
        UpdateCrossing();
        const Handle<TrafficManager> manager = TrafficManager::Instance();
        if (looks && currentMode.phase != LightPhase::Change && manager && manager->allowsGoRightOnRed)
            for (const CrossroadSide side : sides)
                NotifyWaitingCarsGoRight(side);
        if (looks) // there is no event when the last pedestrian has left a zebra crossing
            for (const CrossroadSide side : sides)
                if (!walks[std::size_t(side)].empty() && IsGreen(side))
                    NotifyWaitingCars(side);
    }
    // Done with and without working lights, as cars can block each other in both cases.
    if (looks)
        BreakDeadlock();
}

void TrafficCrossing::UpdateCrossing()
{
    const Handle<GameManager> game = GameManager::Instance();
    const Handle<TrafficManager> manager = TrafficManager::Instance();
    if (!game || !manager)
        return;
    const LightMoment now = LightsAt(game->ElapsedTime, timeOffset, manager->Lights());
    // From here on the code runs once per change of phase, not in every frame.
    if (now == currentMode)
        return;
    // After a while out of sight, this may be the green of the other direction.
    notify = notify || now.phase != LightPhase::Green || currentMode.phase == LightPhase::Green;
    // Stored after notify, which needs the old phase. If the car queues saw green for one
    // direction and the crossing next wakes in the green of the other, yellow was skipped, and the
    // cars must be called all the same.
    currentMode = now;
    // In this phase the pair that isBottomAndTop does not name gets red with yellow, and the named
    // pair is red. In the other phases the named pair gets the colour.
    if (now.phase == LightPhase::Change)
        SetLightStates(!now.isBottomAndTop, LightState::YellowAndRed);
    else
        SetLightStates(now.isBottomAndTop, now.phase == LightPhase::Yellow ? LightState::Yellow : LightState::Green);
    // The exchange makes sure that one green calls the cars once. It comes after the test for
    // green, so that a yellow does not use the flag up.
    if (now.phase == LightPhase::Green && std::exchange(notify, false) && !GameStateRecorder::IsTurningBack())
        for (const CrossroadSide side : sides)
            if (lightsStates[int(side)] == LightState::Green)
                NotifyWaitingCars(side);
}

void TrafficCrossing::SetLightStates(bool bottomAndTop, LightState color)
{
    // Even numbers are bottom and top, odd ones right and left. With true and Yellow, sides 0 and
    // 2 turn yellow, 1 and 3 red, so crossing directions are never both open.
    for (const CrossroadSide side : sides)
        lightsStates[int(side)] = (int(side) % 2 == 0) == bottomAndTop ? color : LightState::Red;
    UpdateLightObjects();
}

void TrafficCrossing::UpdateLightObjects()
{
    const auto show = [](const std::vector<Handle<Renderer>>& lamps, bool lit) {
        for (const Handle<Renderer>& lamp : lamps)
            lamp->SetEnabled(lit);
    };
    for (int side = 0; side < 4; ++side)
    {
        const LightState state = lightsStates[side];
        show(redLights[side], state == LightState::Red || state == LightState::YellowAndRed);
        show(yellowLights[side], state == LightState::Yellow || state == LightState::YellowAndRed);
        show(greenLights[side], state == LightState::Green);
    }
}
}
