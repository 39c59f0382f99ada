/*
 * Hides its object at once when a menu opens or the game finishes. When a menu closes or a level
 * is loaded, it works out visibility afresh from the menus and the game state, so no count of open
 * menus has to be kept in step.
 */
#include "HideBehindMenus.h"

#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<HideBehindMenus> registered;
}

void HideBehindMenus::OnStart()
{
    MenuManager& menus = MenuManager::Instance();
    On(menus.MenuOpened, [this](MenuWindow& menu) {
        if (menu.windowType != MenuWindowType::IndependentWindow)
            Hide();
    });
    On(menus.MenuClose, [this](MenuWindow& menu) { ShowUnlessBehind(&menu); });
    if (const engine::Handle<GameManager> game = GameManager::Instance())
    {
        On(game->GameFinished, &HideBehindMenus::Hide);
        On(game->LevelLoaded, [this] { ShowUnlessBehind(nullptr); });
    }
}

void HideBehindMenus::Hide()
{
    // Real-time animations jump to their end first, so that deactivating the object doesn't leave
    // them halfway.
    for (const engine::Handle<StageObjectAnimation>& animation : FindAllBelow<StageObjectAnimation>())
        if (animation->timeMode == AnimationContainers::TimeMode::RealTime) // the others are countdowns, which go on later
            animation->Complete();
    Object().SetActive(false);
}

void HideBehindMenus::ShowUnlessBehind(const MenuWindow* closing)
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    const bool isOver = game && game->GameState() == GameState::EndGameScreen;
    // The closing menu is left out, as it may still count as open. Independent windows never hide
    // the object, while the end screen does so even with no menu open.
    Object().SetActive(!isOver && std::ranges::none_of(MenuManager::Instance().MenuWindows(), [=](const auto& entry) {
        const MenuWindow& menu = *entry.second;
        return menu.IsOpenOrOpening() && &menu != closing && menu.windowType != MenuWindowType::IndependentWindow;
    }));
}
}
