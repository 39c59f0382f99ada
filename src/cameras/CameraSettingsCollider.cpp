#include "CameraSettingsCollider.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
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
constexpr float patience = 0.5f; ///< seconds that the camera has to be in or out, when the vehicle isn't in

/// The areas that limit the camera, of which the last one counts, and the view before the first one, to return to.
struct Holding
{
    std::vector<CameraSettingsCollider*> places;
    RelativeCameraPosition position{};
    CameraWish view;
};
Holding& All() { return World::Current().Get<Holding>(); }

void RememberView()
{
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    All().position = cameras.CurrentCameraPosition();
    All().view = cameras.CarCamera()->WishOf(CameraUrgency::Choice);
}

void Limit(CarCameras& rig, float glideTime)
{
    const std::vector<CameraSettingsCollider*>& places = All().places;
    const Handle<SceneObject> aim = rig.Without(CameraUrgency::Zone).target;
    CameraWish wish;
    if (!places.empty() && !(aim && places.back()->Object().PointToLocal(aim->Position()).y > places.back()->aimMax))
        wish = {.pitchAngleMin = places.back()->pitchAngleMin,
                .pitchAngleMax = places.back()->pitchAngleMax,
                .distanceMax = places.back()->distanceMax};
    rig.Want(CameraUrgency::Zone, wish, glideTime);
}

/// Where the camera would be without these areas.
Vector3 FreePosition(const CarCameras& rig)
{
    const CameraView view = rig.Without(CameraUrgency::Zone);
    const SceneObject& aim = view.target ? *view.target : *rig.target;
    const Quaternion look = Quaternion::Euler(view.pitchAngle, view.yawAngle + aim.EulerAngles().y, 0);
    return aim.Position() - look * Vector3::Forward() * view.distance;
}
}

void CameraSettingsCollider::Describe(Fields<CameraSettingsCollider>& fields)
{
    using C = CameraSettingsCollider;
    fields.Add<&C::heightMax, &C::pitchAngleMin, &C::pitchAngleMax, &C::distanceMax, &C::aimMax, &C::glideTime, &C::inReverse>();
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
        for (Event<>* end : {&game.GameFinished, &game.GameRestart, &game.LevelPreload}) // the next vehicle has a view of its own
            On(*end, &CameraSettingsCollider::LeaveAll);
        On(game.LevelLoaded, [this] {
            if (isSaved)
                RememberView(); // the vehicle was already in here when it got its first view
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
    return isSaved ? isIn || stays : isIn && stays; // or the limit itself would make the camera enter and leave
}

void CameraSettingsCollider::OnUpdate()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    const bool isTurningBack = GameStateRecorder::IsTurningBack(); // physics is paused then, and reports no triggers
    vehicleParts.Forget();
    const bool hasVehicle = isTurningBack ? vehicle && Contains(vehicle->Position()) : !vehicleParts.IsEmpty();
    // With the gear lever in reverse, only the speed tells, and a stop between two goes isn't the end of backing up.
    const float slowly = isSaved ? -0.3f : 0.3f; // metres per second
    const bool isFree = !inReverse && vehicle && (vehicle->IsReversing() || vehicle->DrivingDirection() < slowly);
    const bool wants = !isFree && (hasVehicle || (!isTurningBack && HasCamera()));
    const bool justLeft = std::exchange(hadVehicle, hasVehicle && !isTurningBack) && !wants;
    cameraWait = wants == isSaved ? 0 : cameraWait + GameTime().Delta();
    if (wants != isSaved && (cameraWait >= patience || justLeft || isTurningBack))
        wants ? SaveSettings() : RestoreToSavedSettings();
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
        RememberView();
        if (PlayersVehicle() && cameras.ShowsTheWayFrom(RelativeCameraPosition::Center)) // that view doesn't exist under a roof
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
    if (!all.places.empty())
        return;
    if (all.position == RelativeCameraPosition::Center && cameras.ShowsTheWayFrom(RelativeCameraPosition::Back))
        cameras.SetOutsideCameraPosition(RelativeCameraPosition::Center);
    const RelativeCameraPosition now = cameras.CurrentCameraPosition();
    if (now != all.position && now != RelativeCameraPosition::Free)
        return; // the player has chosen another view, or is backing up
    CameraWish view = rig->WishOf(CameraUrgency::Choice);
    view.pitchAngle = all.view.pitchAngle;
    view.distance = all.view.distance;
    rig->Want(CameraUrgency::Choice, view, glideTime);
}
}
