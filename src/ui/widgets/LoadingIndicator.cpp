/*
 * Shows and hides an activity indicator with one animation, played forwards to appear and in
 * reverse to vanish. The static calls find the instance in the current world and do nothing if
 * there is none or it is already in the wanted state. Either direction can interrupt the other:
 * TurnBack supplies the time to go on from.
 */
#include "LoadingIndicator.h"

#include "engine/object/World.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::UI
{
namespace
{
const Registered<LoadingIndicator> registered;
}

void LoadingIndicator::Describe(Fields<LoadingIndicator>& fields)
{
    fields.Add<&LoadingIndicator::visibilityAnimation, &LoadingIndicator::indicatorAnimations, &LoadingIndicator::graphicsObjects>();
}

Handle<LoadingIndicator> LoadingIndicator::Instance() { return World::Current().Find<LoadingIndicator>(); }

void LoadingIndicator::ShowActivityView()
{
    if (const Handle<LoadingIndicator> indicator = Instance(); indicator && !indicator->isVisible)
        indicator->Show();
}

void LoadingIndicator::HideActivityView()
{
    if (const Handle<LoadingIndicator> indicator = Instance(); indicator && indicator->isVisible)
        indicator->Hide();
}

void LoadingIndicator::OnStart() { SetGraphics(false); }

void LoadingIndicator::SetGraphics(bool isShown)
{
    for (const Handle<SceneObject>& graphics : graphicsObjects)
        graphics->SetActive(isShown);
}

/// Stops a running animation. Returns the start time from which the reverse direction continues at the same pose.
float LoadingIndicator::TurnBack()
{
    if (!visibilityAnimation->IsPlaying())
        return 0;
    visibilityAnimation->Stop();
    // Otherwise the callback of an interrupted Hide would run when the showing animation ends, and
    // switch the graphics off.
    visibilityAnimation->AnimationFinished.Remove(hidden);
    // Mirrors the time: stopped at 0.3 of an animation lasting 1, the other direction starts at
    // 0.7.
    return std::max(0.0f, visibilityAnimation->animationTime - visibilityAnimation->CurrentTime());
}

void LoadingIndicator::Show()
{
    isVisible = true;
    SetGraphics(true);
    visibilityAnimation->Play(TurnBack());
    for (const Handle<StageObjectAnimation>& animation : indicatorAnimations)
        animation->Play(animation->CurrentTime());
}

void LoadingIndicator::Hide()
{
    isVisible = false;
    visibilityAnimation->PlayReverse(TurnBack());
    hidden = Once(visibilityAnimation->AnimationFinished, [this] { HandleHidden(); });
}

void LoadingIndicator::HandleHidden()
{
    // The indicator animations run on through the vanishing and stop only here, once nothing more
    // is to be seen.
    for (const Handle<StageObjectAnimation>& animation : indicatorAnimations)
        animation->Stop();
    SetGraphics(false);
}
}
