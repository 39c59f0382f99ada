/*
 * Sizes a speech bubble to its text, plays it in and plays it out again after a time. Showing and
 * hiding stop the running routine first, so the timer of an earlier message cannot close a later
 * one.
 */
#include "MessageBubble.h"

#include "engine/sprite/Frame.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/TextSprite.h"
#include "publisher/common/support/AnchorToOtherObject.h"
#include "ui/input/ButtonCommand.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Shows a text in a speech bubble. With an AnchorToOtherObject beside this component, the bubble moves to its anchor.
class SpeakCommand : public ButtonCommand
{
public:
    Handle<MessageBubble> bubble;
    std::string text;
    float duration = 2; ///< seconds

    static void Describe(Fields<SpeakCommand>& fields)
    {
        fields.Base<ButtonCommand>().Add<&SpeakCommand::bubble, &SpeakCommand::text, &SpeakCommand::duration>();
    }

protected:
    void HandlePressed(Button&) override
    {
        const Handle<AnchorToOtherObject> anchor = Get<AnchorToOtherObject>();
        if (const Handle<SceneObject> speaker = anchor ? anchor->AnchorTransform() : nullptr)
            bubble->Object().SetPosition(speaker->Position());
        bubble->DisplayMessage(text, duration);
    }
};
const Registered<MessageBubble, SpeakCommand> registered;
}

void MessageBubble::Describe(Fields<MessageBubble>& fields)
{
    fields.Add<&MessageBubble::border, &MessageBubble::font, &MessageBubble::offscreenAnimation, &MessageBubble::idleAnimation,
               &MessageBubble::margin>();
}

void MessageBubble::DisplayMessage(const std::string& text, float duration)
{
    // The text comes first, because the size is measured from it. The border counts ten units to
    // one of the text: a text 3 wide with a margin of 4 gives a border of 34 and a hit box of 3.4.
    font->SetText(text);
    const Rect size = font->LocalRect();
    border->SetWidth(size.width * 10 + margin.x);
    border->SetHeight(size.height * 10 + margin.y);
    if (const Handle<HitBox> box = offscreenAnimation->Get<HitBox>())
        box->size = {border->Width() / 10, border->Height() / 10, 0};
    StopRoutines();
    offscreenAnimation->Play();
    idleAnimation->Play();
    StartRoutine(Display(duration));
}

Routine MessageBubble::Display(float duration)
{
    // The time for moving in is added to the duration: 2 seconds with an animation of 0.5 make a
    // wait of 2.5.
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

// Stops and rewinds both animations, so the bubble is back at the start without the reverse
// movement that HideMessage plays.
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
