#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// A mark on the mini-map or the map, where something is in the town.
class GPSMarker : public engine::Component
{
public:
    bool applyRotation = false;      ///< turns with the followed object
    bool minimapMarker = false;      ///< true: on the mini-map; false: on the map
    float modifier = 64;             ///< map: units per metre. Mini-map: half its radius in units
    float startShowFromDistance = 0; ///< mini-map: metres beyond which the marker is hidden; 0: never
    float minimapMaxDistance = 90;   ///< mini-map: metres beyond which the marker stays on the rim
    engine::Handle<engine::SceneObject> followTarget;

    static void Describe(engine::Fields<GPSMarker>& fields);

    void SetTargetPosition(const engine::Vector3& value);
    const engine::Vector3& TargetPosition() const { return targetPosition; }
    void SetTarget(engine::Handle<engine::SceneObject> target);

    /// Position on a mini-map that has the heading `yaw` at its top.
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
