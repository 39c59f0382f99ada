/*
 * Tells taps from drags by the greatest distance of a finger from where it started. With
 * requirePreciseTap, a touch within movementDistanceClose stays a tap and its moves are held back;
 * beyond that, OnMoving begins a drag and cancels the press. Each touch down resets the distance
 * and isMoving, on which the later callbacks depend.
 */
#include "ExtendedObserverCollider.h"

#include "ObserverTouch.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<ExtendedObserverCollider> registered;
}

void ExtendedObserverCollider::Describe(engine::Fields<ExtendedObserverCollider>& fields)
{
    fields.Base<ObserverCollider>().Add<&ExtendedObserverCollider::requirePreciseTap, &ExtendedObserverCollider::movementDistanceClose>();
}

void ExtendedObserverCollider::MeasureDistance(const ObserverTouch& touch)
{
    // Keeps the greatest distance, so a finger that wanders off and comes back doesn't count as a
    // tap again.
    if (requirePreciseTap)
        sqrDistance = std::max(sqrDistance, engine::SquaredLength(touch.worldPosition - touch.startWorldPosition));
}

bool ExtendedObserverCollider::IsGestureTap(const ObserverTouch& touch)
{
    MeasureDistance(touch);
    // Both sides are squared: with a limit of 0.1, a distance of 0.08 compares 0.0064 with 0.01
    // and is a tap. Exactly at the limit it is a drag.
    return !requirePreciseTap || sqrDistance < movementDistanceClose * movementDistanceClose;
}

void ExtendedObserverCollider::OnTouchDown(ObserverTouch& touch)
{
    sqrDistance = 0;
    isMoving = false;
    ObserverCollider::OnTouchDown(touch);
}

void ExtendedObserverCollider::OnTouchUp(ObserverTouch& touch)
{
    if (IsGestureTap(touch))
        ObserverCollider::OnTouchUp(touch);
    else if (!isMoving) // at a low frame rate, a flick may end before a second move is reported
        OnTouchCancel(touch);
}

void ExtendedObserverCollider::OnBeginMove(ObserverTouch& touch)
{
    if (requirePreciseTap && !IsGestureTap(touch))
        ObserverCollider::OnBeginMove(touch);
}

void ExtendedObserverCollider::OnMoving(ObserverTouch& touch)
{
    if (requirePreciseTap && IsGestureTap(touch))
        return;
    if (!requirePreciseTap || isMoving)
        return ObserverCollider::OnMoving(touch);
    // From here on, moves go straight to the base, and OnTouchUp doesn't cancel the same touch
    // again.
    isMoving = true;
    ObserverCollider::OnBeginMove(touch);
    OnTouchCancel(touch);
}

void ExtendedObserverCollider::OnEndMove(ObserverTouch& touch)
{
    if (requirePreciseTap && !IsGestureTap(touch))
        ObserverCollider::OnEndMove(touch);
}
}
