#include "MessageLabel.h"

#include "engine/render/Camera.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/layout/PlacementManager.h"
#include "ui/tweens/Animator.h"
#include "ui/widgets/Label.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MessageLabel> registered;

// In units of the HUD.
constexpr float textSize = 5.4f;
constexpr float countdownSize = 40;
constexpr float buttons = 54; ///< width that the buttons take in each of the lower corners
constexpr float plateHeight = 10;
constexpr float plateMargin = 5; ///< left and right of the plate's content
constexpr float gap = 1;         ///< between the plate and its neighbours
}

void MessageLabel::Describe(Fields<MessageLabel>& fields)
{
    fields.Add<&MessageLabel::icons, &MessageLabel::plate, &MessageLabel::place, &MessageLabel::placeInRewind, &MessageLabel::others>();
}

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
    const std::size_t index = std::size_t(style.icon); // None becomes an index past the end
    activeIcon = index < icons.size() ? icons[index] : nullptr;
    if (activeIcon)
        activeIcon->SetActive(true);
}

void MessageLabel::StartAnimation(float duration, float animationTime, std::shared_ptr<Message> shown)
{
    message = std::move(shown);
    Get<Label>()->SetText(message->text);
    Object().SetPosition(message->position);
    SetVisible(true);
    FindLabels();
    around = LookAround();
    if (!isCountdown)
        TakePlace();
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

/// Places the label anew when panels or other messages appear or vanish.
void MessageLabel::OnLateUpdate()
{
    if (!isVisible || isCountdown)
        return;
    if (Surroundings now = LookAround(); now != around)
    {
        around = std::move(now);
        TakePlace();
    }
}

void MessageLabel::FindLabels()
{
    labels = Object().Parent()->FindAllBelow<MessageLabel>();
    labels.erase(std::ranges::find(labels, Handle<MessageLabel>(this)), labels.end()); // later labels make room for this one
}

std::vector<Bounds> MessageLabel::Panels() const
{
    std::vector<Bounds> seen;
    for (const Handle<SceneObject>& other : others)
        if (const Handle<Renderer> panel = other && other->IsActive() ? other->FindBelow<Renderer>() : nullptr;
            panel && panel->IsEnabled() && panel->Object().Layer() == Object().Layer())
            seen.push_back(panel->WorldBounds());
    return seen;
}

Bounds MessageLabel::Plate() const { return isVisible && !isCountdown && plate ? plate->WorldBounds() : Bounds(); }

MessageLabel::Surroundings MessageLabel::LookAround() const
{
    const Camera& screen = *PlacementManager::Of(Object()).Cam();
    const bool isTurningBack = GameStateRecorder::IsTurningBack(); // the panels are faded out during a rewind
    const Handle<SceneObject>& there = isTurningBack ? placeInRewind : place;
    Surroundings now;
    now.row = there ? there->Position().y : message->position.y;
    now.half = screen.orthographicSize * screen.Aspect() - (now.row < screen.Position().y ? buttons : gap);
    if (!isTurningBack)
        now.panels = Panels();
    for (const Handle<MessageLabel>& other : labels)
        if (other->isVisible && !other->isCountdown)
            now.panels.push_back(Bounds::FromSize({screen.Position().x, other->Position().y, 0}, {1, plateHeight, 0}));
    return now;
}

void MessageLabel::TakePlace()
{
    const Bounds room = FindRoom();
    TextSprite& text = Get<Label>()->SpriteFont();
    const Handle<Renderer> picture = activeIcon ? activeIcon->FindBelow<Renderer>() : nullptr;
    const float icon = picture ? picture->WorldBounds().Size().x : 0, beside = icon + 2 * plateMargin;
    const float wanted = text.LocalRect().width * textSize / text.Size();
    text.SetSize(textSize * std::clamp((room.Size().x - beside) / wanted, 0.4f, 1.0f));
    const Rect letters = text.LocalRect();
    SetIconPlacement(letters.x - icon / 2);
    const float width = letters.width + beside, middle = PlacementManager::Of(Object()).Cam()->Position().x;
    if (plate)
    {
        plate->SetWidth(width * 10);
        plate->Object().SetLocalPosition({-icon / 2, plate->Object().LocalPosition().y, plate->Object().LocalPosition().z});
    }
    const float left = room.Min().x + width / 2, right = std::max(left, room.Max().x - width / 2);
    Object().SetPosition({std::clamp(middle, left, right) + icon / 2, room.center.y, Position().z});
}

/// Left of the text, touching it.
void MessageLabel::SetIconPlacement(float middle) const
{
    if (activeIcon)
        activeIcon->SetLocalPosition({middle, activeIcon->LocalPosition().y, activeIcon->LocalPosition().z});
}

/// Finds room that hides neither the player's vehicle nor the road ahead, whatever position the message asked for.
Bounds MessageLabel::FindRoom() const
{
    const Vector3 middle = PlacementManager::Of(Object()).Cam()->Position();
    const float up = around.row < middle.y ? 1.0f : -1.0f; // away from the screen's edge
    std::vector<Bounds> there = around.panels;
    std::ranges::sort(there, {}, [up](const Bounds& each) { return each.center.y * up; });

    Bounds room = Bounds::FromSize({middle.x, around.row, 0}, {2 * around.half, plateHeight, 0});
    const auto isInRow = [&](const Bounds& each) {
        return each.extents.y > 0.5f && std::abs(each.center.y - room.center.y) < each.extents.y + room.extents.y;
    };
    for (const Bounds& each : there)
        if (isInRow(each) && each.Min().x < middle.x && each.Max().x > middle.x)
            room.center.y = each.center.y + up * (each.extents.y + gap + room.extents.y);
    float left = room.Min().x, right = room.Max().x;
    for (const Bounds& each : there)
        if (isInRow(each))
            each.center.x < middle.x ? left = std::max(left, each.Max().x + gap) : right = std::min(right, each.Min().x - gap);
    return Bounds::FromMinMax({left, room.Min().y, 0}, {right, room.Max().y, 0});
}
}
