/*
 * Carries one finger through its life and decides who hears of it. Each step stores the new
 * position, then notifies either the target collider or the dispatcher's events for free touches,
 * and last the group that the touch belongs to. The state left by one step steers the next: the
 * first move after touch down is a begin, later ones are moves, and a release ends a move only if
 * there was one.
 */
#include "ObserverTouch.h"

#include "ObserverCollider.h"
#include "TouchDispatcher.h"
#include "engine/render/Camera.h"

namespace Trevalo
{
bool ObserverTouch::SendMessage() const { return !(multiTouch && !sendMessagesWhileMultiTouch) && !observer->IsBlocked(); }

void ObserverTouch::MoveWorldPosition(const Vector3& pos)
{
    const Vector3 world = observer->Cam->ScreenToWorld(pos);
    deltaWorldPosition = Vector2{world.x, world.y} - worldPosition;
    worldPosition = {world.x, world.y};
}

void ObserverTouch::Send(bool sends, Handler toTarget, FreeHandler toObserver)
{
    // An event that the target may not get isn't dropped, but goes to the dispatcher. The call
    // through the member pointer still reaches overrides in derived colliders.
    if (touchCollider && sends)
        (touchCollider.Get()->*toTarget)(*this);
    else
        (observer->*toObserver)(*this);
}

void ObserverTouch::TellGroup(bool starts)
{
    if (!multiTouch)
        return;
    ObserverMultiTouch& group = observer->MultiTouches[multiTouchId];
    starts ? group.BeginMultiTouch(touchId) : group.MultiTouch(touchId);
}

void ObserverTouch::BeginTouch(int finger, int systemTouch, const Vector3& startPos, engine::Handle<ObserverCollider> target,
                               const engine::HitBox::Hit& where)
{
    running = true;
    allowManyTouches = false;
    fingerId = finger;
    systemTouchId = systemTouch;
    currentState = FingerState::FingerDown;
    touchCollider = target;
    startPosition = position = startPos;
    // Slots are reused, so membership in an earlier finger's group has to be cleared.
    multiTouch = false;
    sendMessagesWhileMultiTouch = true;
    hit = where;
    isWithinCollider = true;
    MoveWorldPosition(startPos);
    startWorldPosition = worldPosition;
    // MoveWorldPosition has just measured the distance from where this slot's previous finger
    // ended, which means nothing for the new one.
    deltaWorldPosition = {};
    if (observer->DispatchDelegate)
        observer->DispatchDelegate();
    Send(SendMessage(), &ObserverCollider::OnTouchDown, &TouchDispatcher::OnNCTouchDown);
    // The touch began ungrouped, so this has an effect only if a handler called above has put it
    // into a group.
    TellGroup(true);
}

void ObserverTouch::MoveTouch(int systemTouch, const Vector3& pos)
{
    systemTouchId = systemTouch;
    position = pos;
    MoveWorldPosition(pos);
    if (currentState == FingerState::FingerMove)
        Send(SendMessage(), &ObserverCollider::OnMoving, &TouchDispatcher::OnNCMoving);
    else
    {
        currentState = FingerState::FingerMove;
        Send(SendMessage(), &ObserverCollider::OnBeginMove, &TouchDispatcher::OnNCBeginMove);
    }
    TellGroup();
}

void ObserverTouch::EndTouch(int systemTouch, const Vector3& pos, bool withinCollider)
{
    systemTouchId = systemTouch;
    position = pos;
    isWithinCollider = withinCollider;
    MoveWorldPosition(pos);
    // Taken once, before any handler runs. If the handler of OnEndMove blocks touches, the release
    // still completes.
    const bool sends = SendMessage();
    const bool hadMoved = currentState == FingerState::FingerMove;
    if (touchCollider)
    {
        if (hadMoved && sends)
            touchCollider->OnEndMove(*this);
        // The handler may have destroyed the target. A target that was hidden under the finger isn't pressed.
        const bool completes =
            sends && touchCollider && touchCollider->IsActiveAndEnabled() && (withinCollider || !touchCollider->cancelOnExitCollider);
        // Set before the handlers are called, so that they can read the outcome. A finger that
        // slides off a target with cancelOnExitCollider arrives with withinCollider false, and so
        // ends as Canceled.
        currentState = completes ? FingerState::Ended : FingerState::Canceled;
        if (touchCollider)
            completes ? touchCollider->OnTouchUp(*this) : touchCollider->OnTouchCancel(*this);
    }
    else
    {
        if (hadMoved && sends)
            observer->OnNCEndMove(*this);
        if (sends)
            observer->OnNCTouchUp(*this);
        currentState = FingerState::Ended;
    }
    TellGroup();
    // The slot stays taken until everyone has been told; otherwise a touch begun by a handler
    // could overwrite it.
    running = false;
}

// Needs a target, which the caller has to check.
void ObserverTouch::CancelTouch(int systemTouch, const Vector3& pos)
{
    systemTouchId = systemTouch;
    position = pos;
    isWithinCollider = true;
    MoveWorldPosition(pos);
    // Doesn't depend on SendMessage, so the target hears of the cancel even while touches are
    // blocked.
    touchCollider->OnTouchCancel(*this);
    currentState = FingerState::Canceled;
    running = false;
}
}
