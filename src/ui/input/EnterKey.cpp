/*
 * Lets a key act as a finger on the ObserverCollider on or above its object. A press begins only
 * if a touch at the object's place would reach that collider; the key's release then ends it as a
 * touch up, or as a cancel if the collider is out of reach by then.
 */
#include "EnterKey.h"

#include "DragObserver.h"
#include "ObserverCollider.h"
#include "engine/input/InputSource.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EnterKey> registered;
}

void EnterKey::Describe(Fields<EnterKey>& fields) { fields.Add<&EnterKey::key>(); }

bool EnterKey::IsInReach() const
{
    const Handle<DragObserver> fingers = DragObserver::Current();
    if (!fingers || fingers->IsBlocked())
        return false;
    const Vector3 place = fingers->Cam->WorldToScreen(Position());
    const bool isOnScreen =
        place.x >= 0 && place.y >= 0 && place.x < float(Screen::Current().width) && place.y < float(Screen::Current().height);
    return isOnScreen && fingers->HitTest(place) == FindAbove<ObserverCollider>();
}

void EnterKey::OnUpdate()
{
    const bool isPressing = Input().WentDown(key) && IsInReach();
    if (!isPressing && !isPressed)
        return;
    // Made anew for each call; only isPressed carries the press over to the next frame.
    ObserverTouch finger(-1, *DragObserver::Instance());
    ObserverCollider& target = *FindAbove<ObserverCollider>();
    if (isPressing)
        target.OnTouchDown(finger);
    // Read after the press, so a key no longer held by then is released in the same call.
    isPressed = Input().IsHeld(key);
    if (!isPressed)
        IsInReach() ? target.OnTouchUp(finger) : target.OnTouchCancel(finger);
}
}
