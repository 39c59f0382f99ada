#include "CameraSettingsCollider.h"

#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "ObstaclesCheck.h"
#include "core/game/GameManager.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CameraSettingsCollider> registered;
constexpr float patience = 0.5f; ///< seconds that the camera alone has to be in or out

/// Those that hold the camera, the last one counts.
struct Holding
{
    std::vector<Handle<CameraSettingsCollider>> places;

    void Apply()
    {
        std::erase_if(places, [](const Handle<CameraSettingsCollider>& each) { return !each; });
        const Handle<CarCameras> rig = CameraSettingsManager::Instance().CarCamera();
        if (!rig)
            return;
        rig->zoneLimits = {};
        if (!places.empty())
            rig->zoneLimits = {.pitchAngleMin = places.back()->pitchAngleMin, .pitchAngleMax = places.back()->pitchAngleMax, .distanceMax = places.back()->distanceMax};
    }
};
Holding& All() { return World::Current().Get<Holding>(); }
}

void CameraSettingsCollider::Describe(Fields<CameraSettingsCollider>& fields)
{
    using C = CameraSettingsCollider;
    fields.Add<&C::heightMax, &C::pitchAngleMin, &C::pitchAngleMax, &C::distanceMax>();
}

void CameraSettingsCollider::Exchange(Levels::ParameterExchange::Direction direction)
{
    Levels::ParameterExchange(*elementParameters, direction)
        .Required("heightMax", heightMax)
        .Required("pitchAngleMin", pitchAngleMin)
        .Required("pitchAngleMax", pitchAngleMax)
        .Required("distanceMax", distanceMax);
}

void CameraSettingsCollider::ElementParametersLoaded()
{
    if (elementParameters)
        Exchange(Levels::ParameterExchange::Direction::Load);
}

void CameraSettingsCollider::ElementParametersSaving()
{
    if (!elementParameters)
        elementParameters = std::make_shared<Levels::ElementParameters>();
    Exchange(Levels::ParameterExchange::Direction::Save);
}

void CameraSettingsCollider::OnCreate()
{
    NestedLevelElement::OnCreate();
    const auto listen = [this] {
        GameManager& game = *GameManager::Instance();
        On(game.GameFinished, &CameraSettingsCollider::LeaveAll);
        On(game.GameRestart, &CameraSettingsCollider::LeaveAll);
        On(game.LevelLoaded, [this] { vehicleParts.Clear(); });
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
    if (collider.Object().Layer() != Layers::Current().Index("Vehicle"))
        return;
    vehicleParts.Add(collider);
    if (!isSaved)
        SaveSettings();
}

bool CameraSettingsCollider::HasCamera() const
{
    const Handle<CarCameras> rig = CameraSettingsManager::Instance().CarCamera();
    const Handle<BoxCollider> box = Get<BoxCollider>();
    return rig && box && Bounds::FromSize(box->Center(), box->Size()).Contains(Object().PointToLocal(rig->Position()));
}

void CameraSettingsCollider::OnUpdate()
{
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

void CameraSettingsCollider::SaveSettings()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const Handle<CarCameras> rig = cameras.CarCamera();
    if (!rig)
        return;
    isSaved = true;
    cameraWait = 0;
    const Handle<ObstaclesCheck> obstacles = rig->Get<ObstaclesCheck>();
    distanceTemp = obstacles ? obstacles->WantedDistance() : rig->distance;
    pitchAngleTemp = rig->pitchAngle;
    cameraEntrancePosition = cameras.CurrentCameraPosition();
    if (cameraEntrancePosition == RelativeCameraPosition::Center && cameras.CurrentCamType() == CameraType::Outside)
        cameras.SetOutsideCameraPosition(RelativeCameraPosition::Back);
    All().places.push_back(this);
    All().Apply();
}

void CameraSettingsCollider::RestoreToSavedSettings()
{
    isSaved = false;
    cameraWait = 0;
    std::erase(All().places, Handle<CameraSettingsCollider>(this));
    All().Apply();
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const Handle<CarCameras> rig = cameras.CarCamera();
    if (!rig)
        return;
    if (cameraEntrancePosition == RelativeCameraPosition::Center && cameras.CurrentCamType() == CameraType::Outside)
        cameras.SetOutsideCameraPosition(RelativeCameraPosition::Center);
    rig->distance = distanceTemp;
    rig->pitchAngle = pitchAngleTemp;
    rig->DistanceChanged.Raise(true); // or a wall met meanwhile would keep it near
}
}
