/*
 * Runs a bar from full to empty with the target time at its middle. Reset prepares each loaded
 * level: it hides the panel if time is unlimited, restores the star and places it on the bar.
 * OnUpdate scales the bar and takes the star through a warning, with Blink running, and then its
 * loss through LoseStar. The flags isWarning and isDisabling keep each stage from starting again
 * in every frame.
 */
#include "ProgressBarSteady.h"

#include "StarPictures.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/sprite/Sprite.h"
#include "mission/GameManager.h"
#include "mission/level/LevelData.h"
#include "ui/tweens/Animator.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;
using AnimationContainers::Animator;

namespace Trevalo
{
namespace
{
const Registered<ProgressBarSteady> registered;
}

// Reset deactivates the object when time is unlimited, so the search has to include inactive ones.
Handle<ProgressBarSteady> ProgressBarSteady::Instance() { return World::Current().Find<ProgressBarSteady>(Including::Inactive); }

void ProgressBarSteady::Describe(Fields<ProgressBarSteady>& fields)
{
    fields.Add<&ProgressBarSteady::bar, &ProgressBarSteady::star, &ProgressBarSteady::starHighlight, &ProgressBarSteady::starWarningTime>();
}

// With a target of 60 and a best time of 100, a time of 30 gives 0.75, 60 gives 0.5 and 80 gives
// 0.25. Equal target and best times give 0 from then on, which avoids a division by 0.
float ProgressBarSteady::Fraction(float targetTime, float bestTime, float time)
{
    if (time < targetTime)
        return Clamp01(0.5f + 0.5f * (targetTime - time) / targetTime);
    return bestTime != targetTime ? Clamp01(0.5f * (bestTime - time) / (bestTime - targetTime)) : 0;
}

void ProgressBarSteady::OnStart()
{
    On(GameManager::Instance()->LevelLoaded, &ProgressBarSteady::Reset);
    opaque = starHighlight->Color().WithAlpha(1);
    transparent = opaque.WithAlpha(0);
    starHighlight->SetColor(transparent);
    starAnimation = star->Get<StageObjectAnimation>();
}

void ProgressBarSteady::Reset()
{
    const GameManager& game = *GameManager::Instance();
    Object().SetActive(!game.IsInfiniteTime);
    // Blink never ends by itself and would go on recolouring the highlight set below.
    StopRoutines();
    RestStar();
    star->SetPictureName(starKept);
    starHighlight->SetColor(transparent);
    targetTime = game.CurrentLevelSettings->TargetTime;
    isWarning = isDisabling = false;
    // The bar has to be at full scale before it is measured: half its width, added to its left
    // end, gives the star's place.
    bar->SetLocalScale(Vector3::One());
    Vector3 place = star->Position();
    place.x = bar->Position().x + bar->FindBelow<Renderer>()->WorldBounds().extents.x;
    star->Object().SetPosition(place);
}

void ProgressBarSteady::RestStar()
{
    if (!starAnimation)
        return;
    starAnimation->Stop();
    // The star rests halfway through its animation, the same point that the warning passes to
    // Play.
    starAnimation->SetAnimationTime(starAnimation->animationTime / 2);
}

void ProgressBarSteady::OnUpdate()
{
    const GameManager& game = *GameManager::Instance();
    if (!game.IsGameStarted)
        return;
    bar->SetLocalScale({Fraction(targetTime, game.BestTime, game.ElapsedTime + game.PenaltyTime), 1, 1});
    // Best time minus time left is the time used. With a best time of 100, 45 left and a target of
    // 60, this gives 60 - 55, so 5 seconds remain.
    const float untilLost = targetTime - (game.BestTime - game.TimeLeft());
    if (isDisabling)
        return;
    if (untilLost <= 0)
    {
        // Ends Blink before LoseStar starts, as both write the highlight's colour.
        StopRoutines();
        if (starAnimation)
            starAnimation->Stop();
        isWarning = false;
        isDisabling = true;
        StartRoutine(LoseStar());
    }
    else if (untilLost < starWarningTime && !isWarning)
    {
        isWarning = true;
        if (starAnimation)
            starAnimation->Play(starAnimation->animationTime / 2);
        StartRoutine(Blink());
    }
}

// Fades in and out for half a second each, until StopRoutines ends it.
Routine ProgressBarSteady::Blink()
{
    for (;;)
        for (const Color& color : {opaque, transparent})
            co_await Animator::LerpMeshColorRealTime(starHighlight, color, 0.5f);
}

Routine ProgressBarSteady::LoseStar()
{
    // The picture changes only after the highlight has faded, so the empty star doesn't appear
    // under a glow.
    co_await Animator::LerpMeshColorRealTime(starHighlight, transparent, 0.25f);
    star->SetPictureName(starLost);
}
}
