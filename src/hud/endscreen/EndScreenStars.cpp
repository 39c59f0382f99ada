/*
 * Shows the stars or medals of a run in two steps. ShowMedal() puts up at once those that need no
 * animation, and AnimateMedal() later brings in the new ones, so the order of the two matters.
 * Without a StarsVisualization, AnimateStars() pops in every star of the run instead. Stars appear
 * through EnableObject(), which the public methods for other objects share.
 */
#include "EndScreen.h"

#include "audio/AudioManager.h"
#include "engine/sprite/Sprite.h"
#include "mission/GameManager.h"
#include "scoring/Score.h"
#include "scoring/StarsVisualization.h"
#include "ui/tweens/Animator.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;
using AnimationContainers::Animator;

namespace Trevalo
{
int EndScreen::StarCount() const { return game->Score->StarCount(); }

std::vector<EndScreen::Thing> EndScreen::AllStars() const { return {stars.star1, stars.star2, stars.star3}; }

void EndScreen::ShowMedal()
{
    const auto& medals = starsVisualization->medals;
    const int count = StarCount();
    if (medals.empty())
    {
        // With 3 stars now and 1 before, 2 are shown at once and the third is left to
        // AnimateMedal(). With 3 before, all 3 are shown.
        const int shown = starCountSave < count ? count - 1 : count; // the top star is animated afterwards
        for (int i = 0; i < shown; ++i)
            SetStarStateNow(AllStars()[i]);
        return;
    }
    for (int i = 0; i < std::min({count, starCountSave, int(medals.size())}); ++i)
    {
        medals[i]->Object().SetActive(true);
        // Puts the medal in its final pose without playing it.
        medals[i]->SetLastFrame();
    }
}

Routine EndScreen::AnimateStars()
{
    for (int i = 0; i < StarCount(); ++i)
        co_await SetStarState(true, AllStars()[i]);
}

Routine EndScreen::AnimateMedal()
{
    const int count = StarCount();
    // Also covers a run without stars, so count - 1 below can't become -1.
    if (starCountSave >= count)
        co_return;
    const auto& medals = starsVisualization->medals;
    if (medals.empty())
    {
        AudioManager::Announce(Sound::Highscore);
        co_await SetStarState(true, AllStars()[count - 1]);
        co_return;
    }
    for (int i = 0; i < std::min(count, int(medals.size())); ++i)
    {
        // Relies on ShowMedal() having activated the medals earned earlier, and on HideObjects()
        // having hidden the rest.
        if (medals[i]->IsActiveAndEnabled())
            continue; // earned before
        AudioManager::Announce(Sound::Highscore);
        medals[i]->Object().SetActive(true);
        medals[i]->Play();
        co_await RealSeconds(medals[i]->animationTime);
    }
}

Routine EndScreen::SetStarState(bool state, Thing star)
{
    if (const Handle<Sprite> picture = star->Get<Sprite>())
        picture->SetPictureName(state ? "star-full" : "star-empty");
    // Successive stars use successive sounds: the first plays Star1, and the second the value
    // after it. This needs the star sounds to be consecutive in the enum, and starsPlayed to be
    // reset for each screen.
    if (state)
        AudioManager::Announce(Sound(int(Sound::Star1) + starsPlayed++));
    return EnableObject(star, {}, Vector3::One(), enableObjectDefaultTime);
}

void EndScreen::SetStarStateNow(Thing star)
{
    star->SetActive(true);
    star->SetLocalScale(Vector3::One());
}

Routine EndScreen::EnableObject(Thing object, Vector3 startingScale, Vector3 targetScale, float time)
{
    object->SetActive(true);
    object->SetLocalScale(startingScale);
    return AnimateObject(object, targetScale, time);
}

Routine EndScreen::AnimateObject(Thing transform, Vector3 targetScale, float time)
{
    return Animator::ScaleToRealTime(transform, targetScale, time, Ease::EaseOutElastic);
}

void EndScreen::EnableObjectDefault(Thing object) { SetCommentState(object, {}, Vector3::One(), enableObjectDefaultTime); }

void EndScreen::SetCommentState(Thing comment) { SetCommentState(comment, {}, Vector3::One(), 0.5f); }

void EndScreen::SetCommentState(Thing comment, Vector3 startScale, Vector3 scale, float time)
{
    // Runs on this component, so the StopRoutines() of a level load also cuts this animation
    // short.
    StartRoutine(EnableObject(comment, startScale, scale, time));
}
}
