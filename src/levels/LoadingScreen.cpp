/*
 * Shows the loading progress as a bar and a percentage while its own window is open. The progress
 * is read from the state of the game in each update; events from the menus and the scene manager
 * only switch the component and choose between its two texts.
 */
#include "LoadingScreen.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Number.h"
#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/widgets/Label.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<LoadingScreen> registered;

/// Returns only fixed values: no frame is drawn during the long steps, which load the scene and then the level.
float ShareDone()
{
    const Handle<GameManager> game = GameManager::Instance();
    // No game yet gives 0, a game without a vehicle 60 %, and one with a vehicle 90 %. The window
    // closes without showing 100 %.
    return !game ? 0 : game->Vehicle ? 0.9f : 0.6f;
}
}

void LoadingScreen::Describe(Fields<LoadingScreen>& fields)
{
    fields.Add<&LoadingScreen::details, &LoadingScreen::title, &LoadingScreen::bar, &LoadingScreen::percent>();
}

void LoadingScreen::OnCreate()
{
    MenuManager& menus = MenuManager::Instance();
    On(menus.MenuOpen, [this](MenuWindow& window) {
        // The event tells of other windows too, so the object decides whether this one is meant.
        if (&window.Object() == &Object())
            SetEnabled(true);
    });
    On(menus.MenuClose, [this](MenuWindow& window) {
        if (&window.Object() == &Object())
            SetEnabled(false);
    });
    On(KeltoSceneManager::LoadSceneStarted, [this](const std::string& scene) {
        const bool isMission = KeltoSceneManager::SceneEquals(scene, KeltoSceneManager::GameSceneName);
        details->SetActive(isMission);
        title->SetActive(!isMission);
    });
    On(menus.MenuRegistered, [this, &menus](MenuWindow& window) {
        if (&window.Object() == &Object() && GameManager::Instance())
            menus.OpenMenu(&window, false); // the scene is loaded, but not its level
    });
    // Off until the window opens. The handlers above must still run while the component is
    // disabled, since one of them enables it.
    SetEnabled(false);
}

void LoadingScreen::OnUpdate()
{
    const float done = ShareDone();
    bar->SetLocalScale({done, 1, 1});
    percent->SetText(std::to_string(RoundToInt(done * 100)) + " %");
}
}
