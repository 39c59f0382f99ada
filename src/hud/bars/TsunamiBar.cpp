#include "TsunamiBar.h"

#include "core/game/GameManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Random.h"
#include "ui/layout/HudLayers.h"
#include "levels/DownTimer.h"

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
    On(GameManager::Instance()->LevelPreload, [this] {
        StopRoutines("Rise");
        Show(false);
    });
    On(Levels::DownTimer::TsunamiAvailble, [this](bool isFlood) {
        if (!isFlood)
            return;
        Show(true);
        StartRoutine(Rise(), "Rise");
    });
    Show(false);
}

void TsunamiBar::OnDestroy()
{
    if (timeValue)
        ShowInHud(*timeValue, true);
}

void TsunamiBar::Show(bool isFlood)
{
    ShowInHud(Object(), isFlood);
    if (timeValue)
        ShowInHud(*timeValue, !isFlood);
}

Routine TsunamiBar::Rise()
{
    const Handle<GameManager> game = GameManager::Instance();
    const float step = 1 / amoutOfScreamsPerLevel;
    float left = 1;
    for (float nextScream = step;; co_await EndOfFrame())
    {
        if (game->GameState() == GameState::EndGameAnimation && left > 0)
            co_return;
        left = game->TimeLimit > 0 ? game->TimeLeft() / game->TimeLimit : 0;
        bar->SetLocalScale({1 - left, 1, 1});
        if (left >= nextScream)
            continue;
        nextScream -= step;
        Scream();
    }
}

void TsunamiBar::Scream()
{
    if (!audioSource || audioSource->IsPlaying() || screamSounds.empty())
        return;
    audioSource->clip = screamSounds[std::size_t(Random().Int(0, int(screamSounds.size())))];
    audioSource->Play();
}
}
