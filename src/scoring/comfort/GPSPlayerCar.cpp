#include "GPSPlayerCar.h"

#include "ComfortPoints.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/guidance/TrafficGPS.h"
#include "traffic/town/TrafficCrossing.h"
#include "traffic/town/TrafficLineGroup.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/TouchScreenCarController.h"
#include "vehicles/wheeled/Wheel.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <algorithm>

using namespace engine;
using Trevalo::Scoring::ComfortPoints;
using Kind = ComfortPoints::ComfortPointsType;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<GPSPlayerCar> registered;
constexpr float walkingPace = 1;    ///< metres per second, up to which seat belt and headlights don't matter
constexpr float swing = 0.5f;       ///< seconds in which a vehicle that cuts a corner may touch the crossing again
constexpr float wordsLast = 2.3f;   ///< seconds to read the message about the indicators
constexpr float softBraking = 0.5f; ///< brake input, from 0 to 1, up to which braking is gentle
}

void GPSPlayerCar::OnCreate()
{
    game = GameManager::Instance();
    gps = TrafficGPS::Instance();
    car = Get<WheeledVehicle>();
    controller = car->CarController();
    axles = car->Axles();
    comfort = ComfortPoints::Instance();
    crossroadLayer = Layers::Current().Index("Crossroad");
    doubleLineLayer = Layers::Current().Index("LinesPassingNotAllowed");
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this] {
            settling.Begin();
            if (crossroad.IsEmpty() || (passage && passage->isJudged))
                passage.reset();
            if (passage)
                passage->onRed.reset();
        });
}

float GPSPlayerCar::Speed() const { return std::abs(car->Velocity()) * game->unitToKm; }

void GPSPlayerCar::JudgeBraking()
{
    if (!comfort || !comfort->trackBraking)
        return;
    const BrakeRule rule{comfort->safeBrakingSpeed, comfort->nextPenalityTimeForBrake, comfort->contantCurveTimeCalculate};
    const bool isBraking = controller->brakeInput > softBraking;
    comfort->Judge(Kind::Braking, braking.Judge(game->ElapsedTime, Speed(), isBraking, rule,
                                                [this](float speed) { return comfort->brakeTimeAllowed.At(speed); }));
    comfort->CurrentBrakingValue = braking.Used();
}

void GPSPlayerCar::OnPhysicsStep()
{
    settling.Step();
    JudgeBraking();
}

void GPSPlayerCar::OnUpdate()
{
    if (!comfort || game->GameState() != GameState::Playing)
        return;
    JudgeDriving();
    const bool hasLeft = passage && crossroad.IsEmpty();
    if (hasLeft && passage->isJudged && Distance(Position(), leftFrom) > game->VehicleSize.totalBounds.Size().z)
        passage.reset();
    else if (hasLeft && !passage->isJudged && game->ElapsedTime > leftAt + swing)
        JudgePassage();
    TellOfLights();
}

void GPSPlayerCar::JudgeDriving()
{
    const float now = game->ElapsedTime;
    const auto judge = [&](Kind kind, Interval& interval, float length, bool isFault) {
        if (!interval.IsOver(now, length) || !isFault)
            return;
        interval.Begin(now, length);
        comfort->DecreasePoints(kind);
    };
    const bool isMoving = car->Velocity() > walkingPace;
    judge(Kind::Seatbelt, seatbelt, comfort->nextPenalityTimeForSeatbelt, isMoving && !car->Seatbelts);
    judge(Kind::HeadLights, headlights, comfort->nextPenalityTimeForHeadlights, isMoving && car->FrontLights == 0);

    const Handle<TrafficLineGroup> road = gps ? gps->StartGroup() : nullptr;
    comfort->Judge(Kind::Speed, speeding.Judge(now, Speed(), road ? road->maxAllowedSpeed : comfort->defaultSpeedLimit,
                                               {comfort->allowedSpeedExced, comfort->allowedTimeForExceededSpeed,
                                                comfort->nextPenalityTimeForSpeed, comfort->nextRewardTimeForSpeed}));
    judge(Kind::DoubleLine, doubleLine, comfort->nextPenalityTimeForDoubleLine, IsOnDoubleLine());
}

bool GPSPlayerCar::IsOnDoubleLine() const
{
    return std::ranges::any_of(axles->allWheels, [this](const Handle<Wheel>& wheel) {
        return wheel->onGroundDown && wheel->hitDown.collider && wheel->hitDown.collider->Object().Layer() == doubleLineLayer;
    });
}

// Crossings

/// The streets needn't meet at right angles, so the heading is compared with the lanes that lead out.
CrossroadSide GPSPlayerCar::SideTowards(const TrafficCrossing& crossing, const Vector3& heading)
{
    CrossroadSide best{};
    float most = -INFINITY;
    for (const CrossroadSide side : {CrossroadSide::Right, CrossroadSide::Top, CrossroadSide::Left, CrossroadSide::Bottom})
        for (const Handle<TrafficLineGroup>& lane : crossing.OutgoingGroups(side))
        {
            const Vector3 way = lane->points.at(1).cachedGlobalPosition - lane->points[0].cachedGlobalPosition;
            const float along = Dot(Normalized(way), heading);
            if (along > most)
                most = along, best = side;
        }
    return best;
}

void GPSPlayerCar::OnTriggerEnter(Collider& zone)
{
    if (zone.Object().Layer() != crossroadLayer || !crossroad.Add(zone))
        return;
    const Handle<TrafficCrossing> crossing = zone.Object().Get<TrafficCrossing>();
    if (passage && passage->crossing == crossing)
        return; // only the vehicle's tail swings out, or it backs up
    passage.reset();
    if (!crossing || !gps)
        return;
    const Section road = gps->FindClosestTrafficPoints(Position(), true);
    const bool isInLane = road && road.from->lane->crossing == crossing;
    const Handle<TrafficLineGroup> lane = isInLane ? road.from->lane : gps->StartGroup(); // a car that cuts the corner has just left it
    if (!lane || lane->crossing != crossing)
        return;
    passage = Passage{crossing, lane->incomingSide, {}};
    using enum TrafficCrossing::LightState;
    const TrafficCrossing::LightState light = crossing->lightsStates[std::size_t(passage->entered)];
    if (!crossing->allwaysGreen)
        passage->onRed = light == Red || light == YellowAndRed;
}

void GPSPlayerCar::OnTriggerExit(Collider& zone)
{
    if (zone.Object().Layer() != crossroadLayer || !crossroad.Remove(zone) || !passage || !comfort || !passage->crossing)
        return;
    if (GameStateRecorder::IsTurningBack() || !settling.IsOver())
        return passage.reset(); // the rewind moved the vehicle, it didn't drive out
    leftAt = game->ElapsedTime;
    leftFrom = Position();
}

/// Called once the vehicle has left the crossing.
void GPSPlayerCar::JudgePassage()
{
    passage->isJudged = true;
    const Passage over = *passage; // a verdict may end the mission
    const CrossroadSide left = SideTowards(*over.crossing, Object().Forward());
    if (game->ElapsedTime < lightsAt)
        comfort->Judge(Kind::Crossroad, lights); // still pending for the previous crossing, which is near
    const Verdict indicators = JudgeBlinkers(over.entered, left, {car->LeftBlinkers, car->RightBlinkers});
    comfort->Judge(Kind::Blinkers, indicators);
    car->LeftBlinkers = car->RightBlinkers = false;
    lights = JudgeLights(over.entered, left, over.onRed);
    lightsAt = game->ElapsedTime + (indicators == Verdict::None ? 0 : wordsLast);
}

/// Waits for the message about the indicators to end, because praise for one would hide the penalty for the other.
void GPSPlayerCar::TellOfLights()
{
    if (GameStateRecorder::IsTurningBack())
        return;
    const float now = game->ElapsedTime, before = std::exchange(lastUpdate, now);
    if (now < leftAt) // after a rewind the crossing lies ahead again
        lights = Verdict::None;
    else if (before < lightsAt && now >= lightsAt)
        comfort->Judge(Kind::Crossroad, lights);
}
}
