#include "CameraSettingsCollider.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "ObstaclesCheck.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CameraSettingsCollider> registered;
constexpr float patience = 0.5f; ///< seconds that the camera alone has to be in or out

struct View
{
    float distance, pitchAngle;
};

/// Those that hold the camera, the last one counts; and what the player has chosen, to come back to.
struct Holding
{
    std::vector<CameraSettingsCollider*> places;
    View chosen{};
    bool fromAbove = false;
};
Holding& All() { return World::Current().Get<Holding>(); }

void Limit(CarCameras& rig, float glideTime)
{
    const std::vector<CameraSettingsCollider*>& places = All().places;
    rig.zoneLimits = {};
    if (!places.empty())
        rig.zoneLimits = {.pitchAngleMin = places.back()->pitchAngleMin,
                          .pitchAngleMax = places.back()->pitchAngleMax,
                          .distanceMax = places.back()->distanceMax};
    rig.Glide(glideTime);
}

View WantedView(const CarCameras& rig)
{
    const Handle<ObstaclesCheck> obstacles = rig.Get<ObstaclesCheck>();
    return {obstacles ? obstacles->WantedDistance() : rig.distance, rig.pitchAngle};
}

/// What stands at a limit was no choice: a rescue gives back the view that it found, which the place had cut short.
void Choose(const CarCameras& rig)
{
    View& chosen = All().chosen;
    if (rig.distance != rig.DistanceMax())
        chosen.distance = rig.distance;
    if (rig.pitchAngle != rig.PitchAngleMin() && rig.pitchAngle != rig.PitchAngleMax())
        chosen.pitchAngle = rig.pitchAngle;
}

/// Where the camera would stand if no place held it.
Vector3 FreePosition(const CarCameras& rig)
{
    const View view = All().places.empty() ? WantedView(rig) : All().chosen;
    const Quaternion look = Quaternion::Euler(view.pitchAngle, rig.yawAngle + rig.target->EulerAngles().y, 0);
    return rig.target->Position() - look * Vector3::Forward() * view.distance;
}

/// Whether the player sees the vehicle from there.
bool Shows(RelativeCameraPosition position)
{
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    return cameras.CurrentCamType() == CameraType::Outside && cameras.CurrentCameraPosition() == position;
}
}

void CameraSettingsCollider::Describe(Fields<CameraSettingsCollider>& fields)
{
    using C = CameraSettingsCollider;
    fields.Add<&C::heightMax, &C::pitchAngleMin, &C::pitchAngleMax, &C::distanceMax, &C::glideTime>();
}

void CameraSettingsCollider::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    exchange.Required("heightMax", heightMax)
        .Required("pitchAngleMin", pitchAngleMin)
        .Required("pitchAngleMax", pitchAngleMax)
        .Required("distanceMax", distanceMax);
}

void CameraSettingsCollider::OnCreate()
{
    NestedLevelElement::OnCreate();
    const auto listen = [this] {
        GameManager& game = *GameManager::Instance();
        On(game.GameFinished, &CameraSettingsCollider::LeaveAll);
        On(game.GameRestart, &CameraSettingsCollider::LeaveAll);
        On(game.LevelLoaded, [this] { vehicleParts.Clear(); });
        if (const Handle<CarCameras> rig = CameraSettingsManager::Instance().CarCamera())
            On(rig->DistanceChanged, [rig](bool isChosen) {
                if (isChosen && rig->heedsZones && !All().places.empty()) // another view, or that of a new vehicle
                    Choose(*rig);
            });
    };
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, listen);
}

void CameraSettingsCollider::OnDestroy()
{
    LeaveAll();
    NestedLevelElement::OnDestroy();
}

void CameraSettingsCollider::LeaveAll()
{
    vehicleParts.Clear();
    cameraWait = 0;
    hadVehicle = false;
    if (isSaved)
        RestoreToSavedSettings();
}

void CameraSettingsCollider::OnTriggerEnter(Collider& collider)
{
    if (!IsPlayersVehicle(collider))
        return;
    vehicleParts.Add(collider);
    if (!isSaved)
        SaveSettings();
}

bool CameraSettingsCollider::Contains(const Vector3& place) const
{
    const Handle<BoxCollider> box = Get<BoxCollider>();
    return box && Bounds::FromSize(box->Center(), box->Size()).Contains(Object().PointToLocal(place));
}

bool CameraSettingsCollider::HasCamera() const
{
    const Handle<CarCameras> rig = CameraSettingsManager::Instance().CarCamera();
    if (!rig || !rig->target)
        return false;
    const bool isIn = Contains(rig->Position()), stays = Contains(FreePosition(*rig));
    return isSaved ? isIn || stays : isIn && stays; // or it would go in and out by itself
}

void CameraSettingsCollider::OnUpdate()
{
    if (GameStateRecorder::IsTurningBack())
        return FollowBack();
    vehicleParts.Forget();
    const bool hasVehicle = !vehicleParts.IsEmpty();
    const bool hasCamera = HasCamera();
    const bool wants = hasVehicle || hasCamera;
    const bool justLeft = std::exchange(hadVehicle, hasVehicle) && !hasVehicle;
    cameraWait = wants == isSaved ? 0 : cameraWait + GameTime().Delta();
    if (wants == isSaved || (cameraWait < patience && !(justLeft && !wants)))
        return;
    wants ? SaveSettings() : RestoreToSavedSettings();
}

/// Physics stands still then, and doesn't tell who comes and goes.
void CameraSettingsCollider::FollowBack()
{
    const Handle<CarCameras> rig = CameraSettingsManager::Instance().CarCamera();
    const Handle<Vehicle> vehicle = PlayersVehicle();
    hadVehicle = false;
    if (!rig || !rig->heedsZones || !vehicle || Contains(vehicle->Position()) == isSaved)
        return;
    isSaved ? RestoreToSavedSettings() : SaveSettings();
}

void CameraSettingsCollider::SaveSettings()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const Handle<CarCameras> rig = cameras.CarCamera();
    if (!rig)
        return;
    isSaved = true;
    cameraWait = 0;
    Holding& all = All();
    if (all.places.empty())
    {
        all.chosen = WantedView(*rig);
        all.fromAbove = Shows(RelativeCameraPosition::Center);
        if (all.fromAbove)
            cameras.SetOutsideCameraPosition(RelativeCameraPosition::Back);
    }
    all.places.push_back(this);
    Limit(*rig, glideTime);
}

void CameraSettingsCollider::RestoreToSavedSettings()
{
    isSaved = false;
    cameraWait = 0;
    Holding& all = All();
    std::erase(all.places, this);
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const Handle<CarCameras> rig = cameras.CarCamera();
    if (!rig)
        return;
    Limit(*rig, glideTime);
    if (all.places.empty() && all.fromAbove && Shows(RelativeCameraPosition::Back)) // the player may have chosen another one
        cameras.SetOutsideCameraPosition(RelativeCameraPosition::Center);
    rig->distance = all.chosen.distance;
    rig->pitchAngle = all.chosen.pitchAngle;
    rig->DistanceChanged.Raise(true); // or a wall met meanwhile would keep it near
}
}
