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
/// Tweens that are started and forgotten: straight, in real time, each known by its number alone. Forms without a start value go from
/// where the thing is. A scene's end ends them without a word.
class AnimMaster : public engine::Component
{
public:
    using Thing = engine::Handle<engine::SceneObject>;
    using Vector3 = engine::Vector3;
    using Quaternion = engine::Quaternion;

    static inline engine::Event<int> stopAnimationEvent;        ///< it has arrived
    static inline engine::Event<int> interruptAnimationEvent;   ///< it was stopped, and left where it was
    static inline engine::Event<int> animatedObjectIsNullEvent; ///< there is nothing left to animate

    static engine::Handle<AnimMaster> Instance();

    static int ChangeAlphaTo(Thing thing, float toAlpha, float time);
    static int ChangeAlphaTo(Thing thing, float fromAlpha, float toAlpha, float time);
    /// −1 for a camera that isn't orthographic.
    static int ChangeCameraOrtographicSize(engine::Handle<engine::Camera> camera, float toSize, float time);
    static int ChangeCameraOrtographicSize(engine::Handle<engine::Camera> camera, float fromSize, float toSize, float time);
    static int ScaleTo(Thing thing, Vector3 toScale, float time);
    static int ScaleFromTo(Thing thing, Vector3 fromScale, Vector3 toScale, float time);
    static int MoveTo(Thing thing, Vector3 toPosition, float time);
    /// The time includes a pause of game time, before the way or after it.
    static int MoveTo(Thing thing, Vector3 toPosition, float time, float wait, bool waitOnStart);
    static int MoveFromTo(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time);
    static int MoveLocalTo(Thing thing, Vector3 toPosition, float time);
    static int MoveLocalFromTo(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time);
    /// In the middle of its way it is that far off the straight line.
    static int CurveMove(Thing thing, Vector3 toPosition, float time, float deviation, Vector3 direction);
    static int CurveMove(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time, float deviation, Vector3 direction);
    static int CurveLocalMove(Thing thing, Vector3 toPosition, float time, float deviation, Vector3 direction);
    static int CurveLocalMove(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time, float deviation, Vector3 direction);
    static int Rotate(Thing thing, Quaternion toRotation, float time);
    static int Rotate(Thing thing, Quaternion fromRotation, Quaternion toRotation, float time);
    /// About a line through a point of the world, by that many degrees in all. It turns in game time, and does the rest at its end.
    static int RotateTowardsToPoint(Thing thing, Vector3 axis, Vector3 relativePoint, float angle, float time);

    /// It ends with its next step.
    static void StopTasklet(int id);
    static bool TaskletStillAlive(int id);

private:
    /// Sets the property for a part of the way, from 0 to 1.
    using Step = std::function<void(float part)>;

    static int Start(Thing thing, float time, Step step, float pauseBefore = 0, float pauseAfter = 0);
    engine::Routine Run(int id, Thing thing, float time, Step step, float pauseBefore, float pauseAfter);
    /// It was stopped, or its object is gone: tells so.
    bool HasEnded(int id, const Thing& thing);
    int generateUniqueID();

    std::set<int> usedID;
    std::set<int> stopID;
    int newIDCounter = 0;
};
}
