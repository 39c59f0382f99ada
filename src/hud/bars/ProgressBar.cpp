/*
 * Runs a time bar down while the elapsed time, penalties included, passes one threshold after
 * another. Reset derives the thresholds from the best time on each level load. OnUpdate moves the
 * bar, blinks the next star when its time gets short and starts LoseStar when the time is up. The
 * methods share starIndex: stars before it are lost or being lost, and a rewind counts it back.
 * Stars and thresholds are matched by index, so both lists need the same length.
 */
#include "ProgressBar.h"

#include "StarPictures.h"
#include "audio/AudioManager.h"
#include "engine/math/Approach.h"
#include "engine/sprite/Sprite.h"
#include "mission/GameConfig.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/tweens/Animator.h"

#include <numbers>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ProgressBar> registered;
constexpr float third = 0.333f;
}

void ProgressBar::Describe(Fields<ProgressBar>& fields) { fields.Add<&ProgressBar::bar, &ProgressBar::stars>(); }

float ProgressBar::Fraction(const std::vector<float>& thresholds, std::size_t next, float bestTime, float time)
{
    const float last = next > 0 ? thresholds[next - 1] : 0;
    // With thresholds of 60, 120 and 180, next 0 and a time of 30, this is 1 - 0.333 + 0.333 * 30
    // / 60, about 0.83. Thresholds have to rise, since the gap between neighbours is the divisor.
    if (next < thresholds.size())
        return Clamp01(1 - float(next + 1) * third + third * (thresholds[next] - time) / (thresholds[next] - last));
    // Past the last threshold the rest of the bar shrinks until bestTime. If bestTime isn't later
    // than that threshold, the bar is empty.
    return bestTime > last ? Clamp01((1 - float(next) * third) * (bestTime - time) / (bestTime - last)) : 0;
}

void ProgressBar::Keep(const Handle<Sprite>& star)
{
    star->SetPictureName(starKept);
    star->Object().SetLocalScale(Vector3::One());
}

void ProgressBar::Lose(const Handle<Sprite>& star)
{
    star->SetPictureName(starLost);
    star->Object().SetLocalScale(Vector3::One());
}

/// A menu may have hidden the bar while a star was being lost.
void ProgressBar::OnEnable()
{
    for (std::size_t i = 0; i < starIndex; ++i)
        Lose(stars[i]);
}

void ProgressBar::OnStart() { On(GameManager::Instance()->LevelLoaded, &ProgressBar::Reset); }

/// The first of three stars is for getting there at all.
std::size_t ProgressBar::StarsToLose() const { return std::min<std::size_t>(stars.size(), 2); }

void ProgressBar::Reset()
{
    const GameManager& game = *GameManager::Instance();
    // A LoseStar still running from the previous level would otherwise mark a star as lost after
    // Keep has restored it.
    StopRoutines();
    timeThresholds.clear();
    for (const Handle<Sprite>& star : stars)
    {
        // The size before the push numbers the star: a best time of 60 gives 60, 120 and 180.
        timeThresholds.push_back(game.BestTime * float(timeThresholds.size() + 1));
        Keep(star);
        star->SetAlpha(1);
    }
    const float time = game.ElapsedTime + game.PenaltyTime; // not 0 if earlier steps of the mission took time
    // Stars whose time is already over change their picture at once, without sound or animation.
    for (starIndex = 0; starIndex < StarsToLose() && time >= timeThresholds[starIndex]; ++starIndex)
        stars[starIndex]->SetPictureName(starLost);
    bar->SetLocalScale({Fraction(timeThresholds, starIndex, game.BestTime, time), 1, 1});
}

void ProgressBar::OnUpdate()
{
    const GameManager& game = *GameManager::Instance();
    if (!game.IsGameStarted || timeThresholds.empty())
        return;
    const float time = game.ElapsedTime + game.PenaltyTime;
    // A loop, because a rewind can cross more than one threshold in a frame. Routines stop before
    // Keep, so that a pending LoseStar can't undo it.
    for (; starIndex > 0 && time < timeThresholds[starIndex - 1]; --starIndex) // after a rewind
    {
        StopRoutines();
        Keep(stars[starIndex - 1]);
    }
    bar->SetLocalScale({Fraction(timeThresholds, starIndex, game.BestTime, time), 1, 1});
    if (starIndex == StarsToLose())
        return;
    const float left = timeThresholds[starIndex] - time;
    const Handle<Sprite> star = stars[starIndex];
    // The cosine gives one pulse per second between 0.3 and 1. With 4 seconds left it is at its
    // peak, so the blinking begins without a jump; at 3.5 seconds the alpha is 0.3.
    if (!GameStateRecorder::IsTurningBack()) // during a rewind it fades with the rest of the HUD
        star->SetAlpha(left < starWarningTime ? 0.65f + 0.35f * std::cos(2 * std::numbers::pi_v<float> * left) : 1);
    if (left > 0)
        return;
    // The index moves on at once, so the star isn't lost again while its animation runs. If time
    // jumps past two thresholds, the second star follows in the next frame.
    StartRoutine(LoseStar(star));
    ++starIndex;
}

Routine ProgressBar::LoseStar(Handle<Sprite> star)
{
    using enum GameConfiguration::ScoringMode;
    const auto mode = GameConfiguration::GameConfigDataManager::Instance().Config().ScoringMode;
    const bool isSeen = mode == DefaultTime || mode == ReversedTime; // in other modes a panel with its own stars covers these
    if (!GameStateRecorder::IsTurningBack())
    {
        // The blinking may have left the star partly transparent.
        star->SetAlpha(1);
        if (isSeen)
            AudioManager::Announce("sounds/star-lost");
    }
    // The star grows to 1.2 first; Lose then swaps the picture and sets the scale back to 1.
    co_await AnimationContainers::Animator::ScaleToRealTime(&star->Object(), Vector3::One() * 1.2f, 0.25f);
    Lose(star);
}
}
