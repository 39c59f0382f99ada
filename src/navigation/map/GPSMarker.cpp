/*
 * Places a mark on the mini-map or the large map, in each late update and whenever its target is
 * set. UpdateMarker first takes the position of the followed object, if there is one. On the large
 * map it scales town coordinates; on the mini-map it hands the way from the vehicle to OnMinimap,
 * with heading and scale taken from that map's camera.
 */
#include "GPSMarker.h"

#include "GPSMiniMap.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/sprite/HitBox.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
const Registered<GPSMarker, GPSMarkerPlayer> registered;
}

void GPSMarker::Describe(Fields<GPSMarker>& fields)
{
    fields.Add<&GPSMarker::applyRotation, &GPSMarker::minimapMarker, &GPSMarker::modifier, &GPSMarker::startShowFromDistance,
               &GPSMarker::minimapMaxDistance, &GPSMarker::followTarget>();
}

void GPSMarker::SetTargetPosition(const Vector3& value)
{
    // Lasts only while no object is followed, since UpdateMarker overwrites it with that object's
    // position.
    targetPosition = value;
    UpdateMarker();
}

void GPSMarker::SetTarget(Handle<SceneObject> target)
{
    followTarget = target;
    UpdateMarker();
}

void GPSMarker::OnLateUpdate() { UpdateMarker(); }

Vector3 GPSMarker::OnMinimap(const Vector3& way, float yaw, float scale, float farthest)
{
    const Vector3 flat{way.x, 0, way.z};
    const float distance = Length(flat);
    // Turning by -yaw brings what lies in the direction of that heading to the top. Beyond
    // `farthest` the way is shortened but keeps its direction: with 90, something 180 m away is
    // halved and stays on the rim.
    const Vector3 seen = Quaternion::Euler(0, -yaw, 0) * flat * (distance > farthest ? farthest / distance : 1) * scale;
    return {seen.x, seen.z, 0};
}

void GPSMarker::UpdateMarker()
{
    if (followTarget)
        targetPosition = followTarget->Position();
    const Handle<RoundMap> map = minimapMarker ? FindAbove<RoundMap>() : Handle<RoundMap>();
    const float top = map ? map->eye->Object().EulerAngles().y : 0; // heading at the top of the map
    const PlayerInput& player = PlayerInput::Instance();
    if (applyRotation && followTarget)
    {
        const float turned = top - followTarget->EulerAngles().y;
        Object().SetLocalRotation(Quaternion::Euler(0, 0, map ? player.InWorld(turned) : turned)); // the large map is mirrored as a whole
    }
    // Only x and y follow the target; the marker keeps the depth it already has.
    const float depth = Object().LocalPosition().z;
    Vector3 place{targetPosition.x * modifier, targetPosition.z * modifier, 0};
    if (minimapMarker)
    {
        const Handle<Vehicle> vehicle = PlayersVehicle();
        if (!vehicle || !map)
            return;
        const Vector3 way = targetPosition - vehicle->Position();
        const bool isShown = startShowFromDistance == 0 || Length(way) <= startShowFromDistance;
        if (const Handle<Renderer> renderer = Get<Renderer>())
            renderer->SetEnabled(isShown);
        if (!isShown)
            return;
        // Twice the modifier is the map's radius in units, and orthographicSize is that radius in
        // metres: 64 and 100 would give 1.28 units per metre.
        place = OnMinimap(way, top, 2 / map->eye->orthographicSize * modifier, minimapMaxDistance);
        place.x = player.InWorld(place.x);
    }
    else if (const Handle<HitBox> surface = FindAbove<HitBox>()) // a marker off the map would show where that waits, off-screen
        Get<Renderer>()->SetEnabled(std::abs(place.x) < surface->size.x / 2 && std::abs(place.y) < surface->size.y / 2);
    Object().SetLocalPosition({place.x, place.y, depth});
}

void GPSMarkerPlayer::OnCreate()
{
    // Enabling may come before there is a vehicle, so the same method runs again once one has
    // loaded.
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->VehicleLoaded, &GPSMarkerPlayer::OnEnable);
}

void GPSMarkerPlayer::OnEnable()
{
    if (const Handle<Vehicle> vehicle = PlayersVehicle())
        SetTarget(&vehicle->Object());
}
}
