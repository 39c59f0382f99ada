// How a MenuWindow opens and closes.

#include "MenuManager.h"
#include "MenuWindow.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "ui/input/DragObserver.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <utility>

namespace Trevalo
{
bool MenuWindow::IsSequential() const
{
    return animationMode == MenuAnimationMode::ChildrenSequential || animationMode == MenuAnimationMode::ChildrenSequentialOnlyEnable;
}

// In the two modes ending in OnlyEnable the children play when the window opens, but not when it
// closes.
bool MenuWindow::MovesChildrenOnClose() const
{
    return !childAnimations.empty() &&
           (animationMode == MenuAnimationMode::ChildrenSequential || animationMode == MenuAnimationMode::ChildrenSimultaneous);
}

void MenuWindow::Lock(bool value)
{
    // Passes on changes alone. PlayMain and PlayChildren may both lock during one transition, and
    // the second call does nothing, so one release is enough.
    if (!isLockingMenu || isBlockingTouches == value)
        return;
    isBlockingTouches = value;
    DragObserver::SetBlockTouches(value);
}

void MenuWindow::Begin(MenuState state)
{
    // Set before the event, so that listeners see the window as opening or closing already.
    currentMenuState = state;
    MenuManager& manager = MenuManager::Instance();
    state == MenuState::Opening ? manager.OnMenuOpen(*this) : manager.OnMenuClose(*this);
}

void MenuWindow::Finish()
{
    // Comes first, so that an animation touched by the placement below can't call back into this
    // window.
    StopListening();
    if (currentMenuState == MenuState::Closing)
        SetDisabledPlacement(); // also after its animation, during which the screen may have grown
    Complete();
}

// Ends a transition. The lock, the flag and the state are settled before the event goes out, since
// a listener may open or close the window again from within it.
void MenuWindow::Complete()
{
    const bool opened = currentMenuState == MenuState::Opening;
    Lock(false);
    isAnimating = false;
    currentMenuState = opened ? MenuState::Open : MenuState::Closed;
    MenuManager& manager = MenuManager::Instance();
    opened ? manager.OnMenuOpened(*this) : manager.OnMenuClosed(*this);
}

void MenuWindow::OpenImmediate()
{
    // Ends a running transition with its own event first, so that starts and ends stay paired.
    StopCurrentAnimation();
    Begin(MenuState::Opening);
    // Puts the window where its move animation would have left it. Without a move it is centred on
    // the camera instead.
    if (IsAnimationMovementDefined())
        stageObjectAnimation->SetLastFrame();
    else
        ResetPlacementEnabled();
    Finish();
}

void MenuWindow::CloseImmediate()
{
    StopCurrentAnimation();
    Begin(MenuState::Closing);
    Finish();
}

void MenuWindow::Open()
{
    if (!IsAnimationPlayable() && childAnimations.empty())
        return OpenImmediate();
    // An animation that doesn't move the window, such as a fade, would otherwise play where the
    // window was put when it closed.
    if (!IsAnimationMovementDefined())
        ResetPlacementEnabled();
    StopCurrentAnimation();
    Begin(MenuState::Opening);
    const bool ownAnimation = IsAnimationPlayable();
    if (ownAnimation)
        PlayMain(false);
    if (childAnimations.empty())
        return;
    // Without an animation of its own there is nothing to wait for.
    if (!IsSequential() || !ownAnimation)
        return PlayChildren(false);
    // The children wait at their first frame until HandleMainFinished plays them.
    for (const engine::Handle<StageObjectAnimation>& child : childAnimations)
        child->Rewind();
}

void MenuWindow::Close()
{
    if (!IsAnimationPlayable() && childAnimations.empty())
        return CloseImmediate();
    StopCurrentAnimation();
    Begin(MenuState::Closing);
    // In ChildrenSequential the children leave first, and HandleChildFinished then plays the
    // window's own animation. In ChildrenSimultaneous both start here.
    if (MovesChildrenOnClose())
        PlayChildren(true);
    if (IsAnimationPlayable() && !(MovesChildrenOnClose() && IsSequential()))
        PlayMain(true);
    // Nothing was started, for example in an OnlyEnable mode when the window has no animation of
    // its own. No handler would end the closing then, so it ends here.
    if (!isAnimating)
        Finish();
}

void MenuWindow::PlayMain(bool reversed)
{
    isAnimating = isAnimatingMain = true;
    Lock(true);
    // Subscribed before playing, so that an animation that ends at once is still noticed. The
    // subscription is kept for StopListening.
    listening.push_back({stageObjectAnimation, On(stageObjectAnimation->AnimationFinished, [this] { HandleMainFinished(); })});
    stageObjectAnimation->Stop();
    reversed ? stageObjectAnimation->PlayReverse() : stageObjectAnimation->Play();
}

void MenuWindow::PlayChildren(bool reversed)
{
    isAnimating = true;
    Lock(true);
    // The full number is set before the first child plays. Counting up in the loop would let a
    // child that ends at once bring it to 0 too early.
    childrenLeft = int(childAnimations.size());
    for (const engine::Handle<StageObjectAnimation>& child : childAnimations)
    {
        listening.push_back({child, On(child->AnimationFinished, [this] { HandleChildFinished(); })});
        child->Stop();
        reversed ? child->PlayReverse() : child->Play();
    }
}

void MenuWindow::HandleMainFinished()
{
    isAnimatingMain = false;
    // Second half of a sequential opening. In the other cases the transition ends here if no child
    // is left, or else in HandleChildFinished, so whichever finishes last ends it.
    if (currentMenuState == MenuState::Opening && IsSequential() && !childAnimations.empty())
        PlayChildren(false);
    else if (childrenLeft == 0)
        Finish();
}

void MenuWindow::HandleChildFinished()
{
    // With three children the count goes 2, 1, 0, and the code below runs for the last one.
    if (--childrenLeft > 0)
        return;
    if (currentMenuState == MenuState::Opening)
        engine::Log().Info("ANIMATING CHILDREN DONE " + engine::ToText(isAnimatingMain));
    if (currentMenuState == MenuState::Closing && IsSequential() && IsAnimationPlayable())
        PlayMain(true);
    else if (!isAnimatingMain)
        Finish();
}

void MenuWindow::StopListening()
{
    for (const auto& [animation, subscription] : std::exchange(listening, {}))
        if (animation)
            animation->AnimationFinished.Remove(subscription);
}

// Cuts a transition short and treats it as done: closing a window that is still opening raises
// MenuOpened before MenuClose. Listening stops first, so that stopping the animations can't run
// the finish handlers.
void MenuWindow::StopCurrentAnimation()
{
    if (!isAnimating)
        return;
    StopListening();
    for (const engine::Handle<StageObjectAnimation>& child : childAnimations)
        child->Stop();
    if (std::exchange(isAnimatingMain, false))
        stageObjectAnimation->Stop(); // or it would bring back a window that is closed at once
    childrenLeft = 0;
    Complete(); // listeners that were told of the start are also told of the end
}
}
