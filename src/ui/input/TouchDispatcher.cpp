/*
 * Turns the input system's list of touches into events on colliders. Prepare creates a fixed set
 * of slots, and Dispatch then matches each system touch to a slot by its finger number and begins,
 * moves or ends it. A finger that begins is hit-tested, and may lose its target to the rules on
 * holding several targets at once; it then goes on as a free touch. Fingers that come down while
 * touches are blocked are remembered, and may begin later.
 */
#include "TouchDispatcher.h"

#include "ObserverCollider.h"
#include "engine/data/Log.h"
#include "engine/input/InputSource.h"
#include "engine/render/Camera.h"

#include <algorithm>
#include <set>

namespace Trevalo
{
namespace
{
engine::Vector3 PositionOf(const engine::Touch& touch) { return {touch.position.x, touch.position.y, 0}; }
}

void TouchDispatcher::Describe(engine::Fields<TouchDispatcher>& fields)
{
    fields.Add<&TouchDispatcher::LayerMask, &TouchDispatcher::Cam, &TouchDispatcher::enableMultitouch, &TouchDispatcher::RayDepth>();
}

void TouchDispatcher::Prepare()
{
    engine::Input().SetMultiTouch(enableMultitouch);
    Touches.clear();
    MultiTouches.clear();
    for (int i = 0; i < MaxTouchCount; ++i)
    {
        // Ids equal indices, which the Find functions and the groups rely on. Groups point into
        // Touches, so this list mustn't grow or be rebuilt while a group is in use.
        Touches.emplace_back(i, *this);
        MultiTouches.emplace_back(i, *this);
    }
}

void TouchDispatcher::AddClient(engine::Handle<ObserverCollider> client)
{
    // A collider may register twice, once when it starts and once when a dispatcher loads.
    if (std::ranges::find(observerClients, client) == observerClients.end())
        observerClients.push_back(client);
}

void TouchDispatcher::RemoveClient(engine::Handle<ObserverCollider> client) { std::erase(observerClients, client); }

engine::Handle<ObserverCollider> TouchDispatcher::DefaultHitTest(const Vector3& pos)
{
    // Nearest first: the camera looks along +z.
    for (const engine::HitBox::Hit& hit : engine::HitBox::CastAll(Cam->ScreenRay({pos.x, pos.y}), RayDepth, LayerMask))
    {
        const engine::Handle<ObserverCollider> target = hit.box->Get<ObserverCollider>();
        // Boxes without an enabled collider don't block the ones behind them.
        if (!target || !target->HitTest())
            continue;
        // Begin hands this to the new touch.
        lastHit = hit;
        return target;
    }
    return {};
}

template <class Test>
int TouchDispatcher::FindTouch(int after, Test test) const
{
    // The search starts behind the given index: −1 covers all slots, and 2 starts at slot 3.
    // Passing each result back in therefore walks through all matches.
    for (std::size_t i = std::size_t(after + 1); i < Touches.size(); ++i)
        if (test(Touches[i]))
            return int(i);
    return -1;
}

int TouchDispatcher::FindAvailableTouch() const
{
    return FindTouch(-1, [](const ObserverTouch& touch) { return !touch.running; });
}

int TouchDispatcher::FindObserverTouch(int fingerId) const
{
    return FindTouch(-1, [=](const ObserverTouch& touch) { return touch.running && touch.fingerId == fingerId; });
}

int TouchDispatcher::FindObserverTouch(engine::Handle<ObserverCollider> source) const
{
    // Without the check, a null source would match running touches that have no target.
    return source ? FindTouch(-1, [&](const ObserverTouch& touch) { return touch.running && touch.touchCollider == source; }) : -1;
}

int TouchDispatcher::FindObserverMultiTouch(int fingerId) const
{
    return FindTouch(-1, [=](const ObserverTouch& touch) { return touch.running && touch.multiTouch && touch.fingerId == fingerId; });
}

int TouchDispatcher::FindAvailableMultiTouch() const
{
    const auto free = std::ranges::find(MultiTouches, false, &ObserverMultiTouch::Running);
    return free == MultiTouches.end() ? -1 : free->MultiTouchId;
}

int TouchDispatcher::GetNextTouch(int startTouch) const
{
    return FindTouch(startTouch, [](const ObserverTouch& touch) { return touch.running; });
}

int TouchDispatcher::GetNextNonMultiTouch(int startTouch) const
{
    return FindTouch(startTouch, [](const ObserverTouch& touch) { return touch.running && !touch.multiTouch; });
}

int TouchDispatcher::GetActiveColliderCount() const
{
    // A lone finger can't compete with another one, so nothing counts as held.
    if (engine::Input().Touches().size() < 2)
        return 0;
    // A set, so that two fingers on one target count once: fingers on A, A and B give 2.
    std::set<const ObserverCollider*> held;
    for (const ObserverTouch& touch : Touches)
        if (touch.running && touch.touchCollider && !touch.touchCollider->multiColliderTouch)
            held.insert(touch.touchCollider.Get());
    return int(held.size());
}

void TouchDispatcher::CancelAllSingleColliderTouches()
{
    for (ObserverTouch& touch : Touches)
        if (touch.running && touch.touchCollider && !touch.touchCollider->multiColliderTouch)
            touch.CancelTouch(-1, touch.position);
}

void TouchDispatcher::EndAllTouches()
{
    // These count as releases at the last known position, so held buttons are pressed. If touches
    // are already blocked, the targets are cancelled instead.
    for (ObserverTouch& touch : Touches)
        if (touch.running)
            touch.EndTouch(-1, touch.position);
}

// Takes slot indices, as the Find functions return them. An index of −1 mustn't be passed on, as
// at() throws for it. The caller sets the delegate on the returned group.
ObserverMultiTouch* TouchDispatcher::CreateMultiTouch(const std::vector<int>& touchesIdxs)
{
    const int index = FindAvailableMultiTouch();
    if (index < 0)
        return nullptr;
    ObserverMultiTouch& group = MultiTouches[index];
    group.CreateMultiTouch();
    group.TouchCount = 0;
    for (const int id : touchesIdxs)
    {
        ObserverTouch& touch = Touches.at(id);
        touch.multiTouch = true;
        touch.multiTouchId = index;
        group.Touches.at(group.TouchCount++) = &touch;
    }
    return &group;
}

void TouchDispatcher::Dispatch()
{
    // Counted once, so touches that begin or end during the loop don't change it.
    const int activeColliders = GetActiveColliderCount();
    const std::vector<engine::Touch> touches = engine::Input().Touches();
    for (int i = 0; i < int(touches.size()); ++i)
        switch (touches[i].phase)
        {
        case engine::TouchPhase::Began:
            // The finger gets no slot now, but is noted, so that it needn't be lifted and put down
            // again after the block.
            if (IsBlocked())
                early.insert(touches[i].finger);
            else
                Begin(touches[i], i, activeColliders);
            break;
        case engine::TouchPhase::Moved:
        case engine::TouchPhase::Stationary:
            // Erasing succeeds once per finger, so a late begin is tried only in the first frame
            // after the block. Stationary counts too, because a resting finger reports no move.
            // While blocked, the finger stays noted.
            if (!IsBlocked() && early.erase(touches[i].finger) > 0)
                BeginLate(touches[i], i, activeColliders);
            else if (touches[i].phase == engine::TouchPhase::Moved)
                Move(touches[i], i);
            break;
        case engine::TouchPhase::Ended:
        case engine::TouchPhase::Cancelled: // completes like a release
            // If the finger stayed noted, a later one with the same number could begin a second
            // time after its touch down.
            early.erase(touches[i].finger);
            if (const int slot = FindObserverTouch(touches[i].finger); slot >= 0)
                Touches[slot].EndTouch(i, PositionOf(touches[i]));
            break;
        }
}

void TouchDispatcher::Move(const engine::Touch& touch, int systemTouchId)
{
    const int slot = FindObserverTouch(touch.finger);
    // The finger was ignored when it came down, or its touch has ended already, for example by
    // leaving its target.
    if (slot < 0)
        return;
    ObserverTouch& known = Touches[slot];
    const Vector3 pos = PositionOf(touch);
    // The hit test is made only for targets that cancel on exit. A stick without that flag keeps
    // its finger wherever it goes.
    const bool hasLeft =
        known.touchCollider && known.touchCollider->cancelOnExitCollider && HitTestDelegate->HitTest(pos) != known.touchCollider;
    // Leaving frees the slot, so sliding back onto the target doesn't press it again; the finger
    // has to come down anew.
    hasLeft ? known.EndTouch(systemTouchId, pos, false) : known.MoveTouch(systemTouchId, pos);
}

void TouchDispatcher::Begin(const engine::Touch& touch, int systemTouchId, int activeColliders)
{
    const Vector3 pos = PositionOf(touch);
    // A finger on a covered point, or one for which no slot is free, is ignored entirely; not even
    // the events for free touches are raised.
    const int slot = IsCovered(pos) ? -1 : FindAvailableTouch();
    if (slot < 0)
        return;
    engine::Handle<ObserverCollider> target = HitTestDelegate->HitTest(pos);
    if (target)
    {
        // A target that may be held with others takes precedence and cancels the touches on those
        // that may not. For other targets, the first one held wins: with one finger on button A, a
        // second finger on button B finds a count of 1 and becomes a free touch.
        if (target->multiColliderTouch)
            CancelAllSingleColliderTouches();
        else if (activeColliders != 0)
            target = nullptr;
        // The target may have been dropped just above, so it is checked again.
        if (target && FindObserverTouch(target) >= 0 && !target->isMultitouch)
            target = nullptr;
    }
    Touches[slot].BeginTouch(touch.finger, systemTouchId, pos, target, lastHit);
}

/// Lets a player take hold of a stick or pedal while a window is still closing: the touch begins once touches are unblocked. Buttons, which
/// act on release, are left out.
void TouchDispatcher::BeginLate(const engine::Touch& touch, int systemTouchId, int activeColliders)
{
    // Uses the finger's present position, which also becomes the start of the touch, not the point
    // where it came down.
    const engine::Handle<ObserverCollider> target = HitTestDelegate->HitTest(PositionOf(touch));
    if (target && !target->cancelOnExitCollider)
        Begin(touch, systemTouchId, activeColliders);
}

void TouchDispatcher::DebugLog() const
{
    const auto touches = std::ranges::count(Touches, true, &ObserverTouch::running);
    const auto groups = std::ranges::count(MultiTouches, true, &ObserverMultiTouch::Running);
    engine::Log().Info("Touches: " + std::to_string(touches) + "; MultiTouches: " + std::to_string(groups));
}
}
