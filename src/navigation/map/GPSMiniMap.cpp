#include "GPSMiniMap.h"

#include "GPSMarker.h"
#include "core/game/GameManager.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "navigation/PointsOfInterestManager.h"
#include "navigation/WaypointManager.h"
#include "traffic/guidance/TrafficGPS.h"
#include "ui/layout/HudLayers.h"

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

void GPSMiniMap::Describe(Fields<GPSMiniMap>& fields) { fields.Add<&GPSMiniMap::eye, &GPSMiniMap::picture, &GPSMiniMap::trafficCar>(); }

void GPSMiniMap::OnCreate()
{
    eye->target = std::make_shared<Texture>(pixels, pixels);
    eye->target->wrap = Texture::Wrap::Clamp;
    picture->Material().SetTexture(eye->target);
    trafficCar->Object().SetActive(false);
}

void GPSMiniMap::RegisterTrafficCar(SceneObject& car)
{
    trafficCars.push_back(trafficCar->Object().Copy({.parent = trafficCar->Object().Parent()})->Get<GPSMarker>());
    trafficCars.back()->followTarget = &car;
}

void GPSMiniMap::OnUpdate()
{
    const Handle<TrafficGPS> gps = TrafficGPS::Instance();
    const bool hasTarget = gps && gps->HasTarget();
    if (std::exchange(isShown, hasTarget) != hasTarget)
        ShowInHud(Object(), hasTarget);
    if (eye->Object().IsActiveSelf() != hasTarget)
        eye->Object().SetActive(hasTarget);
    if (hasTarget)
        for (const Handle<GPSMarker>& each : trafficCars)
            Show(*each, each->followTarget && each->followTarget->IsActive());
}

void MapStops::Describe(Fields<MapStops>& fields) { fields.Add<&MapStops::nextStop, &MapStops::find>(); }

void MapStops::OnCreate()
{
    find->Object().SetActive(false);
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, [this] {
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
    Show(*nextStop, isUnderWay);
    if (isUnderWay)
        nextStop->SetTargetPosition(route.ActiveWaypoint->Position());
    for (const Handle<GPSMarker>& each : finds)
        if (each->followTarget)
            Show(*each, !each->followTarget->Get<PointOfInterest>()->IsVisited());
}
}
