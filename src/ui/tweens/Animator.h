#pragma once

#include "Ease.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "engine/object/Routine.h"

#include <functional>
#include <memory>

namespace engine
{
class Component;
class Mesh;
class SceneObject;
class SpritePlane;
}

namespace AnimationContainers
{
using Trevalo::Ease;

/// Makes routines that move, scale, turn or fade a GUI object and end exactly on the target. Models are animated by engine::Animator. Start
/// the routines on a component: `StartRoutine(Animator::ScaleToRealTime(star, {1, 1, 1}, 0.25f))`. Those with "RealTime" in their name keep
/// running at time scale 0.
class Animator
{
public:
    using Transform = engine::Handle<engine::SceneObject>;
    using Sprite = engine::Handle<engine::SpritePlane>;
    using Vector3 = engine::Vector3;
    using Color = engine::Color;
    using Routine = engine::Routine;
    using AnimationDelegate = std::function<Routine(Transform, Vector3 valueFrom, Vector3 valueTo, float time)>;

    static Routine MoveTo(Transform transform, Vector3 startPosition, Vector3 position, float waitTime);
    static Routine MoveTo(Transform transform, Vector3 position, float waitTime, Ease ease = Ease::Linear);
    static Routine MoveTo(Transform transform, Vector3 startPosition, Vector3 position, float waitTime, Ease ease);
    static Routine MoveToRealTime(Transform transform, Vector3 destinationPosition, float animationTime, Ease ease = Ease::Linear);
    static Routine MoveRealTime(Transform transform, Vector3 moveFrom, Vector3 moveTo, float animationTime, Ease ease);

    static Routine ScaleTo(Transform transform, Vector3 startScale, Vector3 scale, float animationTime);
    static Routine ScaleTo(Transform transform, Vector3 scale, float animationTime, Ease ease = Ease::Linear);
    static Routine ScaleToRealTime(Transform transform, Vector3 scale, float animationTime, Ease ease = Ease::Linear);
    static Routine ScaleRealTime(Transform transform, Vector3 scaleFrom, Vector3 scaleTo, float animationTime, Ease ease);

    /// Without an easing curve it turns the shorter way; with one, each Euler angle is interpolated on its own.
    static Routine RotateTo(Transform transform, Vector3 rotation, float animationTime);
    static Routine RotateTo(Transform transform, Vector3 startRotation, Vector3 rotation, float animationTime);
    static Routine RotateTo(Transform transform, Vector3 rotation, float animationTime, Ease ease);
    static Routine RotateTo(Transform transform, Vector3 startRotation, Vector3 rotation, float animationTime, Ease ease);
    static Routine RotateRealTime(Transform transform, Vector3 rotateFrom, Vector3 rotateTo, float animationTime, Ease ease);

    /// Interpolates from the sprite's current colour in every frame, which is faster than linear.
    static Routine LerpExSpriteToColor(Sprite sprite, Color color, float animationTime);
    static Routine LerpMeshColorRealTime(Sprite sprite, Color color, float animationTime);
    static Routine LerpExSpriteColorRealTime(Sprite sprite, Color colorFrom, Color colorTo, float animationTime);
    static Routine LerpExSpriteColorRealTime(Sprite sprite, Color colorFrom, Color colorTo, float animationTime, Ease ease);
    static Routine LerpMeshColorRealTime(std::shared_ptr<engine::Mesh> mesh, Color colorFrom, Color colorTo, float animationTime);

    /// Alternates between the two values until it is stopped.
    static Routine PingPongAnimation(AnimationDelegate animation, Transform transform, Vector3 targetValue1, Vector3 targetValue2,
                                     float time, engine::Handle<engine::Component> caller);
};
}
