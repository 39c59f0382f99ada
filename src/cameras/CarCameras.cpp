/*
 * Moves the outside camera around its target. Wishes are kept in one slot per urgency, and the
 * more urgent ones override the others field by field. When a view changes with a glide time, the
 * difference between the old and the new view is kept as a rest that fades to zero, so even a
 * change of target shows no jump. Late updates fade the rests first, then follow the target and
 * set the pose. Looking at a point turns only the camera object below, in real time, and leaves
 * this pose alone.
 */
#include "CarCameras.h"

#include "CameraSettingsManager.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "ui/tweens/Tween.h"

#include <ranges>
#include <span>

using namespace engine;
using AnimationContainers::TimeMode;
using AnimationContainers::Tween;

namespace Trevalo
{
namespace
{
const Registered<CarCameras> registered;

// Degrees. The camera rolls slightly with the vehicle, but levels out when the vehicle tips over.
constexpr float mostRoll = 8;
constexpr float tipsOver = 20;

/// Fraction of the way covered after `time` seconds, independent of the frame rate.
float Eased(float rate, float time) { return -std::expm1(-rate * time); }
}

void CarCameras::Describe(Fields<CarCameras>& fields)
{
    fields.Add<&CarCameras::cameraMode, &CarCameras::target, &CarCameras::distance, &CarCameras::yawAngle, &CarCameras::pitchAngle,
               &CarCameras::rotationDampening, &CarCameras::targetPositionDampening, &CarCameras::distanceDamping,
               &CarCameras::pitchAngleMin, &CarCameras::pitchAngleMax, &CarCameras::distanceMin, &CarCameras::distanceMax>();
}

void CarCameras::OnCreate()
{
    camera = FindBelow<Camera>(Including::Inactive);
    // The values before any wish are the base for merging, so they must be copied before the first
    // Want.
    unasked = *this;
    Want(CameraUrgency::Choice, {.yawAngle = yawAngle, .pitchAngle = pitchAngle, .distance = distance}, 0);
    CameraSettingsManager::Instance().RegisterCarCam(this);
}

// Merges the slots below this urgency, least urgent first, so that later ones overwrite. The slot
// itself and all above it are left out. Limits are applied after merging, so they also bind wishes
// that are more urgent than the limit. If the limits cross, the minimum wins: a distance of 20
// between 6 and 4 becomes 6.
CameraView CarCameras::Without(CameraUrgency urgency) const
{
    CameraView view = unasked;
    const auto take = [](auto& value, const auto& wanted) { value = wanted ? *wanted : value; };
    for (const CameraWish& wish : std::span(wishes).first(std::size_t(urgency)))
    {
        view.target = wish.target ? wish.target : view.target;
        take(view.cameraMode, wish.cameraMode);
        take(view.yawAngle, wish.yawAngle);
        take(view.pitchAngle, wish.pitchAngle);
        take(view.distance, wish.distance);
        take(view.pitchAngleMin, wish.pitchAngleMin);
        take(view.pitchAngleMax, wish.pitchAngleMax);
        take(view.distanceMin, wish.distanceMin);
        take(view.distanceMax, wish.distanceMax);
        take(view.distanceDamping, wish.distanceDamping);
    }
    view.distance = std::max(view.distanceMin, std::min(view.distance, view.distanceMax));
    view.pitchAngle = ClampAngle(view.pitchAngle, view.pitchAngleMin, view.pitchAngleMax);
    return view;
}

/// The field in the wish that decides it.
std::optional<float>& CarCameras::Counting(std::optional<float> CameraWish::* field)
{
    // There is no check for finding nothing, so some slot must hold the field. For yaw, pitch and
    // distance the Choice slot does, from OnCreate on, and whoever replaces it must fill them
    // again.
    return *std::ranges::find_if(wishes | std::views::reverse, [=](const CameraWish& wish) { return (wish.*field).has_value(); }).*field;
}

// Replaces the slot as a whole, so an empty wish withdraws the former one. A time of 0 starts no
// glide, but doesn't cancel one that is still waiting for the next update.
void CarCameras::Want(CameraUrgency urgency, const CameraWish& wish, float time)
{
    wishes[std::size_t(urgency)] = wish;
    if (time > 0)
    {
        glides = true;
        glideTime = time;
    }
    TakeWishes();
}

void CarCameras::Choose(const CameraWish& view)
{
    // These are more urgent than a choice and would hide it. Limits from a roof or a wall stay.
    for (const CameraUrgency shown : {CameraUrgency::Backing, CameraUrgency::Rise, CameraUrgency::Attention})
        wishes[std::size_t(shown)] = {};
    Want(CameraUrgency::Choice, view);
}

void CarCameras::LookAround(const Handle<SceneObject>& aim)
{
    // Yaw counts from behind the target, so it has to make up for the new target's heading. With
    // headings of 90 before and 0 now, a yaw of 10 becomes 100 and the camera keeps its direction.
    const float turned = aim && target ? DeltaAngle(aim->EulerAngles().y, target->EulerAngles().y) : 0;
    Choose({.target = aim,
            .yawAngle = yawAngle + turned,
            .pitchAngle = Counting(&CameraWish::pitchAngle),
            .distance = Counting(&CameraWish::distance)});
}

void CarCameras::Turn(float yaw, float pitch)
{
    *Counting(&CameraWish::yawAngle) += yaw;
    // Pushing against a limit must not overwrite the wish. If 60 degrees are wished and a roof
    // allows 20, turning up by 5 changes nothing and the 60 return after the roof, while turning
    // down by 5 makes the wish 15.
    if (const float turned = ClampAngle(pitchAngle + pitch, pitchAngleMin, pitchAngleMax); turned != pitchAngle)
        Counting(&CameraWish::pitchAngle) = turned;
    TakeWishes();
}

void CarCameras::Zoom(float wanted, float part)
{
    wanted = std::max(distanceMin, std::min(wanted, distanceMax));
    if (wanted != distance)
        Counting(&CameraWish::distance) = Lerp(distance, wanted, part);
    TakeWishes();
    DistanceChanged.Raise(false);
}

void CarCameras::OnLateUpdate()
{
    if (!target)
        return;
    const bool paused = GameTime().Scale() == 0;
    const float time = paused ? GameTime().RealDelta() : GameTime().Delta();
    FadeRests(time);
    const Vector3 aim = target->Position() + aimRest.value;
    // While paused, SmoothApproach would stand still, so the aim is taken directly and the view
    // can still be turned.
    targetPosition = paused ? aim : SmoothApproach(targetPosition, lastTargetPosition, aim, targetPositionDampening);
    lastTargetPosition = aim;

    currentDistance = Lerp(currentDistance, distance + viewRest.value.z, Eased(distanceDamping, time));
    const Quaternion rotation = Nlerp(Rotation(), GetTargetRotation(), Eased(rotationDampening, time));
    Object().SetPose(targetPosition + rotation * Vector3{0, 0, -currentDistance}, rotation);
}

void CarCameras::Rest::Fade(float glideTime, float time) { value = SmoothDamp(value, {}, speed, glideTime, time); }

void CarCameras::FadeRests(float time)
{
    const Vector3 wanted{yawAngle, pitchAngle, distance};
    if (std::exchange(glides, false))
    {
        const SceneObject& last = lastTarget ? *lastTarget : *target;
        // Added to what is left of an earlier glide, so that the aim point stays where it is at
        // this moment.
        aimRest.value += last.Position() - target->Position();
        viewRest.value = shownView - wanted;
        // Compares headings in the world and takes the shorter way: from a shown 350 to a wanted
        // 10 the rest is -20, not 340.
        viewRest.value.x = DeltaAngle(wanted.x + target->EulerAngles().y, shownView.x + last.EulerAngles().y);
    }
    lastTarget = target;
    aimRest.Fade(glideTime, time);
    viewRest.Fade(glideTime, time);
    shownView = wanted + viewRest.value;
}

bool CarCameras::IsTurning() const { return glides || std::abs(viewRest.value.x) + std::abs(viewRest.value.y) > 1; }

void CarCameras::SetDistance(float value)
{
    // The wished distance stays as it is, so the camera eases from this value back to it.
    currentDistance = shownView.z = value;
    viewRest.value.z = viewRest.speed.z = 0;
}

void CarCameras::SetInPlaceImmediately()
{
    if (!target)
        return;
    // A waiting glide would rebuild the rests from the old view in OnLateUpdate.
    glides = false;
    aimRest = viewRest = {};
    currentDistance = distance;
    targetPosition = lastTargetPosition = target->Position();
    Object().SetRotation(GetTargetRotation());
    OnLateUpdate();
}

void CarCameras::CatchUp()
{
    if (target)
        targetPosition = lastTargetPosition = target->Position() + aimRest.value;
}

Quaternion CarCameras::GetTargetRotation() const
{
    const float shownYaw = yawAngle + viewRest.value.x, shownPitch = pitchAngle + viewRest.value.y;
    if (cameraMode == CameraMode::TargetRelative)
    {
        const Quaternion yaw = Quaternion::AngleAxis(shownYaw, target->Up());
        return Quaternion::AngleAxis(shownPitch, yaw * target->Right()) * yaw * target->Rotation();
    }
    const Vector3 angles = target->EulerAngles();
    const float lean = DeltaAngle(0, angles.z);
    // Full roll up to 20 degrees of lean, none from 40 on. A lean of 30 gives 8 * 0.5 = 4 degrees.
    const float roll = std::clamp(lean, -mostRoll, mostRoll) * Clamp01(2 - std::abs(lean) / tipsOver);
    return Quaternion::Euler(shownPitch, shownYaw + angles.y, roll);
}

Vector3 CarCameras::SmoothApproach(const Vector3& pastPosition, const Vector3& pastTargetPosition, const Vector3& targetPosition,
                                   float speed) const
{
    const float time = GameTime().Delta() * speed;
    if (time <= 0)
        return pastPosition;
    // Exact solution for a target in steady motion, hence independent of the frame rate. At 10
    // metres per second and a speed of 5, the camera's aim trails by 2 metres.
    const Vector3 velocity = (targetPosition - pastTargetPosition) / time;
    return targetPosition - velocity + (pastPosition - pastTargetPosition + velocity) * std::exp(-time);
}

float CarCameras::ClampAngle(float angle, float min, float max)
{
    // Takes off one turn at most, so 370 becomes 10 but 730 becomes 370 before the limits apply.
    if (angle < -360)
        angle += 360;
    else if (angle > 360)
        angle -= 360;
    return std::max(min, std::min(angle, max));
}

void CarCameras::StartLookAtAnimation(const Vector3& point, float duration) { Turn(Turning::ToPoint, LookAt(point, duration)); }

void CarCameras::StartLookFromAnimation() { Turn(Turning::Back, LookBack()); }

void CarCameras::Turn(Turning where, Routine routine)
{
    // A second request to look at a point is ignored while the first is running, even if the point
    // differs.
    if (turning == where)
        return;
    turning = where;
    StartRoutine(std::move(routine), "turn"); // in place of the other one
}

void CarCameras::EndTurning()
{
    turning = Turning::None;
    LookAtAnimationFinished.Raise();
}

Routine CarCameras::LookAt(Vector3 point, float duration)
{
    const float start = GameTime().RealNow();
    while (true)
    {
        // Computed anew each frame, because the rig may move meanwhile. The share turned per frame
        // grows with time, and the duration ends it even if the point isn't reached.
        const Quaternion look = Quaternion::Look(point - Position());
        const float elapsed = GameTime().RealNow() - start;
        if (SquaredLength(look.EulerAngles() - camera->Object().EulerAngles()) <= 0.1f || elapsed >= duration)
            break;
        camera->Object().SetRotation(Nlerp(camera->Rotation(), look, elapsed * 0.3f));
        co_await NextFrame();
    }
    EndTurning();
}

Routine CarCameras::LookBack()
{
    co_await Tween(TimeMode::RealTime, 0.5f, [this, from = camera->Object().LocalRotation()](float part) {
        camera->Object().SetLocalRotation(Nlerp(from, {}, part));
    });
    EndTurning();
}
}
