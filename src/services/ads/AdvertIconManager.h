#pragma once

#include "engine/object/Component.h"
#include "engine/object/EnumNames.h"

#include <map>
#include <vector>

namespace Trevalo
{
class AdvertIconPlacement;
class MenuWindow;

/// The menus with room for the publisher's icons.
enum class IconPlacementVariant
{
    CommonSceneLevelsMenu = 2,
    MenuScenePlayMenu = 3,
    GameSceneEndGameMenu = 4,
    MenuSceneGarageMenu = 5,
};
void Describe(engine::Names<IconPlacementVariant>& names);

/// The screen formats that an icon's place is made for.
enum class AdIconScreenVariant
{
    Aspect_Any = 0,
    Aspect_16x9 = 1,
    Aspect_4x3 = 2,
};
void Describe(engine::Names<AdIconScreenVariant>& names);

/// Registers with the SDK where the open menu has room for icons, until the menu closes or another window covers it.
class AdvertIconManager : public engine::Living
{
public:
    static AdvertIconManager& Instance();
    static void InitIcons();

    static bool IconsAvailable();
    static bool ScreenVariantMatch(AdIconScreenVariant variant);

    void RegisterClient(AdvertIconPlacement& placement);
    void RemoveClient(AdvertIconPlacement& placement);
    int GetVariantIconCount(IconPlacementVariant variant) const;

    AdvertIconManager();

private:
    using Icons = std::vector<AdvertIconPlacement*>;

    static void ShowIcon(AdvertIconPlacement& placement);
    static void HideIcon(const AdvertIconPlacement& placement);
    static int CalculateIconScreenSize(const AdvertIconPlacement& placement);
    void ShowIcons(bool show, IconPlacementVariant variant);
    static engine::Routine FollowMenus();
    void MoveIcons();
    void ListenToMenus();
    void SetMenuState(const MenuWindow& window, bool isOpen);
    void CountPopup(int change);
    void HandleLoadSceneStarted();

    std::map<IconPlacementVariant, Icons> iconPlacements; ///< in the order of their priority
    std::map<IconPlacementVariant, bool> variantState;    ///< whether its menu is open
    int hidePopupCounter = 0;                             ///< number of windows that hide the icons
    bool listens = false;
};
}
