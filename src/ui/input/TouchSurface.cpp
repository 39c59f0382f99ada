/*
 * Links a component to the touch events of a collider. The collider is found at creation unless
 * one was assigned, and at start each of its touch events is bound to a virtual handler that
 * derived classes override.
 */
#include "TouchSurface.h"

#include "DragObserver.h"
#include "ObserverCollider.h"

namespace Trevalo
{
void TouchSurface::Describe(engine::Fields<TouchSurface>& fields) { fields.Add<&TouchSurface::observerCollider>(); }

void TouchSurface::OnCreate()
{
    if (!observerCollider)
        observerCollider = GetComponentCustom<ObserverCollider>();
}

void TouchSurface::OnStart()
{
    // Dereferenced without a check, so a collider has to be assigned or found by now.
    ObserverCollider& collider = *observerCollider;
    On(collider.TouchUp, &TouchSurface::HandleColliderTouchUp);
    On(collider.TouchDown, &TouchSurface::HandleColliderTouchDown);
    On(collider.TouchCancel, &TouchSurface::HandleColliderTouchCancel);
    On(collider.BeginMove, &TouchSurface::HandleColliderBeginMove);
    On(collider.Moving, &TouchSurface::HandleColliderMoving);
    On(collider.EndMove, &TouchSurface::HandleColliderEndMove);
}

void TouchSurface::Release()
{
    // This touch occupies no slot and lives only during the call. The handler is called directly,
    // so other listeners of the collider's TouchUp aren't told.
    ObserverTouch none(-1, *DragObserver::Instance());
    HandleColliderTouchUp(none);
}
}
