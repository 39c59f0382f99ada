/*
 * Decides when a parking mission may end, by comparing how precisely the vehicle stands with what
 * the level demands. Trigger events from the vehicle and its trailers keep a flag and a counter,
 * and OnUpdate combines these with the approach angle and the visited waypoints. Only inside the
 * finish zone does it compute a precision, which CanEndGame, the colour of the place and the hint
 * from WayIn all compare with the same required value. Resetting clears the zone state and reads
 * the requirement again.
 */
#include "PreciseParkingFinish.h"

#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "navigation/ParkingPrecision.h"
#include "navigation/WaypointManager.h"
#include "navigation/WaypointVisual.h"
#include "vehicles/Trailer.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo::Levels
{
namespace
{
const Registered<PreciseParkingFinish> registered;
constexpr float still = 0.22f; ///< metres per second
}

void PreciseParkingFinish::Describe(Fields<PreciseParkingFinish>& fields)
{
    fields.Add<&PreciseParkingFinish::maxRewardedDistance, &PreciseParkingFinish::includeAngleInCalculation,
               &PreciseParkingFinish::maxApproachAngle, &PreciseParkingFinish::requireAllPartsInEndZone, &PreciseParkingFinish::sideCounts,
               &PreciseParkingFinish::truckPlacement, &PreciseParkingFinish::trailerPlacement>();
}

void PreciseParkingFinish::OnCreate()
{
    GameFinishMonitor::OnCreate();
    InitSettings();
}

void PreciseParkingFinish::ResetObjectState()
{
    Log().Info("resetojbectstate");
    GameFinishMonitor::ResetObjectState();
    InitSettings();
}

void PreciseParkingFinish::InitSettings()
{
    isCarInEndZone = false;
    trailersInEndZone = 0;
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    requiredPrecision = RequiredPrecisionOf(game->LevelIndex);
    // A reset comes through here again. With the vehicle already known, the events must not be
    // connected a second time, or each trailer would be counted twice.
    if (!vehicle)
        NowOrOnce(bool(game->Vehicle), game->VehicleLoaded, [this] { InitCarEvents(); });
}

void PreciseParkingFinish::InitCarEvents()
{
    const GameManager& game = *GameManager::Instance();
    vehicle = game.Vehicle;
    On(vehicle->EndGameTriggerEntered, [this] { isCarInEndZone = true; });
    On(vehicle->EndGameTriggerExited, [this] { isCarInEndZone = false; });
    for (const Handle<Trailer>& trailer : game.Trailers)
    {
        On(trailer->EndGameTriggerEntered, [this] { ++trailersInEndZone; });
        On(trailer->EndGameTriggerExited, [this] { --trailersInEndZone; });
    }
}

// Level 0 needs 0.7 - 1 * 0.1 = 0.6, level 5 needs 0.65. From level 10 on, max() holds the
// deduction at 0, so the demand stays at 0.7.
float PreciseParkingFinish::RequiredPrecisionOf(int levelIndex) { return 0.7f - std::max(0.0f, 1 - float(levelIndex) / 10) * 0.1f; }

void PreciseParkingFinish::FindPlacements()
{
    if (!truckPlacement)
        truckPlacement = World::Current().FindTag("TruckPlacement");
    if (!trailerPlacement.empty())
        return;
    trailerPlacement = World::Current().FindAllTags("TrailerPlacement");
    // The list has to be in towing order, so the names of the places must sort in that order.
    std::ranges::sort(trailerPlacement, {}, [](const Handle<SceneObject>& place) { return place->Name(); });
    if (trailerPlacement.size() < GameManager::Instance()->Trailers.size())
        Log().Error("The level has fewer places for trailers than trailers", ShortText());
}

float PreciseParkingFinish::CalculatePrecision()
{
    const std::vector<Handle<Trailer>>& trailers = GameManager::Instance()->Trailers;
    if (!truckPlacement || (trailerPlacement.empty() && !trailers.empty()))
        FindPlacements();
    // A missing place gives 0 rather than a score for the remaining parts, and so does leaning on
    // something, however well the vehicle stands.
    if (!truckPlacement || trailerPlacement.size() < trailers.size() || vehicle->LeansOnSomething())
        return 0;
    return PrecisionOf(OffsetFrom(*truckPlacement, trailerPlacement, sideCounts), maxRewardedDistance, ApproachAngle());
}

std::optional<float> PreciseParkingFinish::ApproachAngle() const
{
    return includeAngleInCalculation ? std::optional(maxApproachAngle) : std::nullopt;
}

std::string PreciseParkingFinish::WayIn() const
{
    // With all waypoints visited but the vehicle not yet in the zone, the hint leads to the bay.
    // Further down it is about correcting the position, and it is empty once the precision
    // suffices.
    if (!IsVehicleInEndZone() && WaypointManager::Instance()->VisitedAll())
        return WayFromBeside(Object(), sideCounts);
    if (!isInFinishZone || parkingPrecision >= requiredPrecision || !truckPlacement)
        return "";
    const ParkingOffset offset = OffsetFrom(*truckPlacement, trailerPlacement, sideCounts);
    const bool isCrooked = IsOnlyCrooked(offset, maxRewardedDistance, ApproachAngle(), requiredPrecision);
    return WayInto(*truckPlacement, sideCounts, isCrooked);
}

bool PreciseParkingFinish::IsVehicleInEndZone() const
{
    const int trailers = int(GameManager::Instance()->Trailers.size());
    // With two trailers, the strict setting needs the car inside and a count of exactly 2.
    // Otherwise a single part inside is enough.
    if (requireAllPartsInEndZone)
        return isCarInEndZone && trailersInEndZone == trailers;
    return isCarInEndZone || trailersInEndZone > 0;
}

void PreciseParkingFinish::OnUpdate()
{
    // Uses the zone state of the previous update, as the next line renews it. A vehicle therefore
    // counts as stopped one update after it entered at the earliest.
    isInFinishZoneStopped = vehicle && isInFinishZone && vehicle->Velocity() < still;
    isInFinishZone = vehicle && IsVehicleInEndZone() && vehicle->CorrectApproachAngle() && WaypointManager::Instance()->VisitedAll();
    // Until the game has started, the precision keeps its last value.
    if (const Handle<GameManager> game = GameManager::Instance(); game && game->IsGameStarted)
        parkingPrecision = isInFinishZone ? CalculatePrecision() : 0;
    ColorPlacement();
    GameFinishMonitor::OnUpdate();
}

/// Green while the vehicle is parked correctly. The colour stays once the mission is won or lost.
void PreciseParkingFinish::ColorPlacement()
{
    if (IsDecided())
        return;
    const bool isRight = isInFinishZone && parkingPrecision >= requiredPrecision;
    // The visuals are searched and changed only when the result flips, not on every update.
    if (std::exchange(isGreen, isRight) == isRight)
        return;
    for (const Handle<WaypointVisual>& visual : FindAllBelow<WaypointVisual>())
        visual->ShowRight(isRight);
}

void PreciseParkingFinish::EndGame()
{
    GameFinishMonitor::EndGame();
    if (vehicle)
        vehicle->StopEngine();
}
}
