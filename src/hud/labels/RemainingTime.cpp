/*
 * Drives the mission clock and the next star's countdown from the game's elapsed time plus
 * penalties. OnUpdate refreshes both texts each frame, switches the urgent look on or off, and
 * then derives the tick and the pulse from the fraction of the current second. The urgent flag is
 * set before the tick and pulse read it.
 */
#include "RemainingTime.h"

#include "audio/AudioManager.h"
#include "engine/math/Approach.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/widgets/TextUtils.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<RemainingTime> registered;

constexpr float urgentTime = 10;  ///< seconds
constexpr float beatTime = 0.15f; ///< seconds in which the digits grow, and again shrink
constexpr float beatSize = 0.08f;
}

void RemainingTime::Describe(Fields<RemainingTime>& fields)
{
    fields.Add<&RemainingTime::target, &RemainingTime::caption, &RemainingTime::sign, &RemainingTime::bar, &RemainingTime::urgentColor,
               &RemainingTime::urgentSignColor>();
}

void RemainingTime::OnCreate()
{
    const Handle<GameManager> game = GameManager::Instance();
    // The normal colours are kept here because SetUrgent overwrites them and needs them to switch
    // back.
    color = Get<TextSprite>()->Color();
    signColor = sign->Color();
    On(game->LevelLoaded, &RemainingTime::ShowNextStar);
}

/// Shows how many stars are still possible, and for how long. Counts in the same direction as the main clock.
void RemainingTime::ShowNextStar()
{
    const GameManager& game = *GameManager::Instance();
    const float passed = game.ElapsedTime + game.PenaltyTime;
    // With a BestTime of 60, 70 seconds passed leave 2 stars, and wholeTime becomes 120, the
    // moment the second star is lost. Without a BestTime the division is avoided and 3 stars are
    // shown.
    const int stars = game.BestTime > 0 ? std::clamp(3 - int(passed / game.BestTime), 1, 3) : 3;
    const float wholeTime = game.BestTime * float(4 - stars);
    caption->SetText(stars == 1 ? "1 star" : std::to_string(stars) + " stars");
    if (game.IsInfiniteTime)
        return target->SetText(stars == 1 ? "∞" : TextUtils::ClockFormater(wholeTime));
    // The last star can be earned until the time limit; the others end at the limit at the latest.
    const float end = stars == 1 ? game.TimeLimit : std::min(wholeTime, game.TimeLimit);
    target->SetText(TextUtils::ClockFormater(std::ceil(std::max(0.0f, end - passed))));
}

void RemainingTime::OnUpdate()
{
    const GameManager& game = *GameManager::Instance();
    const float passed = game.ElapsedTime + game.PenaltyTime;
    const float left = std::max(0.0f, game.TimeLimit - passed);
    Get<TextSprite>()->SetText(TextUtils::ClockFormater(game.IsInfiniteTime ? passed : std::ceil(left)));
    ShowNextStar();
    if (!GameStateRecorder::IsTurningBack()) // the HUD is faded out then, and a new colour would make it visible
        SetUrgent(game.IsLevelLoaded && !game.IsInfiniteTime && left <= urgentTime);
    const float second = std::ceil(left), sinceBeat = second - left;
    // The exchange stands first so that lastSecond is updated in every frame, even when no tick
    // may sound. Going from 9.1 to 8.9 seconds left lowers the whole second from 10 to 9 and ticks
    // once.
    if (std::exchange(lastSecond, second) > second && isUrgent && game.IsGameStarted && !GameStateRecorder::IsTurningBack())
        AudioManager::Announce("sounds/tick");
    // Rises from 0 to 1 in the first 0.15 seconds after a beat and falls back to 0 by 0.3, so the
    // scale peaks at 1.08.
    const float beat = isUrgent && left > 0 ? Clamp01(1 - std::abs(sinceBeat / beatTime - 1)) : 0;
    Object().SetLocalScale(Vector3::One() * (1 + beatSize * beat));
}

void RemainingTime::SetUrgent(bool value)
{
    isUrgent = value;
    TextSprite& text = *Get<TextSprite>();
    text.SetColor(value ? urgentColor : color);
    text.SetBottomColor(text.Color());
    sign->SetColor(value ? urgentSignColor : signColor);
    bar->SetPictureName(value ? "bar-fill-danger" : "bar-fill");
}
}
