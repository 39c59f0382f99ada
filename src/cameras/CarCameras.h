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
/// The rig that follows the player's vehicle: it circles an aim point, and eases to another view. Nobody else moves it: others say what
/// they want, and its fields tell what counts of that. The camera itself is on its object or below.
class CarCameras : public ViewFromOutside, public CameraView
{
public:
    using CameraMode = Trevalo::CameraMode;
    static constexpr float usualGlide = 0.4f; ///< seconds

    // How fast it follows, per second.
    float rotationDampening = 4;
    float targetPositionDampening = 5;

    engine::Handle<engine::Camera> camera;

    engine::Event<> LookAtAnimationFinished; ///< also of the way back
    engine::Event<bool> DistanceChanged;     ///< the wanted one; whether it may have grown

    static void Describe(engine::Fields<CarCameras>& fields);

    /// In place of the former wish; an empty one withdraws it. glideTime: seconds in which the view changes, gently at both ends; 0: at
    /// its usual pace.
    void Want(CameraUrgency urgency, const CameraWish& wish, float glideTime = usualGlide);
    const CameraWish& WishOf(CameraUrgency urgency) const { return wishes[std::size_t(urgency)]; }
    /// The view as it would be without that wish and all that are more urgent.
    CameraView Without(CameraUrgency urgency) const;
    /// Another view of the vehicle, in place of all that is shown just now.
    void Choose(const CameraWish& view);
    /// From where one looks now, around another point.
    void LookAround(const engine::Handle<engine::SceneObject>& aim);
    // On from what one sees, as far as it may go. Degrees, metres; part: of the way there.
    void Turn(float yaw, float pitch);
    void Zoom(float wanted, float part = 1);

    bool ShowsTheWay() const { return !WishOf(CameraUrgency::Attention).target; }
    /// By the wish of who backs up, so that nobody else has to pull it out of them.
    bool KeepsBeforeWalls() const { return bool(WishOf(CameraUrgency::Backing).target); }
    float Nearness() const override { return distanceMin / std::max(distance, 0.01f); }

    // At once, without easing.
    void SetDistance(float value); ///< from where it goes on to the wanted one
    void SetInPlaceImmediately();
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

    std::optional<float>& Counting(std::optional<float> CameraWish::* field);
    void TakeWishes() { CameraView::operator=(Without(CameraUrgency::All)); }
    void FadeRests(float time);
    void Turn(Turning where, engine::Routine routine);
    void EndTurning();
    engine::Routine LookAt(engine::Vector3 point, float duration);
    engine::Routine LookBack();

    std::array<CameraWish, std::size_t(CameraUrgency::All)> wishes;
    CameraView unasked; ///< as its scene has it
    float currentDistance = 0;
    engine::Vector3 targetPosition;
    engine::Handle<engine::SceneObject> lastTarget;
    engine::Vector3 lastTargetPosition; ///< as it was
    Rest aimRest;
    Rest viewRest;             ///< yaw, pitch, distance
    engine::Vector3 shownView; ///< the same three, as seen last
    bool glides = false;       ///< with the next picture
    float glideTime = usualGlide;
    Turning turning = Turning::None;
};
}
