#include "MessageLabel.h"

#include "engine/render/Camera.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "ui/layout/PlacementManager.h"
#include "ui/tweens/Animator.h"
#include "ui/widgets/Label.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MessageLabel> registered;

// In units of the HUD.
constexpr float textSize = 6.4f;
constexpr float countdownSize = 40;
constexpr float countdownHeight = 10; ///< of the digits' middle
constexpr float firstRow = 36;        ///< above the screen's lower edge; the middle belongs to the road
constexpr float upperRow = 32;        ///< below its upper edge
constexpr float controls = 60;        ///< width that a message leaves free beside it in the lower row
constexpr float rowHeight = 14;
constexpr float plateMargin = 6.5f;   ///< left and right
}

void MessageLabel::Describe(Fields<MessageLabel>& fields) { fields.Add<&MessageLabel::icons, &MessageLabel::plate>(); }

void MessageLabel::OnCreate()
{
    SetVisible(false);
    if (const Handle<GameManager> game = GameManager::Instance())
        On(game->GameFinished, [this] { SetVisible(false); });
}

void MessageLabel::SetVisible(bool visible)
{
    isVisible = visible;
    Get<Label>()->SpriteFont().SetEnabled(visible);
    if (plate)
        plate->SetEnabled(visible && !isCountdown);
}

void MessageLabel::HideAllIcons()
{
    for (const Handle<SceneObject>& icon : icons)
        if (icon)
            icon->SetActive(false);
}

void MessageLabel::ApplyStyle(const MessageStyle& style)
{
    TextSprite& text = Get<Label>()->SpriteFont();
    isCountdown = style.isCountdown;
    text.SetSize(isCountdown ? countdownSize : textSize);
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
    Get<Label>()->SetText(message->text);
    Object().SetPosition(PlaceOf(message->position));
    SetVisible(true);
    SetIconPlacement();
    SetPlateSize();
    StartRoutine(Display(duration, animationTime), "Display");
}

void MessageLabel::StopAnimation()
{
    AnimationFinished.Raise(message);
    StopRoutines("Display");
    SetVisible(false);
    HideAllIcons();
}

Routine MessageLabel::Display(float duration, float animationTime)
{
    co_await ScaleHeight(0, 1, animationTime, Ease::EaseOutElastic);
    co_await RealSeconds(duration);
    co_await ScaleHeight(1, 0, animationTime, Ease::EaseInElastic);
    SetVisible(false);
    HideAllIcons();
    AnimationFinished.Raise(message);
}

Routine MessageLabel::ScaleHeight(float from, float to, float time, Ease ease)
{
    return AnimationContainers::Animator::ScaleRealTime(&Object(), {1, from, 1}, {1, to, 1}, time, ease);
}

/// Over the player's own vehicle, not over the road, whatever the height that was asked for; above the messages that are there already. One that would cover the controls stands at the top.
Vector3 MessageLabel::PlaceOf(const Vector3& position) const
{
    Vector3 place = position;
    if (isCountdown)
        return place + Vector3::Up() * countdownHeight;
    const Camera& screen = *PlacementManager::Of(Object()).Cam();
    const float room = 2 * screen.orthographicSize * screen.Aspect() - controls;
    if (Get<Label>()->SpriteFont().LocalRect().width > room)
    {
        place.y = screen.Position().y + screen.orthographicSize - upperRow;
        return place;
    }
    place.y = screen.Position().y - screen.orthographicSize + firstRow;
    for (const Handle<MessageLabel>& other : Object().Parent()->FindAllBelow<MessageLabel>())
        if (other != this && other->isVisible && !other->isCountdown)
            place.y = std::max(place.y, other->Position().y + rowHeight);
    return place;
}

/// Left of the text, touching it.
void MessageLabel::SetIconPlacement()
{
    if (!activeIcon)
        return;
    const Handle<Renderer> picture = activeIcon->FindBelow<Renderer>();
    Vector3 place = activeIcon->LocalPosition();
    place.x = Get<Label>()->SpriteFont().LocalRect().x - (picture ? picture->WorldBounds().extents.x : 0);
    activeIcon->SetLocalPosition(place);
}

/// The plate, with the text and the icon on it, is in the middle.
void MessageLabel::SetPlateSize()
{
    if (!plate || isCountdown)
        return;
    Bounds content = Get<Label>()->SpriteFont().WorldBounds();
    if (activeIcon)
        content.Enclose(activeIcon->FindBelow<Renderer>()->WorldBounds());
    const float middle = content.center.x - Position().x;
    plate->SetWidth((content.Size().x + 2 * plateMargin) * 10);
    Vector3 place = plate->Object().LocalPosition();
    place.x = middle;
    plate->Object().SetLocalPosition(place);
    Object().SetPosition(Position() - Vector3::Right() * middle);
}
}
