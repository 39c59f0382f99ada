#pragma once

#include "engine/object/Component.h"

#include <vector>

namespace engine
{
class SceneObject;
}

namespace Trevalo
{
class CarCameras;
class ObjectTransparencyController;

/// Keeps the outside camera on its object out of walls: it moves closer while something hides the vehicle. Where that leaves too little
/// room, the vehicle becomes see-through instead.
class ObstaclesCheck : public engine::Component
{
public:
    std::uint32_t collisionLayerMask = 1;                             ///< layers that contain walls, one bit each
    std::vector<engine::Handle<engine::SceneObject>> cameraColliders; ///< points around the camera that must stay free
    bool disableRenderers = true;      ///< allows the camera nearer than the vehicle's minimum, and makes the vehicle see-through
    float distanceDampeningSpeed = 10; ///< the camera's distanceDamping in front of a wall
    float bufferExtraOffset = 0.1f;    ///< metres to keep from the wall
    float maxLerpDistanceRatio = 0.3f; ///< additional margin for the camera's inertia, as a fraction of the points' offset from it
    float patience = 0;                ///< seconds before the camera moves away again, since the next house may follow

    static void Describe(engine::Fields<ObstaclesCheck>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Vector3 InSight(const engine::Vector3& aim) const;
    float FreeDistance(const engine::Vector3& aim, const engine::Quaternion& look) const;
    float FreeDistanceSoon() const;
    float FreeDistanceAbove() const;
    float DistanceOutOfVehicle() const;
    void ForceDistance(float free, float soon);
    void SeeThrough(bool value);

    engine::Handle<CarCameras> carCamera;
    engine::Handle<ObjectTransparencyController> transparencyController; ///< null on slow machines
    engine::Vector3 lastPosition;                                        ///< of the camera
    bool isForcingDistance = false;
    float sinceClear = 0;       ///< seconds
    float preferedDistance = 0; ///< without any obstacle
    float preferedMinDistance = 0;
};
}
