/*
 * Turns touches into steps of a whole-number state between minState and maxState. Touch down notes
 * where the finger landed; the end of a move, or a touch up without one, goes to Decide, which
 * picks the direction for Step. Step keeps the previous state and then raises StateChange with
 * both.
 */
#include "StateControll.h"

#include "engine/render/Camera.h"
#include "ui/input/DragObserver.h"

namespace Trevalo
{
namespace
{
const engine::Registered<StateControll> registered;
}

void Describe(engine::Names<StateControll::Axis>& names)
{
    names.Add<StateControll::Axis::x, StateControll::Axis::y, StateControll::Axis::z>();
}

void StateControll::Describe(engine::Fields<StateControll>& fields)
{
    fields.Base<TouchSurface>()
        .Add<&StateControll::minState, &StateControll::maxState, &StateControll::axis, &StateControll::defaultState,
             &StateControll::allowRotateState, &StateControll::minimumSlideDistance>();
}

void StateControll::OnStart()
{
    TouchSurface::OnStart();
    if (const engine::Handle<DragObserver> observer = DragObserver::Instance())
        cam = observer->Cam;
    ResetState();
}

void StateControll::ResetState()
{
    // Both become the default, so listeners get the same number twice.
    state = lastState = defaultState;
    OnStateChange();
}

void StateControll::SetStateWithoutEvent(int value)
{
    lastState = state;
    state = value;
}

void StateControll::Step(int by)
{
    const int end = by > 0 ? maxState : minState;
    // Multiplying by -1 turns the comparison round, so one test serves both directions: from 2
    // down to a minState of 0, -2 < 0 holds and next is 1. At 0 it fails, and next is maxState,
    // which is used only with allowRotateState.
    const int next = state * by < end * by ? state + by : by > 0 ? minState : maxState;
    if (state * by >= end * by && !allowRotateState)
        return;
    // Has to come before the new state is set, since the event reports both.
    lastState = state;
    state = next;
    OnStateChange();
}

engine::Vector3 StateControll::GetRelativePosition() const { return cam->WorldToScreen(Position()); }

void StateControll::HandleColliderTouchDown(ObserverTouch& touch)
{
    wasMoving = false;
    touchDownPosition = touch.position;
}

void StateControll::HandleColliderEndMove(ObserverTouch& touch)
{
    // Keeps a touch up that comes after the move from stepping a second time.
    wasMoving = true;
    Decide(touch);
}

void StateControll::HandleColliderTouchUp(ObserverTouch& touch)
{
    if (!wasMoving)
        Decide(touch);
}

void StateControll::Decide(const ObserverTouch& touch)
{
    // The values of Axis serve as indices into the position, y being 1.
    const float now = touch.position[int(axis)];
    const float way = now - touchDownPosition[int(axis)];
    // With a minimum of 5, a way of 3 is a tap and a way of -8 steps down. A way of 0 gets past
    // this test only if the minimum isn't positive, and then there is no direction to step in.
    if (std::abs(way) < minimumSlideDistance) // a tap: on which side of the control?
        Step(now > GetRelativePosition()[int(axis)] ? 1 : -1);
    else if (way != 0)
        Step(way > 0 ? 1 : -1);
}
}
