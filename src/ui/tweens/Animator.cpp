/*
 * Builds routines that move, scale, turn or recolour a thing over time. The public functions pick
 * a clock, a setter and an ease, and the helpers wrap them in a function that Tween calls with the
 * progress. Functions without a start value go through coroutines of their own, which delays
 * reading it. Apart from PingPongAnimation, which starts its legs on the caller, nothing here
 * starts a routine: that is left to whoever receives it.
 */
#include "Animator.h"

#include "Equations.h"
#include "Tween.h"
#include "base/util/Util.h"
#include "engine/math/Approach.h"
#include "engine/object/Component.h"
#include "engine/sprite/SpritePlane.h"

namespace AnimationContainers
{
using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;
using Trevalo::Equations;

namespace
{
using Get = const Vector3& (engine::Transform::*)() const;
using Set = void (engine::Transform::*)(const Vector3&);

/// Eased by the curve; the last value is exactly the target.
template <class T>
T Between(const T& from, const T& to, float part, Ease ease)
{
    // The curve runs from 0 by 1 over a duration of 1, so it returns the eased share of the way.
    // From 10 to 20 with a linear ease, part 0.25 gives 12.5.
    return part >= 1 ? to : from + (to - from) * Equations::ChangeFloat(part, 0, 1, 1, ease);
}

// The values are captured by copy, because the routine outlives this call.
engine::Routine Change(TimeMode clock, Animator::Transform transform, Set set, Vector3 from, Vector3 to, float time, Ease ease)
{
    return Tween(clock, time, [=](float part) { (transform.Get()->*set)(Between(from, to, part, ease)); });
}

/// From the value that the thing has when the routine starts.
engine::Routine ChangeFromNow(TimeMode clock, Animator::Transform transform, Get get, Set set, Vector3 to, float time, Ease ease)
{
    // The co_await makes this a coroutine, so the getter runs when the routine does. With a plain
    // return it would run at creation, and a move queued behind another would begin from an
    // outdated position.
    co_await Change(clock, transform, set, (transform.Get()->*get)(), to, time, ease);
}

// Pointers to members that SceneObject inherits from Transform, hence the Transform in their
// types. They let one helper serve position, scale and angles.
constexpr Get position = &SceneObject::LocalPosition;
constexpr Set setPosition = &SceneObject::SetLocalPosition;
constexpr Get scale = &SceneObject::LocalScale;
constexpr Set setScale = &SceneObject::SetLocalScale;
constexpr Set setAngles = &SceneObject::SetLocalEulerAngles;
constexpr TimeMode game = TimeMode::GameTime;
constexpr TimeMode real = TimeMode::RealTime;

// Blends two orientations. A quaternion doesn't store a number of turns, so this can't be used for
// spinning an object several times.
engine::Routine Turn(Animator::Transform transform, Quaternion from, Vector3 to, float time)
{
    const Quaternion target = Quaternion::Euler(to);
    return Tween(game, time, [=](float part) { transform->SetLocalRotation(part >= 1 ? target : Nlerp(from, target, part)); });
}

engine::Routine TurnFromNow(Animator::Transform transform, Vector3 to, float time)
{
    co_await Turn(transform, transform->LocalRotation(), to, time);
}

engine::Routine TurnEasedFromNow(Animator::Transform transform, Vector3 to, float time, Ease ease)
{
    // Each angle is interpolated as a plain number: from 350 to 10 degrees it turns back through
    // 340, not forward through 20.
    co_await Change(game, transform, setAngles, transform->LocalEulerAngles(), to, time, ease);
}
}

engine::Routine Animator::MoveTo(Transform t, Vector3 from, Vector3 to, float time)
{
    return Change(game, t, setPosition, from, to, time, Ease::Linear);
}
engine::Routine Animator::MoveTo(Transform t, Vector3 to, float time, Ease ease)
{
    return ChangeFromNow(game, t, position, setPosition, to, time, ease);
}
engine::Routine Animator::MoveTo(Transform t, Vector3 from, Vector3 to, float time, Ease ease)
{
    return Change(game, t, setPosition, from, to, time, ease);
}
// For moving, scaling and rotating, the real-time functions differ from their eased game-time
// counterparts in the clock alone.
engine::Routine Animator::MoveToRealTime(Transform t, Vector3 to, float time, Ease ease)
{
    return ChangeFromNow(real, t, position, setPosition, to, time, ease);
}
engine::Routine Animator::MoveRealTime(Transform t, Vector3 from, Vector3 to, float time, Ease ease)
{
    return Change(real, t, setPosition, from, to, time, ease);
}

engine::Routine Animator::ScaleTo(Transform t, Vector3 from, Vector3 to, float time)
{
    return Change(game, t, setScale, from, to, time, Ease::Linear);
}
engine::Routine Animator::ScaleTo(Transform t, Vector3 to, float time, Ease ease)
{
    return ChangeFromNow(game, t, scale, setScale, to, time, ease);
}
engine::Routine Animator::ScaleToRealTime(Transform t, Vector3 to, float time, Ease ease)
{
    return ChangeFromNow(real, t, scale, setScale, to, time, ease);
}
engine::Routine Animator::ScaleRealTime(Transform t, Vector3 from, Vector3 to, float time, Ease ease)
{
    return Change(real, t, setScale, from, to, time, ease);
}

// The overloads without an ease blend quaternions, those with one interpolate Euler angles. Adding
// Ease::Linear to a call can therefore change the path, not just the timing.
engine::Routine Animator::RotateTo(Transform t, Vector3 to, float time) { return TurnFromNow(t, to, time); }
engine::Routine Animator::RotateTo(Transform t, Vector3 from, Vector3 to, float time) { return Turn(t, Quaternion::Euler(from), to, time); }
engine::Routine Animator::RotateTo(Transform t, Vector3 to, float time, Ease ease) { return TurnEasedFromNow(t, to, time, ease); }
engine::Routine Animator::RotateTo(Transform t, Vector3 from, Vector3 to, float time, Ease ease)
{
    return Change(game, t, setAngles, from, to, time, ease);
}
engine::Routine Animator::RotateRealTime(Transform t, Vector3 from, Vector3 to, float time, Ease ease)
{
    return Change(real, t, setAngles, from, to, time, ease);
}

engine::Routine Animator::LerpExSpriteToColor(Sprite sprite, Color color, float animationTime)
{
    // Each step blends from the colour the sprite has by then, not from a fixed start. For a
    // channel going from 0 to 1, steps at 0.5 and 0.75 give 0.5 and then 0.875, so the fade runs
    // ahead of a linear one and depends on the number of steps.
    return Tween(real, animationTime,
                 [=](float part) { sprite->SetColor(part >= 1 ? color : engine::Lerp(sprite->Color(), color, part)); });
}

engine::Routine Animator::LerpMeshColorRealTime(Sprite sprite, Color color, float animationTime)
{
    // This overload colours the sprite; the one that takes a mesh writes into the mesh.
    return LerpExSpriteToColor(sprite, color, animationTime);
}

engine::Routine Animator::LerpExSpriteColorRealTime(Sprite sprite, Color colorFrom, Color colorTo, float animationTime)
{
    return LerpExSpriteColorRealTime(sprite, colorFrom, colorTo, animationTime, Ease::Linear);
}

engine::Routine Animator::LerpExSpriteColorRealTime(Sprite sprite, Color colorFrom, Color colorTo, float animationTime, Ease ease)
{
    return Tween(real, animationTime, [=](float part) { sprite->SetColor(Between(colorFrom, colorTo, part, ease)); });
}

engine::Routine Animator::LerpMeshColorRealTime(std::shared_ptr<engine::Mesh> mesh, Color colorFrom, Color colorTo, float animationTime)
{
    // The captured shared pointer keeps the mesh alive for as long as the routine exists.
    return Tween(real, animationTime,
                 [=](float part) { Trevalo::Util::SetMeshColors(*mesh, Between(colorFrom, colorTo, part, Ease::Linear)); });
}

engine::Routine Animator::PingPongAnimation(AnimationDelegate animation, Transform transform, Vector3 targetValue1, Vector3 targetValue2,
                                            float time, engine::Handle<engine::Component> caller)
{
    // Never ends by itself, so it runs until it is stopped from outside. The first leg goes from
    // targetValue2 to targetValue1.
    for (bool toFirst = true;; toFirst = !toFirst)
    {
        Vector3 from = toFirst ? targetValue2 : targetValue1;
        Vector3 to = toFirst ? targetValue1 : targetValue2;
        // A new routine is made for each leg, with the ends swapped.
        const engine::RunningRoutine leg = caller->StartRoutine(animation(transform, from, to, time));
        if (leg.IsRunning())
            co_await leg;
        else
            co_await engine::NextFrame(); // a leg of zero length must not block the frame
    }
}
}
