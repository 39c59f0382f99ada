/*
 * Interrupts a running mission with a video whenever an interval of game time has passed. OnStart
 * subscribes to events only if adverts are on and the chosen game mode is an enabled one. The
 * start of the game launches WaitForNext, which opens the popup, pauses the level and starts
 * Countdown, which asks for the video. The result reaches Finish, which closes the popup, and the
 * handler of that closing ends the pause. Meanwhile adInProgress holds WaitForNext back.
 */
#include "AutoAdvertMenu.h"

#include "AdManager.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/widgets/Label.h"

#include <algorithm>
#include <cmath>

namespace Trevalo
{
namespace
{
const engine::Registered<AutoAdvertMenu> registered;
}

void AutoAdvertMenu::Describe(engine::Fields<AutoAdvertMenu>& fields)
{
    fields.Add<&AutoAdvertMenu::enabledGameModes, &AutoAdvertMenu::defaultIntervalSeconds, &AutoAdvertMenu::autoAdvertPopupName,
               &AutoAdvertMenu::autoAdvertPopupDelay, &AutoAdvertMenu::delayCountdownFormat, &AutoAdvertMenu::timeUntilAdLabel,
               &AutoAdvertMenu::videoAdVariant>();
}

void AutoAdvertMenu::OnStart()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    if (!AdManager::ShowAdsCheck() || !game || std::ranges::find(enabledGameModes, Settings::Chosen().GameMode()) == enabledGameModes.end())
        return;
    On(game->GameStarted, [this] {
        // A repeated GameStarted must not start a second loop beside the first.
        if (!waiting.IsRunning())
            waiting = StartRoutine(WaitForNext());
    });
    On(MenuManager::Instance().MenuClosed, [this](MenuWindow& window) {
        if (window.Object().Name() == autoAdvertPopupName)
            GameManager::Instance()->PauseLevel(false);
    });
    On(VideoAdRequest::VideoAdCycleCompleted, [this](VideoAdRequest::VideoAdVariant variant) { Finish(variant, true); });
    On(VideoAdRequest::VideoAdCycleCanceled, [this](VideoAdRequest::VideoAdVariant variant) { Finish(variant, false); });
    On(VideoAdRequest::VideoAdCycleFailed, [this](VideoAdRequest::VideoAdVariant variant) { Finish(variant, false); });
}

int AutoAdvertMenu::Interval() const
{
    return HubrexUtil::GetRemoteParameterInt(RemoteParamName::FREE_DRIVE_AUTO_ADVERT_INTERVAL, defaultIntervalSeconds);
}

engine::Routine AutoAdvertMenu::WaitForNext()
{
    int interval = Interval();
    for (float last = GameTime().Now();; co_await engine::NextFrame())
    {
        // Moves along with the clock while an ad is in progress, so that a full interval passes
        // after its end.
        if (adInProgress)
            last = GameTime().Now();
        if (adInProgress || GameTime().Now() - last < float(interval))
            continue;
        if (!VideoAdRequest::IsVideoAdAvailable(videoAdVariant) || GameManager::Instance()->GameState() != GameState::Playing)
        {
            // With 300 seconds, a miss at 300 sets this to 450, and the next try comes at 750.
            last = GameTime().Now() + float(interval) / 2; // no ad now; tries again after one and a half intervals
            continue;
        }
        interval = Interval();
        adInProgress = true;
        MenuManager::Instance().OpenMenu(autoAdvertPopupName);
        GameManager::Instance()->PauseLevel(true);
        StartRoutine(Countdown());
    }
}

engine::Routine AutoAdvertMenu::Countdown()
{
    // The level is paused by now, so the countdown goes by real time, unlike the interval.
    const float end = GameTime().RealNow() + float(autoAdvertPopupDelay);
    // Rounded up: with 4.2 seconds left, the default format gives "5...".
    for (; GameTime().RealNow() < end; co_await engine::NextFrame())
        if (timeUntilAdLabel)
            timeUntilAdLabel->SetText(engine::Format(delayCountdownFormat, {engine::ToText(std::ceil(end - GameTime().RealNow()), 0)}));
    // Must precede the request: the result may arrive during that call, and Finish ignores it
    // while this is false.
    isVideoRunning = true;
    VideoAdRequest::ShowVideoAdOnly(videoAdVariant);
}

void AutoAdvertMenu::Finish(VideoAdRequest::VideoAdVariant variant, bool isWatched)
{
    // The events report all videos, so only a result for this variant, and after our own request,
    // counts.
    if (variant != videoAdVariant || !std::exchange(isVideoRunning, false))
        return;
    adInProgress = !isWatched;
    MenuManager::Instance().CloseMenu(autoAdvertPopupName);
}
}
