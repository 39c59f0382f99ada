#pragma once

#include "CameraLimits.h"
#include "vehicles/ViewFromOutside.h"

#include <algorithm>

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// The rig that follows the player's vehicle: it circles an aim point at a wanted yaw, pitch and distance, and eases into
/// each of them. The camera itself is on its object or below.
class CarCameras : public ViewFromOutside
{
public:
    /// How yaw and pitch are measured.
    enum class CameraMode
    {
        WorldRelative = 0,  ///< the pitch from the horizon
        TargetRelative = 1, ///< both in the target's own axes, so that it rolls along
    };

    CameraMode cameraMode = CameraMode::WorldRelative;
    engine::Handle<engine::SceneObject> target; ///< the aim point
    float distance = 10;
    float yawAngle = 0;   ///< degrees from behind the target
    float pitchAngle = 0; ///< degrees; 90 looks straight down

    // How fast it follows, per second.
    float rotationDampening = 4;
    float targetPositionDampening = 5;
    float distanceDamping = 5;

    // Where an obstacle leaves something open, the zone counts, then the vehicle.
    CameraLimits vehicleLimits{-2, 90, 5, 100};
    CameraLimits zoneLimits;
    CameraLimits obstacleLimits;
    bool heedsZones = true; ///< not while it shows something else than the way, from where that is seen best

    engine::Handle<engine::Camera> camera;

    engine::Event<> LookAtAnimationFinished; ///< also of the way back
    engine::Event<bool> DistanceChanged;     ///< the wanted one; whether it may have grown

    static void Describe(engine::Fields<CarCameras>& fields);

    float PitchAngleMin() const { return Limit(&CameraLimits::pitchAngleMin); }
    float PitchAngleMax() const { return Limit(&CameraLimits::pitchAngleMax); }
    float DistanceMin() const { return Limit(&CameraLimits::distanceMin); }
    float DistanceMax() const { return Limit(&CameraLimits::distanceMax); }
    float Nearness() const override { return DistanceMin() / std::max(distance, 0.01f); }

    // At once, without easing.
    void SetDistance(float value);
    void SetInPlaceImmediately();
    /// What changes now, the aim point or from where it is seen, starts and ends gently, however far it is. time: seconds
    void Glide(float time = 0.4f)
    {
        glides = true;
        glideTime = time;
    }
    bool IsTurning() const; ///< to another view

    /// What it circles: the aim point, eased.
    const engine::Vector3& TargetPosition() const { return targetPosition; }
    /// Where it eases to.
    engine::Quaternion GetTargetRotation() const;
    /// Follows a moving target without a jerk; settled, it stays behind by the target's speed / `speed`.
    engine::Vector3 SmoothApproach(const engine::Vector3& pastPosition, const engine::Vector3& pastTargetPosition,
                                   const engine::Vector3& targetPosition, float speed) const;
    static float ClampAngle(float angle, float min, float max);

    /// Turns the camera to a point, for at most `duration` real seconds.
    void StartLookAtAnimation(const engine::Vector3& point, float duration);
    void StartLookFromAnimation(); ///< and back
    void OnCrashAnimationFinished() { LookAtAnimationFinished.Raise(); }

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    enum class Turning
    {
        None,
        ToPoint,
        Back,
    };

    /// What is left of a former view.
    struct Rest
    {
        engine::Vector3 value, speed;
        void Fade(float glideTime, float time);
    };

    float Limit(std::optional<float> CameraLimits::*limit) const;
    void FadeRests(float time);
    void KeepLimits();
    void Turn(Turning where, engine::Routine routine);
    void EndTurning();
    engine::Routine LookAt(engine::Vector3 point, float duration);
    engine::Routine LookBack();

    float currentDistance = 0;
    engine::Vector3 targetPosition;
    engine::Handle<engine::SceneObject> lastTarget;
    engine::Vector3 lastTargetPosition; ///< as it was
    Rest aimRest;
    Rest viewRest;             ///< yaw, pitch, distance
    engine::Vector3 shownView; ///< the same three, as seen last
    bool glides = false;       ///< with the next picture
    float glideTime = 0.4f;
    Turning turning = Turning::None;
};
void Describe(engine::Names<CarCameras::CameraMode>& names);
}
