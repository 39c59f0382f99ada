/*
 * Runs the round maps on the HUD and decides which markers are active. RoundMap has its camera
 * draw into a texture for the picture, and switches both by IsOfUse, which GPSMiniMap answers from
 * the state of the guidance. Markers for traffic cars and points of interest are copies of
 * inactive models. They place themselves; the code here gives them their targets and shows or
 * hides them.
 */
#include "GPSMiniMap.h"

#include "GPSMarker.h"
#include "MRRadar.h"
#include "engine/object/TheOne.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "mission/level/GameFinishMonitor.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/WaypointManager.h"
#include "navigation/guidance/TrafficGPS.h"
#include "traffic/town/TrafficCarBehaviour.h"
#include "ui/layout/HudLayers.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/boats/Boat.h"

using namespace engine;
using Trevalo::Waypoints::WaypointManager;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<GPSMiniMap, MapStops> registered;
constexpr int pixels = 432;

void Show(GPSMarker& marker, bool isShown)
{
    if (marker.Object().IsActiveSelf() != isShown)
        marker.Object().SetActive(isShown);
}
}

void RoundMap::Describe(Fields<RoundMap>& fields) { fields.Add<&RoundMap::eye, &RoundMap::picture>(); }

void RoundMap::OnCreate()
{
    eye->target = std::make_shared<Texture>(pixels, pixels);
    eye->target->wrap = Texture::Wrap::Clamp;
    picture->Material().SetTexture(eye->target);
}

void RoundMap::OnUpdate()
{
    const bool isOfUse = IsOfUse();
    // isShown starts as true, so a map without use is hidden in its first update. After that, the
    // HUD is told only of changes.
    if (std::exchange(isShown, isOfUse) != isOfUse)
        ShowInHud(Object(), isOfUse);
    if (eye->Object().IsActiveSelf() != isOfUse)
        eye->Object().SetActive(isOfUse);
}

void GPSMiniMap::Describe(Fields<GPSMiniMap>& fields) { fields.Base<RoundMap>().Add<&GPSMiniMap::trafficCar>(); }

void GPSMiniMap::OnCreate()
{
    RoundMap::OnCreate();
    trafficCar->Object().SetActive(false);
    On(TrafficCarBehaviour::Made, &GPSMiniMap::RegisterTrafficCar);
}

void GPSMiniMap::RegisterTrafficCar(SceneObject& car)
{
    // The list keeps a marker after its car has gone; OnUpdate then hides it, as it has no active
    // object to follow.
    trafficCars.push_back(trafficCar->Object().Copy({.parent = trafficCar->Object().Parent()})->Get<GPSMarker>());
    trafficCars.back()->followTarget = &car;
}

void GPSMiniMap::OnUpdate()
{
    const Handle<TrafficGPS> gps = TrafficGPS::Instance();
    // Remaining points can keep the map open but not open it, since without a target isLeading
    // must already be true. This has to come before RoundMap::OnUpdate, which reads it through
    // IsOfUse.
    isLeading = gps && (gps->HasTarget() || (isLeading && PointsOfInterestManager::Instance()->RemainingPoints() > 0));
    RoundMap::OnUpdate();
    if (isShown)
        for (const Handle<GPSMarker>& each : trafficCars)
            Show(*each, each->followTarget && each->followTarget->IsActive());
}

void MapStops::Describe(Fields<MapStops>& fields) { fields.Add<&MapStops::nextStop, &MapStops::find, &MapStops::goal>(); }

void MapStops::OnCreate()
{
    find->Object().SetActive(false);
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] {
            // The markers of the level before go first, and the exchange leaves an empty list to
            // fill.
            for (const Handle<GPSMarker>& old : std::exchange(finds, {}))
                old->Object().Destroy();
            for (const Handle<PointOfInterest>& point : PointsOfInterestManager::Instance()->GetAllPoints())
            {
                finds.push_back(find->Object().Copy({.parent = &Object(), .active = true})->Get<GPSMarker>());
                finds.back()->SetTarget(&point->Object());
            }
        });
}

void MapStops::OnUpdate()
{
    const WaypointManager& route = *WaypointManager::Instance();
    const bool isUnderWay = route.ActiveWaypoint && !route.VisitedAll();
    const Handle<TrafficGPS> gps = TrafficGPS::Instance();
    // A waypoint under way comes first. Otherwise this is the mission's target, which is empty
    // unless the player has chosen another one.
    const std::optional<Vector3> left = isUnderWay ? route.ActiveWaypoint->Position() : gps ? gps->MissionsPlace() : std::nullopt;
    // At a stop, `goal` takes over from `nextStop`, so that the two don't mark the same place.
    const bool isStop = goal && isUnderWay && route.ActiveWaypoint->IsStop();
    Show(*nextStop, left && !isStop);
    if (left)
        nextStop->SetTargetPosition(*left);
    if (goal)
    {
        const Handle<Levels::GameFinishMonitor> finish = GameManager::Instance()->FinishMonitor;
        Show(*goal, isStop || (finish && !isUnderWay));
        // A stop implies a waypoint under way, so `left` has a value when it is read here.
        if (isStop || finish)
            goal->SetTargetPosition(isStop ? *left : finish->Position());
    }
    for (const Handle<GPSMarker>& each : finds)
        if (each->followTarget)
            Show(*each, !each->followTarget->Get<PointOfInterest>()->IsVisited());
}
}
