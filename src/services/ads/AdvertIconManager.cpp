/*
 * Keeps the SDK's interactive icons at the pixel positions of the placements that belong to the
 * open menus. Placements register under a variant, variantState holds which variants have their
 * menu open, and hidePopupCounter counts what lies over them. Icons are registered with the SDK
 * only while their variant is open and the counter is 0. Menu, rating and scene events change this
 * state, and opened menus or a new screen size wait for the end of the frame before the icons are
 * placed.
 */
#include "AdvertIconManager.h"

#include "AdvertIconPlacement.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "base/util/TaskletHost.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "ui/layout/PlacementManager.h"
#include "ui/layout/ScreenChangeHandler.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const StartupService service(StartupStep::AdvertIcons, AdvertIconManager::InitIcons);

// These hide the icons whatever their windowType is.
constexpr const char* hideIconsMenus[] = {
    "SkipLevel", "UnlockLevel", "Settings", "VideoAdCanceledMenu", "VideoAdNotAvailableMenu", "CongratulationsMenu", "CloudInfo"};

struct MenuVariantData
{
    const char* menuName;
    IconPlacementVariant variant;
    std::string sceneName; ///< empty: any scene
};
// SetMenuState goes through the whole table, so a menu may have several rows for different scenes.
const MenuVariantData menuVariants[] = {
    {"Play", IconPlacementVariant::MenuScenePlayMenu, KeltoSceneManager::MenuSceneName},
    {"Levels", IconPlacementVariant::CommonSceneLevelsMenu},
    {"EndGameMenu", IconPlacementVariant::GameSceneEndGameMenu, KeltoSceneManager::GameSceneName},
    {"Garage", IconPlacementVariant::MenuSceneGarageMenu, KeltoSceneManager::MenuSceneName},
};

/// Popups darken the menu, and icons would stay bright over it. BackgroundMenu is behind the end screen, which has an icon of its own.
bool HidesIcons(const MenuWindow& window)
{
    // Depends only on the window's type and name, so opening and closing a window normally give
    // the same answer and the popup count returns to its old value.
    const std::string& name = window.Object().Name();
    return (window.windowType == MenuWindowType::PopupWindow && name != "BackgroundMenu") ||
           std::ranges::find(hideIconsMenus, name) != std::end(hideIconsMenus);
}
}

void Describe(engine::Names<IconPlacementVariant>& names)
{
    using enum IconPlacementVariant;
    names.Add<CommonSceneLevelsMenu, MenuScenePlayMenu, GameSceneEndGameMenu, MenuSceneGarageMenu>();
}

void Describe(engine::Names<AdIconScreenVariant>& names)
{
    names.Add<AdIconScreenVariant::Aspect_Any, AdIconScreenVariant::Aspect_16x9, AdIconScreenVariant::Aspect_4x3>();
}

AdvertIconManager& AdvertIconManager::Instance() { return engine::World::Current().Get<AdvertIconManager>(); }

AdvertIconManager::AdvertIconManager()
{
    // The rating prompt comes from the SDK and raises no menu events, so it is counted here: 1
    // when it opens, -1 when it succeeds or fails.
    Hubrex::RateThisAppWasOpenEvent.AddOwned(Life(), [this] { CountPopup(1); });
    Hubrex::RateThisAppSuccessEvent.AddOwned(Life(), [this] { CountPopup(-1); });
    Hubrex::RateThisAppFailEvent.AddOwned(Life(), [this] { CountPopup(-1); });
}

void AdvertIconManager::InitIcons()
{
    if (!std::exchange(Instance().listens, true))
        Instance().ListenToMenus();
}

void AdvertIconManager::ListenToMenus()
{
    MenuManager& menus = MenuManager::Instance();
    // A menu that opened before this subscription won't raise MenuOpened again.
    if (const engine::Handle<MenuWindow> menu = menus.CurrentMenu())
        SetMenuState(*menu, true);
    menus.MenuOpened.AddOwned(Life(), [this](MenuWindow& window) { SetMenuState(window, true); });
    menus.MenuClose.AddOwned(Life(), [this](MenuWindow& window) { SetMenuState(window, false); });
    // A popup counts from MenuOpen to MenuClosed, while a menu's own icons last only from
    // MenuOpened to MenuClose. So icons stay away during the popup's transitions too.
    menus.MenuOpen.AddOwned(Life(), [this](MenuWindow& window) { CountPopup(HidesIcons(window)); });
    // The negated bool is -1 or 0, and 0 leaves the count as it is.
    menus.MenuClosed.AddOwned(Life(), [this](MenuWindow& window) { CountPopup(-HidesIcons(window)); });
    KeltoSceneManager::LoadSceneStarted.Add(this, &AdvertIconManager::HandleLoadSceneStarted);
    ScreenChangeHandler::ScreenSizeChanged.AddOwned(Life(), [] { TaskletHost::HostTasklet(FollowMenus()); });
    Hubrex::HubrexIsReadyEvent.AddOwned(Life(), [this] { MoveIcons(); }); // until then the SDK refuses icons
}

bool AdvertIconManager::IconsAvailable() { return Hubrex::IsFunctionalityEnable(HXFunctionality::interactive_icons); }

bool AdvertIconManager::ScreenVariantMatch(AdIconScreenVariant variant)
{
    // The casts prevent an integer division. 1920 by 1080 gives 1.78 and matches Aspect_16x9; 1024
    // by 768 gives 1.33 and matches Aspect_4x3, as does every other ratio below the limit.
    const float ratio = float(PlacementManager::ScreenWidth()) / float(PlacementManager::ScreenHeight());
    return variant == AdIconScreenVariant::Aspect_Any || (variant == AdIconScreenVariant::Aspect_16x9) == (ratio >= 1.7277777f);
}

// Places

void AdvertIconManager::RegisterClient(AdvertIconPlacement& placement)
{
    Icons& icons = iconPlacements[placement.iconVariant];
    // Only the pointer is kept, so a placement must go through RemoveClient before it is
    // destroyed.
    icons.push_back(&placement);
    // Lower priorities come first and are registered first; equal ones keep the order in which
    // they arrived.
    std::ranges::stable_sort(icons, {}, [](const AdvertIconPlacement* icon) { return icon->priority; });
    // The menu may have opened before this placement arrived, and then no later event would show
    // its icon.
    if (variantState[placement.iconVariant] && hidePopupCounter == 0)
        ShowIcon(placement);
}

void AdvertIconManager::RemoveClient(AdvertIconPlacement& placement)
{
    // A placement that isn't in the list is left alone, so a second removal doesn't reach the SDK.
    if (std::erase(iconPlacements[placement.iconVariant], &placement) > 0)
        HideIcon(placement);
}

int AdvertIconManager::GetVariantIconCount(IconPlacementVariant variant) const
{
    // Uses find because operator[] would add an entry and can't be used in a const method.
    const auto found = iconPlacements.find(variant);
    return found == iconPlacements.end() ? 0 : int(found->second.size());
}

void AdvertIconManager::ShowIcon(AdvertIconPlacement& placement)
{
    const engine::Vector3 place = PlacementManager::Instance().Cam()->WorldToScreen(placement.Position());
    // The pixels are stored because HideIcon must name the same place later, when the placement or
    // the camera may have moved.
    placement.PositionX = int(place.x);
    placement.PositionY = int(place.y);
    Hubrex::RegisterInteractiveIconPlace(placement.PositionX, placement.PositionY, CalculateIconScreenSize(placement));
}

void AdvertIconManager::HideIcon(const AdvertIconPlacement& placement)
{
    Hubrex::UnregisterInteractiveIconPlace(placement.PositionX, placement.PositionY, 0);
}

/// Its height in pixels.
int AdvertIconManager::CalculateIconScreenSize(const AdvertIconPlacement& placement)
{
    // orthographicSize is half of the visible height. With 5, 10 units are visible, so a placement
    // 1 unit high on a screen of 1080 pixels gets 108.
    const float visible = PlacementManager::Instance().Cam()->orthographicSize * 2;
    return int(placement.Height() / visible * float(engine::Screen::Current().height));
}

void AdvertIconManager::ShowIcons(bool show, IconPlacementVariant variant)
{
    for (AdvertIconPlacement* placement : iconPlacements[variant])
        show ? ShowIcon(*placement) : HideIcon(*placement);
}

/// Moves the icons at the end of the frame, when the menus' layout is done.
engine::Routine AdvertIconManager::FollowMenus()
{
    co_await engine::EndOfFrame();
    Instance().MoveIcons();
}

/// Unregisters the icons, and registers them again at their current positions.
void AdvertIconManager::MoveIcons()
{
    // Variants that are closed or covered are skipped; ShowIcon calculates their positions when
    // they return.
    for (const auto& [variant, isOpen] : variantState)
        if (isOpen && hidePopupCounter == 0)
        {
            // Must come first: ShowIcon overwrites the stored position, and the old place could no
            // longer be unregistered.
            ShowIcons(false, variant);
            ShowIcons(true, variant);
        }
}

// Menus

void AdvertIconManager::SetMenuState(const MenuWindow& window, bool isOpen)
{
    for (const MenuVariantData& menu : menuVariants)
        if (window.Object().Name() == menu.menuName && KeltoSceneManager::CurrentSceneEquals(menu.sceneName))
        {
            // Set before the routine is started, since MoveIcons reads it at the end of the frame.
            // A menu that closes by then gets no icons.
            variantState[menu.variant] = isOpen;
            if (isOpen)
                TaskletHost::HostTasklet(FollowMenus()); // the end screen only moves aside later in this frame
            else if (hidePopupCounter == 0)
                ShowIcons(false, menu.variant);
        }
}

/// The first window over the icons hides them, and they return when the last one closes.
void AdvertIconManager::CountPopup(int change)
{
    const int before = hidePopupCounter;
    // Closing a window after a scene change has reset the count would give -1. The next popup
    // would then only bring it to 0 and fail to hide the icons.
    hidePopupCounter = std::max(hidePopupCounter + change, 0);
    // Only a step from or to 0 matters: 0 to 1 hides the icons, 1 to 2 changes nothing, 1 to 0
    // shows them.
    if ((before == 0) != (hidePopupCounter == 0))
        for (const auto& [variant, isOpen] : variantState)
            if (isOpen)
                ShowIcons(hidePopupCounter == 0, variant);
}

void AdvertIconManager::HandleLoadSceneStarted()
{
    // Goes through all variants, open or not. Their keys exist already, so the lookup in ShowIcons
    // adds nothing to the map during the loop.
    for (const auto& [variant, icons] : iconPlacements)
        ShowIcons(false, variant);
    // The new scene starts with no menu open and nothing over the icons. The placements stay in
    // their lists until RemoveClient takes them out.
    variantState.clear();
    hidePopupCounter = 0;
}
}
