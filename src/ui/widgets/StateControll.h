#pragma once

#include "ui/input/TouchSurface.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// A lever with several positions, stepped by a slide or a tap along one axis of the screen.
class StateControll : public TouchSurface
{
public:
    enum class Axis
    {
        x = 0,
        y = 1,
        z = 2,
    };

    int minState = 0;
    int maxState = 1;
    Axis axis = Axis::y;
    int defaultState = 0;
    bool allowRotateState = false;  ///< wraps around at the ends
    float minimumSlideDistance = 5; ///< pixels; less is a tap

    engine::Event<int, int> StateChange; ///< the new state and the previous one

    static void Describe(engine::Fields<StateControll>& fields);

    int State() const { return state; }
    int LastState() const { return lastState; }
    void SetState(int value) { state = value; }
    void SetLastState(int value) { lastState = value; }
    void IncreaseState() { Step(1); }
    void DecreaseState() { Step(-1); }
    void ResetState();
    virtual void SetStateWithoutEvent(int value);
    /// In screen pixels.
    engine::Vector3 GetRelativePosition() const;

protected:
    virtual void OnStateChange() { StateChange.Raise(state, lastState); }
    void OnStart() override;
    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch& touch) override;

private:
    void Step(int by);
    void Decide(const ObserverTouch& touch);

    engine::Handle<engine::Camera> cam;
    engine::Vector3 touchDownPosition;
    bool wasMoving = false; ///< the drag has already changed the state
    int state = 0;
    int lastState = 0;
};
void Describe(engine::Names<StateControll::Axis>& names);
}
