/*
 * Runs a round progress as the countdown of one window and releases a button when the time is up.
 * The events of MenuManager drive it: the progress is reset when the window starts to open, played
 * once it is open and stopped when it closes. A pause of the application halts the countdown and
 * later resumes it, while a video ad halts it until the window opens again.
 */
#include "MenuWindowTimer.h"

#include "engine/data/Log.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "services/ads/VideoAdRequest.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/widgets/RoundProgress.h"

namespace Trevalo
{
namespace
{
const engine::Registered<MenuWindowTimer> registered;
}

void MenuWindowTimer::Describe(engine::Fields<MenuWindowTimer>& fields)
{
    fields.Add<&MenuWindowTimer::defaultMenuTimeLimit, &MenuWindowTimer::remoteTimeLimitKey, &MenuWindowTimer::menuWindowName,
               &MenuWindowTimer::menuTimeoutButton, &MenuWindowTimer::roundProgress>();
}

void MenuWindowTimer::OnCreate()
{
    // Without a progress no handler is connected, so the handlers can use it unchecked. OnPause
    // doesn't depend on these connections and checks for itself.
    if (!roundProgress)
        return;
    MenuManager& menus = MenuManager::Instance();
    OnWindow(menus.MenuOpen, &MenuWindowTimer::HandleMenuOpen);
    OnWindow(menus.MenuOpened, &MenuWindowTimer::HandleMenuOpened);
    OnWindow(menus.MenuClose, &MenuWindowTimer::HandleMenuClose);
    On(roundProgress->TimePassed, [this] { menuTimeoutButton->Release(); });
    On(VideoAdRequest::VideoAdCycleStarted, [this] { PauseForVideo(); });
}

// The events report any window, so the wrapper passes on just those whose object has the
// configured name.
void MenuWindowTimer::OnWindow(engine::Event<MenuWindow&>& event, void (MenuWindowTimer::*handler)())
{
    On(event, [this, handler](MenuWindow& window) {
        if (window.Object().Name() == menuWindowName)
            (this->*handler)();
    });
}

void MenuWindowTimer::HandleMenuOpen() { roundProgress->ResetProgress(); }

void MenuWindowTimer::HandleMenuOpened()
{
    pausedByEvent = false;
    // The limit is read at each opening, not once at creation.
    roundProgress->PlayProgress(HubrexUtil::GetRemoteParameterFloat(remoteTimeLimitKey, defaultMenuTimeLimit, 1));
}

void MenuWindowTimer::HandleMenuClose() { roundProgress->StopProgress(); }

void MenuWindowTimer::PauseForVideo()
{
    if (pausedByEvent || !roundProgress->IsRunning() || !VideoAdRequest::IsCycleOpen())
        return;
    engine::Log().Info("PAUSE ON EVENT");
    // The application's pause may have halted the progress already. The flag is set even then, so
    // that OnPause(false) doesn't resume it.
    if (!roundProgress->IsPaused())
        roundProgress->PauseProgress();
    pausedByEvent = true;
}

void MenuWindowTimer::OnPause(bool pause)
{
    const engine::Handle<MenuWindow> window = MenuManager::Instance().GetMenu(menuWindowName);
    // The last condition drops calls that would change nothing, such as a resume while the
    // progress is running.
    if (pausedByEvent || !roundProgress || !window || window->CurrentMenuState() != MenuState::Open || roundProgress->IsPaused() == pause)
        return;
    pause ? roundProgress->PauseProgress() : roundProgress->UnPauseProgress();
}
}
