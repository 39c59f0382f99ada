/*
 * Turns a key into touches on a button. OnUpdate acts on a key press only if IsMeant and IsInReach
 * agree, asks the question first if there is one, and then sends the touch down and, at once or on
 * release, the touch up.
 */
#include "EnterKey.h"

#include "ControllerMenuSupportAgent.h"
#include "engine/input/InputSource.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<EnterKey> registered;
constexpr float timeToAnswer = 4; ///< seconds
}

std::optional<Vector3> PlaceToPress(const ObserverCollider& button)
{
    const Handle<DragObserver> fingers = DragObserver::Current();
    if (!fingers || fingers->IsBlocked())
        return {};
    const Handle<HitBox> box = button.Get<HitBox>();
    const Bounds bounds = box ? box->WorldBounds() : Bounds{button.Position(), {}};
    // The centre is tried first, then points at 80 % of the half size, so a button with a covered
    // middle still counts. With its centre at x = 10 and a half width of 5, those are x = 6 and
    // 14.
    for (const Vector2 part : {Vector2{0, 0}, Vector2{-0.8f, 0}, Vector2{0.8f, 0}, Vector2{0, 0.8f}, Vector2{0, -0.8f}})
    {
        const Vector3 place = fingers->Cam->WorldToScreen(bounds.center + Vector3{part.x * bounds.extents.x, part.y * bounds.extents.y, 0});
        const bool isOnScreen =
            place.x >= 0 && place.y >= 0 && place.x < float(Screen::Current().width) && place.y < float(Screen::Current().height);
        if (isOnScreen && fingers->HitTest(place) == &button)
            return place;
    }
    return {};
}

void EnterKey::Describe(Fields<EnterKey>& fields) { fields.Add<&EnterKey::key, &EnterKey::isKeptDown, &EnterKey::question>(); }

bool EnterKey::IsInReach() const
{
    const Handle<ObserverCollider> target = FindAbove<ObserverCollider>();
    return target && PlaceToPress(*target);
}

bool EnterKey::IsMeant() const
{
    const Handle<ObserverCollider> chosen = ControllerMenuSupport::ControllerMenuSupportAgent::Instance().Selected();
    return key != Key::Return || !chosen || chosen == FindAbove<ObserverCollider>();
}

void EnterKey::OnDisable()
{
    // Otherwise the button would get the end of an old touch once the component is enabled again.
    isPressed = false;
    if (question)
        question->SetActive(false);
}

Routine EnterKey::Ask()
{
    question->SetActive(true);
    // Real time, so the question also goes away while the game's time stands still.
    co_await RealSeconds(timeToAnswer);
    question->SetActive(false);
}

void EnterKey::OnUpdate()
{
    const bool isPressing = Input().WentDown(key) && IsMeant() && IsInReach();
    if (!isPressing && !isPressed)
        return;
    // The first press only shows the question; a press while it is shown passes on to the button.
    if (isPressing && question && !question->IsActive())
    {
        StartRoutine(Ask(), "ask");
        return;
    }
    ObserverTouch finger(-1, *DragObserver::Instance());
    ObserverCollider& target = *FindAbove<ObserverCollider>();
    if (isPressing)
        target.OnTouchDown(finger);
    // With isKeptDown the touch goes down and up in the same update. Otherwise it stays down until
    // the key is released, and is cancelled if the button is out of reach by then.
    isPressed = !isKeptDown && Input().IsHeld(key);
    if (!isPressed)
        IsInReach() ? target.OnTouchUp(finger) : target.OnTouchCancel(finger);
}
}
