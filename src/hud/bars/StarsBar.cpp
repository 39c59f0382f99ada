/*
 * Shows the mission's time and the star rating that can still be reached. Each vehicle load sets
 * up the panel through HandleVehicleLoaded and ResetStars. While a level is loaded, OnUpdate
 * writes the times; once the game has started, it also turns the score's star count into an index,
 * which SetCurrentStar uses to switch pictures and PulseWhenEndangered to animate the star at
 * risk. A single starOn picture stands for the whole rating, so the one at index 2 means three
 * stars.
 */
#include "StarsBar.h"

#include "engine/sprite/TextSprite.h"
#include "levels/LevelName.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/level/LevelData.h"
#include "scoring/Score.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "ui/widgets/TextUtils.h"

using namespace engine;
using Trevalo::GameConfiguration::ScoringMode;
using Trevalo::GameConfiguration::TimeFlow;

namespace Trevalo
{
namespace
{
const Registered<StarsBar> registered;
constexpr float endangered = 0.15f; ///< a star pulses when less than this share of its time is left

void Show(const Handle<SceneObject>& object, bool value)
{
    if (object)
        object->SetActive(value);
}

// Halfway through the animation is the star's resting pose; pulses start there, and Rest and
// StopAtMiddle bring it back there.
float Middle(const StageObjectAnimation& animation) { return animation.animationTime / 2; }

void Rest(StageObjectAnimation& animation)
{
    animation.Stop();
    animation.Rewind();
    animation.SetAnimationTime(Middle(animation));
}
}

void StarsBar::Star::Describe(Fields<Star>& fields) { fields.Add<&Star::starAnimation, &Star::starOff, &Star::starOn>(); }

void StarsBar::Describe(Fields<StarsBar>& fields) { fields.Add<&StarsBar::elapsedTime, &StarsBar::medalTime, &StarsBar::stars>(); }

void StarsBar::OnCreate()
{
    // The game manager may appear later than this component, so the subscription waits for it if
    // necessary.
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] {
        game = GameManager::Instance();
        On(game->VehicleLoaded, &StarsBar::HandleVehicleLoaded);
    });
}

void StarsBar::HandleVehicleLoaded()
{
    const GameConfiguration::GameConfig& config = GameConfiguration::GameConfigDataManager::Instance().Config();
    // One past the last index means that no star is current yet.
    currentStar = int(stars.size());
    // A StopAtMiddle left over from the previous run would otherwise keep waiting on a star that
    // ResetStars puts to rest.
    StopRoutines();
    Object().SetActive(config.ScoringMode != ScoringMode::Comfort);
    if (config.ScoringMode == ScoringMode::Comfort)
        return;
    timeFlow = config.TimeSettings->TimeFlow;
    const bool standsStill = game->IsInfiniteTime && timeFlow == TimeFlow::Decrease;
    // Without updates, ShowTimes can't overwrite the "NO LIMIT" text. The next vehicle load
    // switches them on again if the time moves.
    SetEnabled(!standsStill);
    elapsedTime->SetText(standsStill ? "NO LIMIT" : game->IsInfiniteTime ? TextUtils::TimeFormater(0) : "");
    if (medalTime && !game->IsInfiniteTime)
        medalTime->SetText("");
    ResetStars();
}

void StarsBar::ResetStars()
{
    for (const Star& star : stars)
    {
        star.starOn->SetActive(false);
        Show(star.starOff, false);
        Rest(*star.starAnimation);
    }
    // A later step starts with the stars left by the previous ones. With drift scoring, the player has to earn them first.
    const bool canLose = GameConfiguration::GameConfigDataManager::Instance().Config().ScoringMode != ScoringMode::Drift;
    const bool hasAll = canLose && LevelNumber(game->CurrentLevelSettings->LevelName);
    const int possible = hasAll ? int(stars.size()) : game->Score->CalculateStarsCount();
    // Star counts start at 1 and indexes at 0; with no possible star, no picture is lit.
    if (possible >= 1)
        stars.at(std::size_t(possible - 1)).starOn->SetActive(true);
}

void StarsBar::OnUpdate()
{
    if (!game || !game->IsLevelLoaded)
        return;
    ShowTimes();
    if (!game->IsGameStarted)
        return;
    // A count of 3 gives index 2. A count of 0 gives -1, and the check below then leaves the stars
    // as they were.
    const int star = game->Score->CalculateStarsCount() - 1;
    if (star < 0 || star >= int(stars.size()))
        return;
    SetCurrentStar(star);
    PulseWhenEndangered();
}

void StarsBar::ShowTimes()
{
    // When time counts down, the medal time is left alone.
    if (timeFlow == TimeFlow::Decrease)
        return elapsedTime->SetText(TextUtils::TimeFormater(game->TimeLeft()));
    elapsedTime->SetText(TextUtils::TimeFormater(game->ElapsedTime + game->PenaltyTime));
    // The time limit for the current rating: with a best time of 60, index 2 shows 60 and index 1
    // shows 120. Index 0 has no limit to show, hence the dash.
    if (medalTime)
        medalTime->SetText(currentStar == 0 ? "-" : TextUtils::TimeFormater(game->BestTime * (currentStar == 1 ? 2.0f : 1.0f)));
}

// HasCurrentStar guards the indexing in both branches, because currentStar starts out past the end
// of the list.
void StarsBar::SetCurrentStar(int star)
{
    if (star < currentStar && HasCurrentStar())
    {
        // A drop from index 2 to 0 marks 2 and 1 as lost, and then index 0 is lit. A star that was
        // pulsing finishes its swing instead of jumping to rest.
        for (int lost = currentStar; lost > star; --lost)
        {
            if (stars[lost].starAnimation->IsPlaying())
                StartRoutine(StopAtMiddle(stars[lost].starAnimation));
            Show(stars[lost].starOff, true);
            stars[lost].starOn->SetActive(false);
        }
        stars[star].starOn->SetActive(true);
    }
    else if (star > currentStar && HasCurrentStar())
    {
        stars[currentStar].starOn->SetActive(false);
        Show(stars[star].starOff, false);
        stars[star].starOn->SetActive(true);
        if (stars[star].starAnimation->IsPlaying())
            Rest(*stars[star].starAnimation);
    }
    currentStar = star;
}

void StarsBar::PulseWhenEndangered()
{
    StageObjectAnimation& animation = *stars[currentStar].starAnimation;
    const bool isEndangered = game->Score->CalculateStarsLimit() < endangered;
    // The IsPlaying checks let Play and Rest run only when the danger begins or ends; otherwise
    // the pulse would start over in each frame.
    if (isEndangered && !animation.IsPlaying())
        animation.Play(Middle(animation));
    else if (!isEndangered && animation.IsPlaying())
        Rest(animation);
}

// Waits until the running animation crosses its middle, then rests it there. The side is fixed at
// the start: in an animation of 1 second, a star at 0.8 waits until the time is back at 0.5 or
// below, and one at 0.2 until it reaches 0.5. The animation has to keep playing until then.
Routine StarsBar::StopAtMiddle(Handle<StageObjectAnimation> animation)
{
    const float middle = Middle(*animation);
    const bool isBeyond = animation->CurrentTime() > middle;
    while (isBeyond ? animation->CurrentTime() > middle : animation->CurrentTime() < middle)
        co_await NextFrame();
    Rest(*animation);
}
}
