/*
 * Turns a tap on the map into a target for the guidance, and shows the metres left to it. The tap
 * goes from world to map coordinates, then to places in the town. Each update compares the sign of
 * the map's scale with the steering setting, and mirrors the map only when they differ.
 */
#include "GPSMapGetTarget.h"

#include "engine/sprite/TextSprite.h"
#include "navigation/WaypointArrowPlate.h"
#include "navigation/guidance/TrafficGPS.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"
#include "vehicles/driver/PlayerInput.h"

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

/// Mirrors the map, but not its text and signs.
void GPSMapGetTarget::TurnOver()
{
    const auto turnOver = [](SceneObject& object) { object.SetLocalScale(Scale(object.LocalScale(), {-1, 1, 1})); };
    turnOver(Object());
    // A second flip cancels the map's own. Inactive signs need it too, or they would be reversed
    // when shown later.
    for (const Handle<SpritePlane>& sign : FindAllBelow<SpritePlane>(Including::Inactive))
        turnOver(sign->Object());
}

void GPSMapGetTarget::ChooseTarget(const Vector3& onMap)
{
    // Map x and y become the town's x and z: at 0.5 units per metre, (100, 50) is the place (200,
    // 0, 100).
    if (const Handle<TrafficGPS> gps = TrafficGPS::Instance())
        gps->ChooseTarget(Vector3{onMap.x, 0, onMap.y} / multipler);
}

void GPSMapGetTarget::OnUpdate()
{
    if (const bool isMirrored = Object().LocalScale().x < 0; isMirrored != PlayerInput::Instance().ReverseSteering())
        TurnOver();
    const Handle<TrafficGPS> gps = TrafficGPS::Instance();
    if (gps && distance)
        distance->SetText(gps->Route().IsEmpty() ? "" : WaypointArrowPlate::DistanceText(gps->MetresToDrive()));
}
}
