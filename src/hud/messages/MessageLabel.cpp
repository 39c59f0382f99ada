/*
 * Shows one message at a time as text with an optional icon, which pops up, stays and shrinks away
 * by its vertical scale. ApplyStyle has to run before StartAnimation, which places the icon chosen
 * there. AnimationFinished is raised with the message both when the display runs out and when it
 * is stopped early.
 */
#include "MessageLabel.h"

#include "core/game/GameManager.h"
#include "engine/sprite/TextSprite.h"
#include "ui/tweens/Equations.h"
#include "ui/widgets/Label.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MessageLabel> registered;
}

void MessageLabel::Describe(Fields<MessageLabel>& fields) { fields.Add("icons", &MessageLabel::icons); }

void MessageLabel::OnCreate()
{
    SetVisible(false);
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameFinished, [this] { SetVisible(false); });
}

// Only the text is switched, not the object; icons are hidden separately.
void MessageLabel::SetVisible(bool visible) { Get<Label>()->SpriteFont().SetEnabled(visible); }

void MessageLabel::HideAllIcons()
{
    for (const Handle<SceneObject>& icon : icons)
        if (icon)
            icon->SetActive(false);
}

void MessageLabel::ApplyStyle(const MessageStyle& style)
{
    TextSprite& text = Get<Label>()->SpriteFont();
    text.SetOutline(style.outline);
    text.SetColor(style.color);
    text.SetBottomColor(style.color);
    const std::size_t index = std::size_t(style.icon); // none is past every list
    activeIcon = index < icons.size() ? icons[index] : nullptr;
    if (activeIcon)
        activeIcon->SetActive(true);
}

void MessageLabel::StartAnimation(float duration, float animationTime, std::shared_ptr<Message> shown)
{
    message = std::move(shown);
    Object().SetPosition(message->position);
    Get<Label>()->SetText(message->text);
    SetVisible(true);
    // Comes after SetText, because the place depends on the width of the new text.
    SetIconPlacement();
    StartRoutine(Display(duration, animationTime), "Display");
}

void MessageLabel::StopAnimation()
{
    AnimationFinished.Raise(message);
    // Display is cut off before it can raise AnimationFinished, which is why the event is raised
    // here as well.
    StopRoutines("Display");
    SetVisible(false);
    HideAllIcons();
}

Routine MessageLabel::Display(float duration, float animationTime)
{
    // The animation time counts twice: 0.2 for animating and a duration of 0.4 make about 0.8
    // seconds. All of it is real time, so it also runs while the game is paused.
    co_await ScaleHeight(0, 1, animationTime, Ease::EaseOutElastic);
    co_await RealSeconds(duration);
    co_await ScaleHeight(1, 0, animationTime, Ease::EaseInElastic);
    SetVisible(false);
    HideAllIcons();
    AnimationFinished.Raise(message);
}

Routine MessageLabel::ScaleHeight(float from, float to, float time, Ease ease)
{
    const float start = GameTime().RealNow();
    for (float t = 0; t < time; t = GameTime().RealNow() - start)
    {
        Object().SetLocalScale({1, Equations::ChangeFloat(t, from, to - from, time, ease), 1});
        co_await NextFrame();
    }
    // The loop ends without drawing the final value, so it is set exactly here. With a time of 0
    // the loop is skipped and this is the only step.
    Object().SetLocalScale({1, to, 1});
}

/// Left of the text, touching it.
void MessageLabel::SetIconPlacement()
{
    if (!activeIcon)
        return;
    const float text = Get<Label>()->SpriteFont().WorldBounds().extents.x;
    const Handle<Renderer> picture = activeIcon->FindBelow<Renderer>();
    Vector3 place = activeIcon->LocalPosition();
    // Extents are half widths: text 4 wide and a picture 1 wide put the icon at -(2 + 0.5) = -2.5.
    // An icon without a renderer counts as having no width.
    place.x = -(text + (picture ? picture->WorldBounds().extents.x : 0));
    activeIcon->SetLocalPosition(place);
}
}
