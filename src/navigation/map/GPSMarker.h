#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// A mark on the mini-map or the map, where something is in the town.
class GPSMarker : public engine::Component
{
public:
    bool applyRotation = false;      ///< it turns as what it follows
    bool minimapMarker = false;      ///< else on the map
    float modifier = 64;             ///< map: units to a metre. Mini-map: its radius in units, times half of that
    float startShowFromDistance = 0; ///< mini-map: metres away where it vanishes; 0: never
    float minimapMaxDistance = 90;   ///< mini-map: metres from where on it sits on the rim
    engine::Handle<engine::SceneObject> followTarget;

    static void Describe(engine::Fields<GPSMarker>& fields);

    void SetTargetPosition(const engine::Vector3& value);
    const engine::Vector3& TargetPosition() const { return targetPosition; }
    void SetTarget(engine::Handle<engine::SceneObject> target);

    /// On a mini-map whose top is that heading.
    static engine::Vector3 OnMinimap(const engine::Vector3& way, float yaw, float scale, float farthest);

protected:
    void OnLateUpdate() override;

private:
    void UpdateMarker();

    engine::Vector3 targetPosition;
};

/// Follows the player's vehicle.
class GPSMarkerPlayer : public GPSMarker
{
protected:
    void OnEnable() override;
    void OnCreate() override;
};
}
