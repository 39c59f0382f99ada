/*
 * Fits a bubble's border to its text, slides it into view and takes it out again after a while. A
 * single routine does the timed hiding, so whatever shows or hides the bubble stops that routine
 * first.
 */
#include "MessageBubble.h"

#include "engine/sprite/Frame.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/TextSprite.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MessageBubble> registered;
}

void MessageBubble::Describe(Fields<MessageBubble>& fields)
{
    fields.Add<&MessageBubble::border, &MessageBubble::font, &MessageBubble::offscreenAnimation, &MessageBubble::idleAnimation,
               &MessageBubble::margin>();
}

void MessageBubble::DisplayMessage(const std::string& text, float duration)
{
    font->SetText(text);
    const Rect size = font->LocalRect();
    // Border sizes are ten times the text's units: text 3 wide with a margin of 4 gives 34, and
    // the hit box below gets 3.4.
    border->SetWidth(size.width * 10 + margin.x);
    border->SetHeight(size.height * 10 + margin.y);
    if (const Handle<HitBox> box = offscreenAnimation->Get<HitBox>())
        box->size = {border->Width() / 10, border->Height() / 10, 0};
    // Otherwise the timer of an earlier message would hide this one too soon.
    StopRoutines();
    offscreenAnimation->Play();
    idleAnimation->Play();
    StartRoutine(Display(duration));
}

Routine MessageBubble::Display(float duration)
{
    // The time for sliding in is added, so with an animation of 0.5 and a duration of 3 the bubble
    // starts to leave after 3.5 seconds.
    co_await GameSeconds(duration + offscreenAnimation->animationTime);
    offscreenAnimation->PlayReverse();
    idleAnimation->Stop();
}

void MessageBubble::HideMessage()
{
    StopRoutines();
    idleAnimation->Stop();
    offscreenAnimation->PlayReverse();
}

void MessageBubble::HideMessageImmediate()
{
    StopRoutines();
    for (const Handle<StageObjectAnimation>& animation : {offscreenAnimation, idleAnimation})
    {
        animation->Stop();
        animation->Rewind();
    }
}
}
