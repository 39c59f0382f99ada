/*
 * Switches objects by whether the camera is in the cabin, and turns a needle to the vehicle's
 * speed. The mirror part listens both to camera changes and to newly loaded vehicles, since its
 * result depends on the view and on that vehicle's settings.
 */
#include "CabinParts.h"

#include "CameraSettingsManager.h"
#include "engine/math/Approach.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/VehicleSettingsManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EnableInCabView, DisableInCabin, HideElementInCabin, SpeedNeedle> registered;

bool UsesMirrors()
{
    const auto settings = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    return settings && settings->CameraSettings.UseMirrors;
}
}

void EnableInCabView::Describe(Fields<EnableInCabView>& fields)
{
    fields.Add("mirrorOff", &EnableInCabView::forceMirrorOff, &EnableInCabView::SetForceMirrorOff);
}

void EnableInCabView::OnCreate()
{
    On(CameraSettingsManager::Instance().CameraPositionChanged, [this](RelativeCameraPosition, CameraType type) { SetState(type); });
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->VehicleLoaded, &EnableInCabView::HandleVehicleLoaded);
    HandleVehicleLoaded();
}

void EnableInCabView::HandleVehicleLoaded()
{
    const bool isInside = CameraSettingsManager::Instance().CurrentCamType() == CameraType::Cabin;
    Object().SetActive(!mirrorOff && UsesMirrors() && isInside);
}

void EnableInCabView::SetState(CameraType type)
{
    // While mirrors are forced off or unused, a change of view leaves the object as it is.
    if (!mirrorOff && UsesMirrors())
        Object().SetActive(type == CameraType::Cabin);
}

void EnableInCabView::SetForceMirrorOff(bool value)
{
    // The exchange yields the old value, so only a change from true to false applies the current
    // view at once.
    if (std::exchange(mirrorOff, value) && !value)
        HandleVehicleLoaded();
}

void DisableInCabin::OnCreate()
{
    On(CameraSettingsManager::Instance().cameraTypeChange, [this](CameraType type) { Object().SetActive(type != CameraType::Cabin); });
}

void SpeedNeedle::Describe(Fields<SpeedNeedle>& fields)
{
    fields.Add<&SpeedNeedle::zeroAngle, &SpeedNeedle::sweep, &SpeedNeedle::maxSpeed>();
}

void SpeedNeedle::OnUpdate()
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (!vehicle)
        return;
    // With the default values, 80 km/h gives a share of 0.5 and so an angle of 0, straight up.
    // Faster than maxSpeed, the needle rests at the end.
    const float share = Clamp01(vehicle->Velocity() * GameManager::Instance()->unitToKm / maxSpeed);
    Object().SetLocalEulerAngles({0, 0, -(zeroAngle + sweep * share)});
}
}
