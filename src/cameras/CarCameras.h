#pragma once

#include "CameraWish.h"
#include "vehicles/ViewFromOutside.h"

#include <algorithm>
#include <array>

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// The rig that follows the player's vehicle: it circles an aim point, and eases from one view to another. Nothing else moves it: other
/// classes submit wishes, and its CameraView fields hold the result. The camera itself is on its object or below.
class CarCameras : public ViewFromOutside, public CameraView
{
public:
    using CameraMode = Trevalo::CameraMode;
    static constexpr float usualGlide = 0.4f; ///< seconds

    // How fast it follows, per second.
    float rotationDampening = 4;
    float targetPositionDampening = 5;

    engine::Handle<engine::Camera> camera;

    engine::Event<> LookAtAnimationFinished; ///< also after turning back
    engine::Event<bool> DistanceChanged;     ///< the wanted distance was set; true if it may have grown

    static void Describe(engine::Fields<CarCameras>& fields);

    /// Replaces the previous wish of that urgency; an empty one withdraws it. `glideTime`: seconds of the transition, eased at both ends;
    /// 0: at the camera's usual pace.
    void Want(CameraUrgency urgency, const CameraWish& wish, float glideTime = usualGlide);
    const CameraWish& WishOf(CameraUrgency urgency) const { return wishes[std::size_t(urgency)]; }
    /// The view without that wish and all more urgent ones.
    CameraView Without(CameraUrgency urgency) const;
    /// Shows another view of the vehicle, in place of whatever is shown now.
    void Choose(const CameraWish& view);
    /// Circles another point, starting from the current view.
    void LookAround(const engine::Handle<engine::SceneObject>& aim);
    // Relative to the current view, within its limits. Degrees, metres; `part`: fraction of the way there.
    void Turn(float yaw, float pitch);
    void Zoom(float wanted, float part = 1);

    bool ShowsTheWay() const { return !WishOf(CameraUrgency::Attention).target; }
    /// While the vehicle backs up, the wish for that view already avoids walls, so that nothing else has to.
    bool KeepsBeforeWalls() const { return bool(WishOf(CameraUrgency::Backing).target); }
    float Nearness() const override { return distanceMin / std::max(distance, 0.01f); }

    // At once, without easing.
    void SetDistance(float value); ///< from there it continues to the wanted distance
    void SetInPlaceImmediately();
    void CatchUp();         ///< with a target that was put elsewhere; turns to its heading as usual
    bool IsTurning() const; ///< whether it is on its way to another view

    /// The eased aim point, which the camera circles.
    const engine::Vector3& TargetPosition() const { return targetPosition; }
    /// The rotation that it eases towards.
    engine::Quaternion GetTargetRotation() const;
    /// Follows a moving target without jerks. At a constant speed it lags behind by the target's speed / `speed`.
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

    /// Offset from the previous view, which fades out.
    struct Rest
    {
        engine::Vector3 value, speed;
        void Fade(float glideTime, float time);
    };

    std::optional<float>& Counting(std::optional<float> CameraWish::* field);
    void TakeWishes() { CameraView::operator=(Without(CameraUrgency::All)); }
    void FadeRests(float time);
    void Turn(Turning where, engine::Routine routine);
    void EndTurning();
    engine::Routine LookAt(engine::Vector3 point, float duration);
    engine::Routine LookBack();

    std::array<CameraWish, std::size_t(CameraUrgency::All)> wishes;
    CameraView unasked; ///< the view without any wishes, as set in the scene
    float currentDistance = 0;
    engine::Vector3 targetPosition;
    engine::Handle<engine::SceneObject> lastTarget;
    engine::Vector3 lastTargetPosition; ///< in the previous frame
    Rest aimRest;
    Rest viewRest;             ///< yaw, pitch, distance
    engine::Vector3 shownView; ///< the same three, as last shown
    bool glides = false;       ///< starts a transition with the next frame
    float glideTime = usualGlide;
    Turning turning = Turning::None;
};
}
