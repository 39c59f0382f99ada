#pragma once

#include "ui/input/Button.h"

namespace Trevalo
{
/// A button that stays on or off; it looks pressed while it is on.
class SwitchButton : public Button
{
public:
    bool defaultState = false;

    engine::Event<SwitchButton&> Init;
    engine::Event<bool, SwitchButton&> StateChange;

    static void Describe(engine::Fields<SwitchButton>& fields);

    bool State() const { return state; }
    void SetState(bool value);
    void SetStateWithoutEvent(bool value);
    virtual void SetButtonVisualState();

    // Its look follows the state, not the finger.
    void AnimateDown() override {}
    void AnimateUp() override {}
    void AnimateCancel() override {}

protected:
    virtual void OnInit() { Init.Raise(*this); }
    virtual void OnStateChange();
    void OnStart() override;
    void OnEnable() override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;

private:
    bool state = false;
    bool telling = false;
    bool changedMeanwhile = false;
};
}
