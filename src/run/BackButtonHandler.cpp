/*
 * Turns the release of a key into an action in steps: Situation gathers the state of menus,
 * mission, adverts and recorder into one value, MeaningOfBackKey or MeaningOfMenuKey makes a
 * KeyMeaning of it, and Do carries that out. The question whether to exit takes a path of its own,
 * from CloseGameCommand through a popup of the SDK to the handler of its answer, with
 * closeGamePopupOpened set in between.
 */
#include "BackButtonHandler.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/data/PreferenceStore.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "hud/endscreen/EndScreen.h"
#include "mission/CrashHandling.h"
#include "mission/recording/GameStateRecorder.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "services/ads/AdManager.h"
#include "services/ads/VideoAdRequest.h"
#include "ui/menus/DimmManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BackButtonHandler> registered;
const Registered<CloseGameCommand> closeGame;
}

Handle<BackButtonHandler> BackButtonHandler::Instance() { return World::Current().Find<BackButtonHandler>(); }

void BackButtonHandler::Describe(Fields<BackButtonHandler>& fields)
{
    fields.Add<&BackButtonHandler::closeGamePopupTitle, &BackButtonHandler::closeGamePopupText, &BackButtonHandler::closeGamePopupButtons,
               &BackButtonHandler::pauseMenuName, &BackButtonHandler::loadinMenuName, &BackButtonHandler::settingsMenuName,
               &BackButtonHandler::ignoredPopups, &BackButtonHandler::toldMenus>();
}

// Reacts to the release, so a key that is held down counts once.
void BackButtonHandler::OnUpdate()
{
    if (Input().WentUp(Key::Escape))
        HandleBackButton();
    if (Input().WentUp(Key::Menu))
        HandleMenuButton();
}

void BackButtonHandler::OnPause(bool paused)
{
    // A phone's system may end a paused program without further notice, so this can be the last
    // chance to save.
    if (paused)
        Preferences().Save();
}

// The objects asked here need not exist in every scene. A missing one leaves its field false, or
// the game state at its default.
KeySituation BackButtonHandler::Situation() const
{
    const MenuManager& menus = MenuManager::Instance();
    const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
    const Handle<CrashHandling> crashes = CrashHandling::Instance();
    const Handle<EndScreen> results = EndScreen::Instance();
    const Handle<MenuWindow> popup = menus.CurrentPopupMenu();
    const auto isNamed = [](const Handle<MenuWindow>& window, const std::string& name) {
        return window && window->Object().Name() == name;
    };
    KeySituation now;
    if (const Handle<GameManager> game = GameManager::Instance())
        now.game = game->GameState();
    now.isMainMenu = KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName);
    now.isVideoRunning = VideoAdRequest::IsCycleOpen() || AdManager::IsScreenTaken();
    now.isRewinding = recorder && recorder->State() == RecorderState::Rewinding;
    now.isRunningBack = recorder && recorder->State() == RecorderState::ForcingRewind;
    now.isOfferOpen = crashes && crashes->IsOfferOpen();
    // The pause menu and the loading window can be the current popup as well, but neither may be
    // closed as one: the first has its own meanings in Do, the second belongs to whoever is
    // loading. With "DrivePopup" in front the result is false too, as it is on the ignored list.
    now.canClosePopup = popup && !isNamed(popup, pauseMenuName) && !isNamed(popup, loadinMenuName) &&
                        std::ranges::find(ignoredPopups, popup->Object().Name()) == ignoredPopups.end();
    now.windows = menus.WindowsInCycle();
    now.isPauseMenuInFront = isNamed(menus.CurrentMenu(), pauseMenuName);
    // A window that is still opening counts already, and a name that the scene has no menu for is
    // passed over.
    now.isBeingTold = std::ranges::any_of(toldMenus, [&](const std::string& name) {
        const Handle<MenuWindow> window = menus.GetMenu(name);
        return window && window->IsOpenOrOpening();
    });
    now.areResultsComing = results && results->IsComing();
    return now;
}

void BackButtonHandler::Do(KeyMeaning meaning)
{
    MenuManager& menus = MenuManager::Instance();
    switch (meaning)
    {
    case KeyMeaning::Nothing: break;
    case KeyMeaning::ClosePopup: menus.CloseLastPopup(); break;
    case KeyMeaning::GoBack: menus.GoBack(); break;
    // Plays a whole press of Return, so that whatever listens for that key goes on as if the
    // player had pressed it.
    case KeyMeaning::GoOn: Input().Hold(Key::Return).Release(Key::Return); break;
    case KeyMeaning::LeaveMission: LeaveMission(); break;
    case KeyMeaning::OpenPauseMenu: menus.OpenMenu(pauseMenuName); break;
    case KeyMeaning::TogglePauseMenu: TogglePauseMenu(); break;
    case KeyMeaning::OpenSettings: menus.OpenMenu(settingsMenuName); break;
    }
}

void BackButtonHandler::LeaveMission()
{
    // Opened before the scene is requested, so that it covers the change.
    MenuManager::Instance().OpenMenu(loadinMenuName, false);
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::MenuSceneName);
}

void BackButtonHandler::TogglePauseMenu()
{
    MenuManager& menus = MenuManager::Instance();
    const Handle<MenuWindow> menu = menus.GetMenu(pauseMenuName);
    if (!menu)
        return;
    // A menu that is still opening counts as open, so a quick second press closes it again.
    menu->IsOpenOrOpening() ? menus.CloseMenu(pauseMenuName) : menus.OpenMenu(pauseMenuName);
}

void BackButtonHandler::OpenCloseGamePopup()
{
    // Reads the old flag and sets it in one step. While the question is unanswered a further call
    // ends here; otherwise the answer would be handled twice.
    if (std::exchange(closeGamePopupOpened, true))
        return;
    // Subscribed before the popup is shown, so that no answer can be missed.
    Once(Hubrex::PopupButtonClickEvent, [this](const std::string& button) { HandleHubrexPopupButtonClickEvent(button); });
    if (const Handle<GameManager> game = GameManager::Instance())
        game->PauseLevel(true);
    if (const Handle<DimmManager> dimming = DimmManager::Instance())
        dimming->EnableDimm(true, DimmLayer::Everything);
    Hubrex::ShowPopup(closeGamePopupTitle, closeGamePopupText, closeGamePopupButtons);
}

void BackButtonHandler::HandleHubrexPopupButtonClickEvent(const std::string& button)
{
    // Comes before the answer is looked at, because quitting leaves no later moment for it.
    Preferences().Save();
    // Only the first text exits, and any other answer resumes the game. The list must therefore
    // hold at least one text.
    if (button == closeGamePopupButtons.front())
        return World::Current().Quit();
    // Once has used up its subscription by now, and clearing the flag lets the next question make
    // a new one.
    closeGamePopupOpened = false;
    if (const Handle<DimmManager> dimming = DimmManager::Instance())
        dimming->DisableDimm(true, DimmLayer::Everything);
    if (const Handle<GameManager> game = GameManager::Instance())
        game->PauseLevel(false);
}

void CloseGameCommand::HandlePressed(Button&)
{
    // In a scene without a handler the button does nothing.
    if (const Handle<BackButtonHandler> handler = BackButtonHandler::Instance())
        handler->OpenCloseGamePopup();
}
}
