#pragma once

#include "CrossPromoServices.h"
#include "publisher/common/PlatformCalls.h"

/// The facade's operations for the publisher's other games.
class HubrexCrossPromo : protected PlatformCalls
{
public:
    static void ShowScreenAd() { To(&CrossPromoServices::ShowScreenAd); }
    static void HideScreenAd() { To(&CrossPromoServices::HideScreenAd); }

    // Places for icons in the menus, by their centre in pixels. `time` is the longest time for hiding an icon, in seconds.
    static void RegisterInteractiveIconPlace(int x, int y, int size = -1)
    {
        To(&CrossPromoServices::RegisterInteractiveIconPlace, x, y, size);
    }
    static void UnregisterInteractiveIconPlace(int x, int y, float time)
    {
        To(&CrossPromoServices::UnregisterInteractiveIconPlace, x, y, time);
    }
    // Icons that are part of the scene, by the sceneIconId of a StageObjectAnimation.
    static void RegisterSceneInteractiveIcon(int iconId) { To(&CrossPromoServices::RegisterSceneInteractiveIcon, iconId); }
    static void UnregisterSceneInteractiveIcon(int iconId, float time)
    {
        To(&CrossPromoServices::UnregisterSceneInteractiveIcon, iconId, time);
    }
    static void UnregisterAllInteractiveIcons(float time) { To(&CrossPromoServices::UnregisterAllInteractiveIcons, time); }
    static void UnregisterAllInteractiveIconPlaces(float time) { UnregisterAllInteractiveIcons(time); } ///< the same
    static int GetAvailableIconsCount() { return To(&CrossPromoServices::GetAvailableIconsCount); }
    /// Number of games that the window of other games would list.
    static int CountMoreGames() { return To(&CrossPromoServices::CountMoreGames); }
};
