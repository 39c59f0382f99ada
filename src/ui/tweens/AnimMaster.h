#pragma once

#include "engine/math/Quaternion.h"
#include "engine/object/Component.h"

#include <functional>
#include <set>

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// Fire-and-forget tweens: linear, in real time, each identified by a number. Overloads without a start value begin at the current one.
/// When the scene ends they stop without an event.
class AnimMaster : public engine::Component
{
public:
    using Thing = engine::Handle<engine::SceneObject>;
    using Vector3 = engine::Vector3;
    using Quaternion = engine::Quaternion;

    static inline engine::Event<int> stopAnimationEvent;        ///< the tween has finished
    static inline engine::Event<int> interruptAnimationEvent;   ///< the tween was stopped midway
    static inline engine::Event<int> animatedObjectIsNullEvent; ///< the animated object is gone

    static engine::Handle<AnimMaster> Instance();

    static int ChangeAlphaTo(Thing thing, float toAlpha, float time);
    static int ChangeAlphaTo(Thing thing, float fromAlpha, float toAlpha, float time);
    /// −1 for a camera that isn't orthographic.
    static int ChangeCameraOrtographicSize(engine::Handle<engine::Camera> camera, float toSize, float time);
    static int ChangeCameraOrtographicSize(engine::Handle<engine::Camera> camera, float fromSize, float toSize, float time);
    static int ScaleTo(Thing thing, Vector3 toScale, float time);
    static int ScaleFromTo(Thing thing, Vector3 fromScale, Vector3 toScale, float time);
    static int MoveTo(Thing thing, Vector3 toPosition, float time);
    /// `time` includes a pause of `wait` seconds of game time, before or after the move.
    static int MoveTo(Thing thing, Vector3 toPosition, float time, float wait, bool waitOnStart);
    static int MoveFromTo(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time);
    static int MoveLocalTo(Thing thing, Vector3 toPosition, float time);
    static int MoveLocalFromTo(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time);
    /// Moves along an arc, whose middle is `deviation` away from the straight line.
    static int CurveMove(Thing thing, Vector3 toPosition, float time, float deviation, Vector3 direction);
    static int CurveMove(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time, float deviation, Vector3 direction);
    static int CurveLocalMove(Thing thing, Vector3 toPosition, float time, float deviation, Vector3 direction);
    static int CurveLocalMove(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time, float deviation, Vector3 direction);
    static int Rotate(Thing thing, Quaternion toRotation, float time);
    static int Rotate(Thing thing, Quaternion fromRotation, Quaternion toRotation, float time);
    /// Turns the object by `angle` degrees about an axis through a point in world space. Follows game time, and makes up the difference at
    /// the end.
    static int RotateTowardsToPoint(Thing thing, Vector3 axis, Vector3 relativePoint, float angle, float time);

    /// The tween ends at its next step.
    static void StopTasklet(int id);
    static bool TaskletStillAlive(int id);

private:
    /// Sets the animated property for a progress from 0 to 1.
    using Step = std::function<void(float part)>;

    static int Start(Thing thing, float time, Step step, float pauseBefore = 0, float pauseAfter = 0);
    engine::Routine Run(int id, Thing thing, float time, Step step, float pauseBefore, float pauseAfter);
    /// Whether the tween was stopped or its object is gone; if so, raises the event for it.
    bool HasEnded(int id, const Thing& thing);
    int generateUniqueID();

    std::set<int> usedID;
    std::set<int> stopID;
    int newIDCounter = 0;
};
}
