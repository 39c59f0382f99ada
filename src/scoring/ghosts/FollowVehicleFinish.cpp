/*
 * Makes the player follow a ghost vehicle within a range of distances, and decides whether that
 * succeeds. Once the ghost is loaded, the solid boxes of both vehicles are measured and the
 * indicator gets its zones. Each update then passes the gap between the boxes to the indicator,
 * whose events lead back to the handlers here: they warn, run a countdown or lose the mission. The
 * end of the ghost's playback settles the outcome. FollowStarted guards the warnings and losses,
 * so that none occur during a rewind.
 */
#include "FollowVehicleFinish.h"

#include "GhostElements.h"
#include "GhostManager.h"
#include "GhostPlayer.h"
#include "audio/AudioManager.h"
#include "base/util/Util.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/TranslatePosition.h"
#include "navigation/map/MRRadar.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/boats/Boat.h"

using namespace engine;
using NorvelGhost::GhostManager;
using NorvelGhost::GhostPlayer;

namespace Trevalo::Levels
{
using enum FollowIndicator::DistanceBracket;

namespace
{
const Registered<FollowVehicleFinish> registered;

void Show(const std::string& message)
{
    if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
        display->DisplayMessage(message);
}

/// Bounds of the vehicle's solid colliders, in its local space. What is drawn reaches farther, such as a boat's foam.
Bounds SolidSize(SceneObject& vehicle)
{
    const Vector3 position = vehicle.Position();
    const Quaternion rotation = vehicle.Rotation();
    // With the vehicle unturned at the origin, world bounds are also local bounds. Measured at an
    // angle, the box around a long vehicle would come out too wide. The pose must be put back
    // before returning.
    vehicle.SetPose({}, {});
    Bounds size;
    for (const Handle<Collider>& part : vehicle.FindAllBelow<Collider>())
        if (!part->IsTrigger())
            size.Enclose(part->WorldBounds());
    vehicle.SetPose(position, rotation);
    return size;
}

/// Horizontal distance in metres between two boxes, each in its object's local space; 0 where they touch.
float Gap(const SceneObject& a, const Bounds& boxOfA, const SceneObject& b, const Bounds& boxOfB)
{
    const auto fromCorners = [](const SceneObject& one, const Bounds& its, const SceneObject& other, const Bounds& others) {
        float least = INFINITY;
        for (const Vector3& corner : {Vector3{1, 0, 1}, {1, 0, -1}, {-1, 0, 1}, {-1, 0, -1}})
        {
            // Takes a corner into the other object's space and subtracts the nearest point of its
            // box, which leaves the part that sticks out. For extents of 1 by 2, a corner at x 4,
            // z 6 leaves 3 and 4, so 5 metres. Height is ignored.
            const Vector3 there = other.PointToLocal(one.PointToWorld(its.center + Scale(corner, its.extents))) - others.center;
            const Vector3 outside = there - Max(-others.extents, Min(there, others.extents));
            least = std::min(least, std::hypot(outside.x, outside.z));
        }
        return least;
    };
    // Both directions are needed, because the nearest corner may belong to either box: beside the
    // middle of a long bus, a small car's corners are close while those of the bus are far away.
    return std::min(fromCorners(a, boxOfA, b, boxOfB), fromCorners(b, boxOfB, a, boxOfA));
}
}

void Describe(Names<FollowVehicleFinish::GameFinishType>& names)
{
    using enum FollowVehicleFinish::GameFinishType;
    names.Add<EndWhenOutOfBounds, WaitWhenOutOfBounds>();
}

void FollowVehicleFinish::Describe(Fields<FollowVehicleFinish>& fields)
{
    fields.Add<&FollowVehicleFinish::messageGotTooClose, &FollowVehicleFinish::messageGotTooFar,
               &FollowVehicleFinish::messageGettingTooClose, &FollowVehicleFinish::messageGettingTooFar>();
}

void FollowVehicleFinish::ExchangeParameters(ParameterExchange& exchange)
{
    exchange.Required("trafficGroupID", trafficGroupID)
        .Required("minDistance", minDistance)
        .Required("minDistanceWarning", minDistanceWarning)
        .Required("maxDistance", maxDistance)
        .Required("maxDistanceWarning", maxDistanceWarning)
        .Required("lostVisibilityTimer", lostVisibilityTimer)
        .Optional("warningZoneTimer", warningZoneTimer)
        .Optional("gameFinishType", gameFinishType);
}

void FollowVehicleFinish::OnCreate()
{
    GameFinishMonitor::OnCreate();
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    // Without a followed vehicle, OnUpdate and the handlers do nothing more until the next ghost
    // is loaded.
    for (Event<>* event : {&game->GameRestart, &game->GameFinished})
        On(*event, [this] { followedVehicle = nullptr; });
    if (const Handle<GhostManager> ghosts = GhostManager::Instance())
        On(ghosts->GhostLoaded, &FollowVehicleFinish::HandleGhostLoaded);
    // Only leaves a note; OnUpdate restarts the countdown once it has measured the new distance.
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->Resumed, [this] { hasTurnedBack = true; });
    if (const Handle<FollowIndicator> indicator = FollowIndicator::Instance())
    {
        On(indicator->WarningDistanceChanged, &FollowVehicleFinish::HandleWarningDistanceChanged);
        On(indicator->DistanceTimePassed, &FollowVehicleFinish::HandleDistanceTimePassed);
    }
}

void FollowVehicleFinish::HandleGhostLoaded()
{
    const Handle<NorvelGhost::GhostLevelElement> element = World::Current().Find<NorvelGhost::GhostLevelElement>();
    if (!element || element->recordGhostData)
        return;
    isGameOver = false;
    followedVehicle = GhostManager::Instance()->ghostCar;
    if (!followedVehicle)
        return Log().Error("Ghost Car is NULL!");
    // Measured once per ghost, since Gap needs the boxes in every update. The player's vehicle
    // must exist by now.
    followedSize = SolidSize(followedVehicle->Object());
    ownSize = SolidSize(PlayersVehicle()->Object());
    On(followedVehicle->PlaybackEnded, &FollowVehicleFinish::HandlePlaybackEnded);
    const Handle<MRObjectDetectedOnRadar> mark = followedVehicle->Object().GetOrAdd<MRObjectDetectedOnRadar>();
    mark->objectType = Radar3DObjectType::TARGET;
    mark->alwaysShowOnRadar = mark->updateRadarPosition = true;
    InitIndicators();
}

void FollowVehicleFinish::InitIndicators()
{
    const Handle<FollowIndicator> indicator = FollowIndicator::Instance();
    if (!indicator)
        return;
    indicator->ShowSign(dynamic_cast<Boat*>(PlayersVehicle().Get()));
    // Zones are shares of nearness, which is 0 at maxDistance and 1 at minDistance, so the two
    // must differ. Nearness runs against distance, so minDistanceWarning sets the far edge: with
    // distances 5 and 105 and warnings 15 and 85, the shares are 0.1 and 0.8, and the text reads
    // 25–95 m.
    const float whole = maxDistance - minDistance;
    const float tooFar = (minDistanceWarning - minDistance) / whole, tooClose = (maxDistanceWarning - minDistance) / whole;
    indicator->SetZones(tooFar, tooClose, ToText(maxDistance - tooClose * whole) + "–" + ToText(maxDistance - tooFar * whole) + " m");
    if (const Handle<TranslatePosition> marker = indicator->carIndicator)
    {
        marker->worldTarget = &followedVehicle->Object();
        // Raises the marker by the vehicle's full height, the same in all three offsets.
        marker->targetOffset = marker->targetOffsetCabCam = marker->targetOffsetOutsideCam =
            Vector3::Up() * Util::CalculateObjectBounds(followedVehicle->Object()).Size().y;
    }
}

// Waiting for the player counts as following too, so distance is also judged in that state.
bool FollowVehicleFinish::FollowStarted() const
{
    const GameState state = GameManager::Instance()->GameState();
    return followedVehicle && followedVehicle->IsEnabled() && !GameStateRecorder::IsTurningBack() &&
           (state == GameState::Playing || state == GameState::WaitingForPlayer);
}

void FollowVehicleFinish::OnUpdate()
{
    if (!followedVehicle)
        return;
    GameFinishMonitor::OnUpdate();
    const Handle<FollowIndicator> indicator = FollowIndicator::Instance();
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!indicator || !vehicle || !FollowStarted())
        return;
    indicator->ShowIndicator();
    const float distance = Gap(vehicle->Object(), ownSize, followedVehicle->Object(), followedSize);
    // With distances 5 and 105, a gap of 30 gives 0.75. The value isn't clamped here: a gap of 125
    // gives -0.2.
    const float nearness = 1 - (distance - minDistance) / (maxDistance - minDistance);
    indicator->SetProgress(followedVehicle->IsOvertaken() ? 1 : nearness, distance); // a player who has overtaken them is seen
    // Reads and clears the flag in one go, so the countdown is reset a single time after each
    // rewind.
    if (!std::exchange(hasTurnedBack, false))
        return;
    indicator->HideDistanceTimer(); // after a rewind the countdown starts afresh
    if (indicator->Distance() != JustRight)
        indicator->ShowDistanceTimer(warningZoneTimer);
}

// Any bracket other than TooFar is reported as too near.
void FollowVehicleFinish::Lose(const std::string& message)
{
    Show(message);
    const bool isTooFar = FollowIndicator::Instance()->Distance() == TooFar;
    GameManager::Instance()->Lose(isTooFar ? Gameplay::FailureCause::TooFar : Gameplay::FailureCause::TooNear);
}

void FollowVehicleFinish::HandleWarningDistanceChanged(DistanceBracket bracket)
{
    Log().Info("WARNING DISTANCE CHANGE " + ToText(FollowStarted()) + " distanceState = " + NameOf(bracket));
    if (followedVehicle)
        Log().Info(NameOf(GameManager::Instance()->GameState()) + ":" + ToText(followedVehicle->IsEnabled()));
    if (!FollowStarted())
        return;
    FollowIndicator& indicator = *FollowIndicator::Instance();
    if (bracket == JustRight)
        return indicator.HideDistanceTimer();
    // In this mode leaving the range loses at once. Otherwise the player gets warningZoneTimer to
    // return, and coming back to JustRight hides the countdown.
    if (gameFinishType == GameFinishType::EndWhenOutOfBounds)
        return Lose(bracket == TooClose ? messageGotTooClose : messageGotTooFar);
    AudioManager::Announce("sounds/warning");
    Show(bracket == TooFar ? messageGettingTooFar : followedVehicle->IsOvertaken() ? "Stay behind them" : messageGettingTooClose);
    indicator.ShowDistanceTimer(warningZoneTimer);
}

void FollowVehicleFinish::HandleDistanceTimePassed()
{
    // A countdown that runs out during a rewind has no effect.
    if (FollowStarted())
        Lose(FollowIndicator::Instance()->Distance() == TooFar ? MiscTexts::fellTooFarBehind : MiscTexts::gotTooClose);
}

void FollowVehicleFinish::HandlePlaybackEnded()
{
    if (!followedVehicle)
        return;
    const DistanceBracket bracket = FollowIndicator::Instance()->Distance();
    // Being in range at this moment is what counts. Outside it the mission is lost immediately,
    // even if a countdown still has time left.
    if (bracket == JustRight)
        isGameOver = true;
    else if (FollowStarted())
        Lose(bracket == TooFar ? messageGotTooFar : messageGotTooClose);
}
}
