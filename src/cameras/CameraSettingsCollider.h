#pragma once

#include "engine/physics/TouchedColliders.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
class CarCameras;

/// A place in a scenery where the outside camera must stay low or near, under a roof for one: while the vehicle or the camera
/// is in it. Where such places overlap, the one entered last counts.
class CameraSettingsCollider : public Levels::NestedLevelElement
{
public:
    float heightMax = 0;                          ///< kept in the files
    float pitchAngleMin = -2, pitchAngleMax = 90; ///< degrees
    float distanceMax = 100;
    float glideTime = 0.4f; ///< seconds; longer where the place begins well before its roof
    /// Metres above its middle. A camera that aims higher, as over a truck's cab, isn't held: one sees through the roof.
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
    float cameraWait = 0; ///< seconds since the camera came in or went out
    bool hadVehicle = false;
    bool isSaved = false; ///< the camera is held
};
}
