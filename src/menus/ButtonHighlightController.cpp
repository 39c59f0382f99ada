/*
 * Moves and resizes a frame so that it glides to the bounds it was last given. UpdateHighlight
 * sets the target, OnUpdate closes in on it in real time, and Show writes the current place and
 * size to the object and its Frame. OnCreate has to run before these, as it fetches the Frame and
 * keeps its colour as the one for rest.
 */
#include "ButtonHighlightController.h"

#include "audio/AudioManager.h"
#include "engine/math/Approach.h"
#include "engine/sprite/Frame.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ButtonHighlightController> registered;

float FlatDistance(const Vector3& a, const Vector3& b) { return std::hypot(a.x - b.x, a.y - b.y); }
}

void ButtonHighlightController::Describe(Fields<ButtonHighlightController>& fields)
{
    using B = ButtonHighlightController;
    fields.Add<&B::zPosOffset, &B::boarderScaleFactor, &B::addScaleFactor, &B::highlightSwitchSound, &B::speed, &B::movingColor>();
}

void ButtonHighlightController::OnCreate()
{
    border = Get<Frame>();
    activeColor = border->Color();
    border->SetEnabled(false);
}

void ButtonHighlightController::EnableHighlight()
{
    highlightIsDisabled = false;
    border->SetEnabled(true);
}

void ButtonHighlightController::DisableHighlight()
{
    if (highlightIsDisabled)
        return;
    // The next highlight then appears at its button at once instead of gliding there from the old
    // place.
    highlightIsDisabled = firstHighlightSet = true;
    border->SetEnabled(false);
}

void ButtonHighlightController::UpdateHighlight(const Bounds& bounds)
{
    if (highlightIsDisabled)
        EnableHighlight();
    targetPosition = bounds.center;
    // With the default factors a half size of 0.5 by 0.2 gives a frame of 100 by 40.
    targetScale = Vector2{bounds.extents.x, bounds.extents.y} * boarderScaleFactor + Vector2{addScaleFactor, addScaleFactor};
    tmpTime = GameTime().RealNow();
    isMoving = true;
    if (std::exchange(firstHighlightSet, false))
    {
        currentPosition = targetPosition;
        currentScale = targetScale;
    }
    else if (FlatDistance(currentPosition, targetPosition) > 0.5f)
    {
        border->SetColor(movingColor);
        const float now = GameTime().RealNow(); // menus stop the game's time
        if (const Handle<AudioManager> audio = AudioManager::Instance(); audio && now - lastPlayedSoundTime > 0.05f)
            audio->Play(highlightSwitchSound);
        // Noted even when no sound was played, so a run of changes less than 0.05 seconds apart
        // stays silent after the first.
        lastPlayedSoundTime = now;
    }
    Show();
}

void ButtonHighlightController::OnUpdate()
{
    if (!isMoving)
        return;
    // Counted from the last UpdateHighlight, 0.4 after 0.1 seconds at speed 4, and applied to what
    // is left of the way, not to the whole of it.
    const float done = (GameTime().RealNow() - tmpTime) * speed;
    currentPosition = Lerp(currentPosition, targetPosition, done);
    currentScale = Lerp(currentScale, targetScale, done);
    border->SetColor(Lerp(border->Color(), activeColor, done * 0.25f));
    if (FlatDistance(currentPosition, targetPosition) < 0.1f && Distance(currentScale, targetScale) < 0.1f)
    {
        currentPosition = targetPosition;
        currentScale = targetScale;
        border->SetColor(activeColor);
        isMoving = false;
    }
    Show();
}

void ButtonHighlightController::Show()
{
    Object().SetPosition({currentPosition.x, currentPosition.y, targetPosition.z + zPosOffset});
    border->SetWidth(currentScale.x);
    border->SetHeight(currentScale.y);
}
}
