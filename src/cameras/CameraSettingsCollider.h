#pragma once

#include "engine/physics/TouchedColliders.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
class CarCameras;

/// An area, such as under a roof, where the outside camera must stay low or near while the vehicle or the camera is in it. Where areas
/// overlap, the one entered last counts.
class CameraSettingsCollider : public Levels::NestedLevelElement
{
public:
    float heightMax = 0;                          ///< unused, but part of the level files
    float pitchAngleMin = -2, pitchAngleMax = 90; ///< degrees
    float distanceMax = 100;
    float glideTime = 0.4f; ///< seconds; longer where the area begins well before its roof
    bool inReverse = true;  ///< also limits the camera while the vehicle backs up, as a roof has to
    /// Metres above the area's middle. A camera that aims higher, as over a truck's cab, isn't limited, since the roof turns see-through.
    float aimMax = 1000;

    static void Describe(engine::Fields<CameraSettingsCollider>& fields);

    bool IsHolding() const { return isSaved; }

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override { vehicleParts.Remove(collider); }
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    bool Contains(const engine::Vector3& place) const;
    bool HasCamera() const;
    void SaveSettings();
    void RestoreToSavedSettings();
    void LeaveAll();

    engine::TouchedColliders vehicleParts;
    float cameraWait = 0; ///< seconds since the camera entered or left
    bool hadVehicle = false;
    bool isSaved = false; ///< whether it limits the camera
};
}
