/*
 * Runs tweens as routines on one shared component. The public functions fix the start value, wrap
 * the change in a step function and pass it to Start, which reserves a number, starts Run and
 * returns the number. Run feeds the step a progress that ends at 1, frees the number and raises
 * the finish event. Stopping is cooperative: StopTasklet marks the number, and Run acts on the
 * mark after its next wait. Steps use the object without checking it, so Run has to check it after
 * each wait.
 */
#include "AnimMaster.h"

#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

#include <numbers>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<AnimMaster> registered;

template <class T>
auto Straight(T from, T to, auto set)
{
    return [=](float part) { set(Lerp(from, to, part)); };
}

// The sine is 0 at the start, 1 halfway and practically 0 at the end. With a deviation of 2 the
// object is 1 unit aside at part 1/6 and 2 units aside at part 1/2. The direction is normalized,
// so its length has no influence.
auto Arc(Vector3 from, Vector3 to, float deviation, Vector3 direction, auto set)
{
    const Vector3 aside = Normalized(direction) * deviation;
    return [=](float part) { set(Lerp(from, to, part) + aside * std::sin(part * std::numbers::pi_v<float>)); };
}

auto Place(AnimMaster::Thing thing)
{
    return [thing](const Vector3& value) { thing->SetPosition(value); };
}

auto LocalPlace(AnimMaster::Thing thing)
{
    return [thing](const Vector3& value) { thing->SetLocalPosition(value); };
}
}

Handle<AnimMaster> AnimMaster::Instance() { return World::Current().Only<AnimMaster>(); }

int AnimMaster::generateUniqueID()
{
    // insert() reports failure for a number still in use, and the loop then tries the next one.
    // The first number handed out is 1.
    while (!usedID.insert(++newIDCounter).second)
        ;
    return newIDCounter;
}

int AnimMaster::Start(Thing thing, float time, Step step, float pauseBefore, float pauseAfter)
{
    const Handle<AnimMaster> master = Instance();
    const int id = master->generateUniqueID();
    master->StartRoutine(master->Run(id, std::move(thing), time, std::move(step), pauseBefore, pauseAfter));
    return id;
}

// Not a pure query: when it returns true the number is already freed and the event raised, so Run
// must return at once. If the object is gone and the tween was stopped as well, the event for the
// missing object is the one raised.
bool AnimMaster::HasEnded(int id, const Thing& thing)
{
    const bool isStopped = stopID.contains(id);
    if (thing && !isStopped)
        return false;
    // Freed before the event, so a listener that asks TaskletStillAlive gets false.
    usedID.erase(id);
    stopID.erase(id);
    (thing ? interruptAnimationEvent : animatedObjectIsNullEvent).Raise(id);
    return true;
}

Routine AnimMaster::Run(int id, Thing thing, float time, Step step, float pauseBefore, float pauseAfter)
{
    if (pauseBefore > 0)
    {
        co_await GameSeconds(pauseBefore);
        if (HasEnded(id, thing))
            co_return;
    }
    // Taken after the pause, so that the pause doesn't count as progress.
    const float start = GameTime().RealNow();
    while (GameTime().RealNow() - start < time)
    {
        co_await EndOfFrame();
        if (HasEnded(id, thing))
            co_return;
        // The loop condition was tested before the wait, so the time may have run out since: with
        // a time of 0.5 and 0.6 seconds passed the quotient is 1.2 and is capped at 1.
        step(std::min((GameTime().RealNow() - start) / time, 1.0f));
    }
    if (pauseAfter > 0)
    {
        co_await GameSeconds(pauseAfter);
        if (HasEnded(id, thing))
            co_return;
    }
    // Covers a time of zero or less, where the loop never runs, and sets the end value again after
    // a closing pause. A step can therefore be called twice with 1 and must give the same result
    // both times.
    step(1);
    usedID.erase(id);
    stopAnimationEvent.Raise(id);
}

void AnimMaster::StopTasklet(int id)
{
    const Handle<AnimMaster> master = Instance();
    // Numbers not in use are ignored. Otherwise the mark of a finished tween would stay in stopID,
    // as nothing would remove it.
    if (master->usedID.contains(id))
        master->stopID.insert(id);
}

bool AnimMaster::TaskletStillAlive(int id)
{
    const Handle<AnimMaster> master = Instance();
    // False as soon as a stop is requested, even though the interrupt event comes later.
    return master->usedID.contains(id) && !master->stopID.contains(id);
}

int AnimMaster::ChangeAlphaTo(Thing thing, float toAlpha, float time)
{
    // The whole colour is captured here, so the steps also write back the red, green and blue of
    // this moment and override changes made to them meanwhile.
    const Color color = thing->Get<Renderer>()->Material().Color();
    return Start(thing, time,
                 Straight(color.a, toAlpha, [=](float alpha) { thing->Get<Renderer>()->Material().SetColor(color.WithAlpha(alpha)); }));
}

int AnimMaster::ChangeAlphaTo(Thing thing, float fromAlpha, float toAlpha, float time)
{
    Material& material = thing->Get<Renderer>()->Material();
    // Applied at once; the overload called next reads it back as its start value.
    material.SetColor(material.Color().WithAlpha(fromAlpha));
    return ChangeAlphaTo(thing, toAlpha, time);
}

int AnimMaster::ChangeCameraOrtographicSize(Handle<Camera> camera, float toSize, float time)
{
    // No tween is started, and passing the −1 to StopTasklet does nothing.
    if (!camera->orthographic)
        return -1;
    return Start(&camera->Object(), time, Straight(camera->orthographicSize, toSize, [=](float size) { camera->orthographicSize = size; }));
}

int AnimMaster::ChangeCameraOrtographicSize(Handle<Camera> camera, float fromSize, float toSize, float time)
{
    if (camera->orthographic)
        camera->orthographicSize = fromSize;
    return ChangeCameraOrtographicSize(camera, toSize, time);
}

int AnimMaster::ScaleTo(Thing thing, Vector3 toScale, float time) { return ScaleFromTo(thing, thing->LocalScale(), toScale, time); }

int AnimMaster::ScaleFromTo(Thing thing, Vector3 fromScale, Vector3 toScale, float time)
{
    // Set right away, because the first step comes no earlier than the end of a frame.
    thing->SetLocalScale(fromScale);
    return Start(thing, time, Straight(fromScale, toScale, [=](const Vector3& scale) { thing->SetLocalScale(scale); }));
}

int AnimMaster::MoveTo(Thing thing, Vector3 toPosition, float time) { return MoveFromTo(thing, thing->Position(), toPosition, time); }

int AnimMaster::MoveTo(Thing thing, Vector3 toPosition, float time, float wait, bool waitOnStart)
{
    // The object may have been moved during the pause.
    const auto move = [=, from = std::optional<Vector3>()](float part) mutable {
        if (!from)
            from = thing->Position();
        thing->SetPosition(Lerp(*from, toPosition, part));
    };
    // With a time of 3 and a wait of 1 the move itself takes 2 seconds. If the wait is as long as
    // the time or longer, the object jumps to the target in Run's final step.
    return Start(thing, time - wait, move, waitOnStart ? wait : 0, waitOnStart ? 0 : wait);
}

int AnimMaster::MoveFromTo(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time)
{
    thing->SetPosition(fromPosition);
    return Start(thing, time, Straight(fromPosition, toPosition, Place(thing)));
}

int AnimMaster::MoveLocalTo(Thing thing, Vector3 toPosition, float time)
{
    return MoveLocalFromTo(thing, thing->LocalPosition(), toPosition, time);
}

int AnimMaster::MoveLocalFromTo(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time)
{
    thing->SetLocalPosition(fromPosition);
    return Start(thing, time, Straight(fromPosition, toPosition, LocalPlace(thing)));
}

int AnimMaster::CurveMove(Thing thing, Vector3 toPosition, float time, float deviation, Vector3 direction)
{
    return CurveMove(thing, thing->Position(), toPosition, time, deviation, direction);
}

int AnimMaster::CurveMove(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time, float deviation, Vector3 direction)
{
    thing->SetPosition(fromPosition);
    return Start(thing, time, Arc(fromPosition, toPosition, deviation, direction, Place(thing)));
}

int AnimMaster::CurveLocalMove(Thing thing, Vector3 toPosition, float time, float deviation, Vector3 direction)
{
    return CurveLocalMove(thing, thing->LocalPosition(), toPosition, time, deviation, direction);
}

int AnimMaster::CurveLocalMove(Thing thing, Vector3 fromPosition, Vector3 toPosition, float time, float deviation, Vector3 direction)
{
    thing->SetLocalPosition(fromPosition);
    return Start(thing, time, Arc(fromPosition, toPosition, deviation, direction, LocalPlace(thing)));
}

int AnimMaster::Rotate(Thing thing, Quaternion toRotation, float time) { return Rotate(thing, thing->LocalRotation(), toRotation, time); }

int AnimMaster::Rotate(Thing thing, Quaternion fromRotation, Quaternion toRotation, float time)
{
    thing->SetLocalRotation(fromRotation);
    // At part 1 the given rotation is set as it is instead of a normalized blend.
    return Start(thing, time, [=](float part) { thing->SetLocalRotation(part < 1 ? Nlerp(fromRotation, toRotation, part) : toRotation); });
}

int AnimMaster::RotateTowardsToPoint(Thing thing, Vector3 axis, Vector3 relativePoint, float angle, float time)
{
    return Start(thing, time, [=, turned = 0.0f](float part) mutable {
        // Adds up small turns: 90 degrees in 1 second with a frame of 0.02 seconds gives 1.8
        // degrees. The step at part 1 turns whatever is left, and a second call with 1 then turns
        // by 0.
        const float step = part < 1 ? World::Current().Clock().Delta() / time * angle : angle - turned;
        turned += step;
        const Quaternion turn = Quaternion::AngleAxis(step, axis);
        // Turns the offset from the point, then the object itself by the same amount, so it keeps
        // the same side towards the point. Both start from the current values, so movement from
        // elsewhere is kept.
        thing->SetPosition(relativePoint + turn * (thing->Position() - relativePoint));
        thing->SetRotation(turn * thing->Rotation());
    });
}
}
