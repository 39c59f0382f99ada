/*
 * Holds the state of one finger and the calls that drive it. BeginTouch comes first and fills the
 * slot, MoveTouch may follow any number of times, and EndTouch or CancelTouch frees it. Positions
 * are kept in pixels and in world units, the latter converted by the dispatcher's camera.
 */
#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/object/Handle.h"
#include "engine/sprite/HitBox.h"

namespace engine
{
struct Touch;
}

namespace Trevalo
{
class TouchDispatcher;
class ObserverCollider;

enum class FingerState
{
    Disabled = -1,
    Idle = 0,
    FingerDown = 1,
    Ended = 2,
    FingerMove = 3,
    Canceled = 4,
};

/// One finger on the screen. The dispatcher reuses a fixed number of these, so handlers mustn't keep them beyond the event.
class ObserverTouch
{
public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    ObserverTouch(int touchId, TouchDispatcher& observer) : touchId(touchId), observer(&observer) {}

    // True from BeginTouch until the touch has ended or been cancelled. While false, the other
    // fields are leftovers of an earlier finger.
    bool running = false;
    int fingerId = 0;
    int systemTouchId = 0; ///< index in this frame's list of touches; −1: ended by the dispatcher
    // Index in the dispatcher's MultiTouches; only meaningful while multiTouch is set.
    int multiTouchId = 0;
    // Index of this slot in the dispatcher's Touches, or −1 for a touch that isn't in the list.
    // The finger's own number is fingerId.
    const int touchId;
    Vector3 startPosition; ///< pixels
    Vector3 position;
    Vector2 startWorldPosition;
    Vector2 worldPosition;
    // Movement since the previous position that was passed in; zero at touch down.
    Vector2 deltaWorldPosition;
    engine::Handle<ObserverCollider> touchCollider;
    FingerState currentState = FingerState::Idle;
    bool multiTouch = false;
    // If false, a grouped touch isn't reported to its target, and a release cancels the target
    // instead of pressing it.
    bool sendMessagesWhileMultiTouch = true;
    bool allowManyTouches = false;
    TouchDispatcher* const observer;
    // Passed in at touch down; moves don't update it.
    engine::HitBox::Hit hit;
    bool isWithinCollider = true;
    void* userData = nullptr;

    bool SendMessage() const;

    void BeginTouch(int finger, int systemTouch, const Vector3& startPos, engine::Handle<ObserverCollider> target,
                    const engine::HitBox::Hit& where);
    void MoveTouch(int systemTouch, const Vector3& pos);
    void EndTouch(int systemTouch, const Vector3& pos, bool withinCollider = true);
    void CancelTouch(int systemTouch, const Vector3& pos);

private:
    using Handler = void (ObserverCollider::*)(ObserverTouch&);
    using FreeHandler = void (TouchDispatcher::*)(ObserverTouch&);

    void MoveWorldPosition(const Vector3& pos);
    void Send(bool sends, Handler toTarget, FreeHandler toObserver);
    void TellGroup(bool starts = false);
};
}
