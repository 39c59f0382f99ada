/*
 * Connects a hit box's touch target to the dispatcher: it registers itself as a client when it
 * starts and deregisters when it is destroyed. Focus changes are recorded here too, before they
 * are announced.
 */
#include "ObserverCollider.h"

#include "DragObserver.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ObserverCollider> registered;
}

void ObserverCollider::Describe(engine::Fields<ObserverCollider>& fields)
{
    fields.Add<&ObserverCollider::cancelOnExitCollider, &ObserverCollider::isMultitouch, &ObserverCollider::multiColliderTouch>();
}

void ObserverCollider::OnFocusOn(ObserverTouch& touch)
{
    // Set before the event is raised, so that handlers which ask HasFocus get the new state.
    hasFocus = true;
    FocusOn.Raise(touch);
}

void ObserverCollider::OnFocusOff(ObserverTouch& touch)
{
    hasFocus = false;
    FocusOff.Raise(touch);
}

void ObserverCollider::OnStart()
{
    // Covers a dispatcher that loads after this collider; the check below covers one that exists
    // already. Both may happen, as AddClient ignores a client that it has.
    On(DragObserver::InstanceLoaded, [this] { DragObserver::Instance()->AddClient(this); });
    if (const engine::Handle<DragObserver> observer = DragObserver::Instance())
        observer->AddClient(this);
}

void ObserverCollider::OnDestroy()
{
    if (const engine::Handle<DragObserver> observer = DragObserver::Current())
        observer->RemoveClient(this);
}
}
