#include "GPSMapGetTarget.h"

#include "engine/sprite/TextSprite.h"
#include "navigation/WaypointArrowPlate.h"
#include "navigation/guidance/TrafficGPS.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<GPSMapGetTarget> registered;
}

void GPSMapGetTarget::Describe(Fields<GPSMapGetTarget>& fields) { fields.Add<&GPSMapGetTarget::multipler, &GPSMapGetTarget::distance>(); }

void GPSMapGetTarget::OnCreate()
{
    On(Get<ObserverCollider>()->TouchUp,
       [this](ObserverTouch& touch) { ChooseTarget(Object().PointToLocal({touch.worldPosition.x, touch.worldPosition.y, Position().z})); });
}

void GPSMapGetTarget::ChooseTarget(const Vector3& onMap)
{
    if (const Handle<TrafficGPS> gps = TrafficGPS::Instance())
        gps->ChooseTarget(Vector3{onMap.x, 0, onMap.y} / multipler);
}

void GPSMapGetTarget::OnUpdate()
{
    const Handle<TrafficGPS> gps = TrafficGPS::Instance();
    if (gps && distance)
        distance->SetText(gps->Route().IsEmpty() ? "" : WaypointArrowPlate::DistanceText(gps->Route().Length() - gps->Progress()));
}
}
