/*
 * Swaps the clock for a flood bar when the timer event reports a flood, and back when the next
 * level preloads. OnUpdate() then lengthens the bar as time runs out and sets off screams.
 */
#include "TsunamiBar.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Random.h"
#include "levels/DownTimer.h"
#include "mission/GameManager.h"
#include "ui/layout/HudLayers.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TsunamiBar> registered;
}

void TsunamiBar::Describe(Fields<TsunamiBar>& fields)
{
    fields.Add<&TsunamiBar::bar, &TsunamiBar::timeValue, &TsunamiBar::screamSounds, &TsunamiBar::audioSource,
               &TsunamiBar::amoutOfScreamsPerLevel>();
}

void TsunamiBar::OnStart()
{
    On(GameManager::Instance()->LevelPreload, [this] { Show(false); });
    On(Levels::DownTimer::TsunamiAvailble, [this](bool isFlood) {
        if (isFlood)
            Show(true);
    });
    Show(false);
}

void TsunamiBar::OnDestroy()
{
    // The clock is a separate object, so it would stay hidden after the bar is gone.
    if (timeValue)
        ShowInHud(*timeValue, true);
}

void TsunamiBar::Show(bool isFlood)
{
    ShowInHud(Object(), isFlood);
    if (timeValue)
        ShowInHud(*timeValue, !isFlood);
    rises = isFlood;
    left = 1;
    nextScream = 1 / amoutOfScreamsPerLevel;
}

void TsunamiBar::OnUpdate()
{
    const GameManager& game = *GameManager::Instance();
    // If the end animation starts with time left, the bar freezes until the next Show(true).
    rises = rises && (game.GameState() != GameState::EndGameAnimation || left <= 0);
    if (!rises)
        return;
    left = game.TimeLimit > 0 ? game.TimeLeft() / game.TimeLimit : 0;
    bar->SetLocalScale({1 - left, 1, 1});
    if (left >= nextScream)
        return;
    // With 4, the threshold drops from 0.25 to 0. It drops even if Scream() then plays nothing, so
    // a skipped scream isn't made up for.
    nextScream -= 1 / amoutOfScreamsPerLevel;
    Scream();
}

void TsunamiBar::Scream()
{
    if (!audioSource || audioSource->IsPlaying() || screamSounds.empty())
        return;
    audioSource->clip = screamSounds[std::size_t(Random().Int(0, int(screamSounds.size())))];
    audioSource->Play();
}
}
