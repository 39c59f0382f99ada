#pragma once

#include "GUIMember.h"

namespace Trevalo
{
class StageObjectAnimation;

enum class ButtonAnimationType
{
    StageObjectAnimation = 0, ///< plays while it is pressed
    StageObjectEnabling = 1,  ///< one object for up, one for down
    None = 2,
};
void Describe(engine::Names<ButtonAnimationType>& names);

enum class ButtonState
{
    Up = 0,
    Down = 1,
};

/// Raises events for presses and releases, and shows them. What a press does is up to the ButtonCommands on its object.
class Button : public GUIMember
{
public:
    struct StateObjects
    {
        engine::Handle<engine::SceneObject> stateUp;
        engine::Handle<engine::SceneObject> stateDown;
        static void Describe(engine::Fields<StateObjects>& fields);
    };

    ButtonAnimationType buttonAnimationType = ButtonAnimationType::StageObjectAnimation;
    engine::Handle<StageObjectAnimation> stageObjectAnimation;
    StateObjects buttonStates;

    static inline engine::Event<> Pressed; ///< any button whose ButtonDown has listeners

    engine::Event<Button&> ButtonUp, ButtonDown, ButtonCancel;
    engine::Event<> ChosenByKeys; ///< selected with the arrow keys or a gamepad

    static void Describe(engine::Fields<Button>& fields);

    ButtonState State() const { return buttonState; }

    virtual void AnimateDown();
    virtual void AnimateUp();
    virtual void AnimateCancel();

protected:
    virtual void OnButtonUp();
    virtual void OnButtonDown();
    virtual void OnButtonCancel() { ButtonCancel.Raise(*this); }

    void OnStart() override;
    void OnEnable() override;
    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override;

    void EnableState(bool isButtonDown);

private:
    void HandleAnimationFinished();

    ButtonState buttonState = ButtonState::Up;
};
}
