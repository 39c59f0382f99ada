/*
 * Shows the parking precision for one parking point at a time. A loaded vehicle selects the
 * finish, a checkpoint where parking starts takes over, and visiting that checkpoint hands back to
 * the finish. Follow stores the point and places the mark for the required precision. OnUpdate
 * shows the panel while the point reports the vehicle in its zone, and RefreshBar eases the bar
 * toward the measured precision.
 */
#include "ParkingIndicator.h"

#include "engine/math/Approach.h"
#include "engine/sprite/SpritePlane.h"
#include "levels/PreciseParkingFinish.h"
#include "mission/GameManager.h"
#include "navigation/Checkpoint.h"
#include "navigation/WaypointManager.h"
#include "ui/layout/HudLayers.h"

using namespace engine;
using Trevalo::Waypoints::Checkpoint;
using Trevalo::Waypoints::Waypoint;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo
{
namespace
{
const Registered<ParkingIndicator> registered;
constexpr float followRate = 5; ///< fraction of the difference covered per second
}

void ParkingIndicator::Describe(Fields<ParkingIndicator>& fields)
{
    fields.Add<&ParkingIndicator::precisionBar, &ParkingIndicator::requiredPrecisionIndicator, &ParkingIndicator::colorStart,
               &ParkingIndicator::colorFinish>();
}

void ParkingIndicator::OnCreate()
{
    SetState(false);
    const Handle<GameManager> game = GameManager::Instance();
    On(game->VehicleLoaded, &ParkingIndicator::FollowFinish);
    On(game->LevelLoaded, &ParkingIndicator::InitCheckpoints);
    // Running out of time ends the display. After another ending the indicator goes on following
    // its point.
    On(game->GameFinished, [this, game] {
        if (game->TimeLeft() == 0)
            Follow(nullptr);
    });
    On(WaypointManager::Instance()->WaypointVisited, [this](Waypoint& visited, bool) {
        if (currentParkingPoint == visited.Get<Levels::IParkingPoint>())
            FollowFinish();
    });
}

void ParkingIndicator::InitCheckpoints()
{
    for (const Handle<Waypoint>& waypoint : WaypointManager::Instance()->Waypoints)
        if (const Handle<Checkpoint> checkpoint = waypoint->Get<Checkpoint>())
            On(checkpoint->ParkingStarted, [this](Checkpoint& started) { Follow(Handle<Checkpoint>(&started)); });
}

void ParkingIndicator::FollowFinish()
{
    const Handle<Levels::GameFinishMonitor> finish = GameManager::Instance()->FinishMonitor;
    Follow(finish ? finish->Get<Levels::PreciseParkingFinish>() : nullptr);
}

void ParkingIndicator::Follow(Handle<Levels::IParkingPoint> point)
{
    currentParkingPoint = point;
    // This also empties the bar, so a new point doesn't inherit the precision of the old one.
    // OnUpdate shows the panel again if the vehicle is already in the zone.
    SetState(false);
    if (!point)
        return;
    Vector3 place = requiredPrecisionIndicator->LocalPosition();
    // With the bar's left end at x 10, a width of 200 and a required precision of 0.8, the mark
    // goes to 170. Both positions are local, so bar and mark need the same parent.
    place.x = precisionBar->Object().LocalPosition().x + precisionBar->LocalRect().width * point->RequiredPrecision();
    requiredPrecisionIndicator->SetLocalPosition(place);
}

void ParkingIndicator::OnUpdate()
{
    if (!currentParkingPoint)
        return;
    // The two flags differ only when the vehicle enters or leaves the zone, so flipping lastState
    // is enough.
    if (lastState != currentParkingPoint->IsInFinishZone())
        SetState(!lastState);
    if (lastState)
        RefreshBar();
}

void ParkingIndicator::SetState(bool isShown)
{
    lastState = isShown;
    if (!isShown)
    {
        precisionBar->Object().SetLocalScale({0, 1, 1});
        precisionBar->SetColor(colorStart);
    }
    ShowInHud(Object(), isShown);
}

void ParkingIndicator::RefreshBar()
{
    const float factor = GameTime().Delta() * followRate;
    // Moves a part of the way each frame: at a delta of 0.02 seconds the factor is 0.1, and a bar
    // at 0.5 heading for 0.9 goes to 0.54.
    const float shown = Lerp(precisionBar->Object().LocalScale().x, currentParkingPoint->ParkingPrecision(), factor);
    // Compares the shown value, not the measured one, so the colour starts to change when the bar
    // itself passes the mark.
    const bool isEnough = shown > currentParkingPoint->RequiredPrecision();
    precisionBar->Object().SetLocalScale({shown, 1, 1});
    precisionBar->SetColor(Lerp(precisionBar->Color(), isEnough ? colorFinish : colorStart, factor));
}
}
