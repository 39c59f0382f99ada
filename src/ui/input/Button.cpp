/*
 * Turns the touch callbacks of a surface into button events and a picture of the pressed state.
 * Each callback records the state, then animates, then calls an overridable hook that raises the
 * event, so listeners already see the new state. The picture is either a pair of objects switched
 * in turn, or an animation played on press and rewound on release. A release during the animation
 * leaves the rewind to the handler of its end, which goes by the recorded state.
 */
#include "Button.h"

#include "ui/tweens/StageObjectAnimation.h"

namespace Trevalo
{
namespace
{
const engine::Registered<Button> registered;
}

void Describe(engine::Names<ButtonAnimationType>& names)
{
    names.Add<ButtonAnimationType::StageObjectAnimation, ButtonAnimationType::StageObjectEnabling, ButtonAnimationType::None>();
}

void Button::StateObjects::Describe(engine::Fields<StateObjects>& fields)
{
    fields.Add<&StateObjects::stateUp, &StateObjects::stateDown>();
}

void Button::Describe(engine::Fields<Button>& fields)
{
    fields.Base<TouchSurface>().Add<&Button::buttonAnimationType, &Button::stageObjectAnimation, &Button::buttonStates>();
}

void Button::OnStart()
{
    GUIMember::OnStart();
    if (buttonAnimationType == ButtonAnimationType::StageObjectEnabling)
        EnableState(false);
    else if (buttonAnimationType == ButtonAnimationType::StageObjectAnimation && stageObjectAnimation)
        On(stageObjectAnimation->AnimationFinished, [this] { HandleAnimationFinished(); });
}

void Button::OnEnable()
{
    // Clears a pressed picture that may remain from before the object was disabled.
    AnimateCancel();
    GUIMember::OnEnable();
    if (buttonAnimationType == ButtonAnimationType::StageObjectEnabling)
        EnableState(false);
}

void Button::HandleColliderTouchDown(ObserverTouch&)
{
    buttonState = ButtonState::Down;
    // Only the animation depends on the object being active; the hook below runs either way.
    if (Object().IsActive())
        AnimateDown();
    OnButtonDown();
}

void Button::HandleColliderTouchUp(ObserverTouch&)
{
    buttonState = ButtonState::Up;
    AnimateUp();
    OnButtonUp();
}

void Button::HandleColliderTouchCancel(ObserverTouch&)
{
    buttonState = ButtonState::Up;
    AnimateCancel();
    OnButtonCancel();
}

void Button::OnButtonUp()
{
    // A disabled button still gets its picture back on release, but raises no event.
    if (IsEnabled())
        ButtonUp.Raise(*this);
}

void Button::OnButtonDown()
{
    if (ButtonDown.IsEmpty())
        return;
    // The shared event comes first, so its listeners run before those of this button.
    Pressed.Raise();
    ButtonDown.Raise(*this);
}

void Button::EnableState(bool isButtonDown)
{
    // Either object may be missing; the other is still switched.
    if (buttonStates.stateUp)
        buttonStates.stateUp->SetActive(!isButtonDown);
    if (buttonStates.stateDown)
        buttonStates.stateDown->SetActive(isButtonDown);
}

void Button::AnimateDown()
{
    if (buttonAnimationType == ButtonAnimationType::StageObjectEnabling)
        EnableState(true);
    else if (buttonAnimationType == ButtonAnimationType::StageObjectAnimation && stageObjectAnimation && !stageObjectAnimation->IsPlaying())
        stageObjectAnimation->Play();
}

void Button::AnimateUp()
{
    // A press animation that still plays is rewound when it has finished.
    if (buttonAnimationType == ButtonAnimationType::StageObjectEnabling || (stageObjectAnimation && !stageObjectAnimation->IsPlaying()))
        AnimateCancel();
}

void Button::AnimateCancel()
{
    if (buttonAnimationType == ButtonAnimationType::StageObjectEnabling)
        EnableState(false);
    else if (buttonAnimationType == ButtonAnimationType::StageObjectAnimation && stageObjectAnimation &&
             stageObjectAnimation->StartValuesInitialized())
    {
        // Reached only once the start values exist, as rewinding goes back to them.
        stageObjectAnimation->Stop();
        stageObjectAnimation->Rewind();
    }
}

void Button::HandleAnimationFinished()
{
    // If the button is still held, the animation stays at its end, and AnimateUp rewinds it on
    // release.
    if (buttonState == ButtonState::Up)
        stageObjectAnimation->Rewind();
}
}
