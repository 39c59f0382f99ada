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

/// Keeps the outside camera on its object out of walls: it comes nearer while something hides the vehicle. Where that leaves
/// too little room, one sees through the vehicle instead.
class ObstaclesCheck : public engine::Component
{
public:
    std::uint32_t collisionLayerMask = 1;                             ///< one bit for each layer that has walls
    std::vector<engine::Handle<engine::SceneObject>> cameraColliders; ///< what has to stay free around the camera
    bool disableRenderers = true;                                     ///< nearer than the vehicle allows, and through it
    float distanceDampeningSpeed = 10;                                ///< the camera's, in front of a wall
    float bufferExtraOffset = 0.1f;                                   ///< metres kept from it
    float maxLerpDistanceRatio = 0.3f; ///< and some more, for the camera's inertia: a share of how far the points stand from it
    float patience = 0;                ///< seconds until it goes away again; the next house may come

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
    engine::Handle<ObjectTransparencyController> transparencyController; ///< none on slow machines
    engine::Vector3 lastPosition;                                        ///< of the camera
    bool isForcingDistance = false;
    float sinceClear = 0;       ///< seconds
    float preferedDistance = 0; ///< if nothing were in the way
    float preferedMinDistance = 0;
};
}
