#pragma once

#include "engine/object/Component.h"

class AdServices;
class HXCrossPromoMechanism;
class HXInteractiveIconsManager;

/// Starts everything that promotes the publisher's other games, and updates it with new configurations and when the player leaves the game
/// or returns to it.
class CrossPromoServices : public engine::Component
{
public:
    /// Called before the configuration is read: the SDK becomes ready only after the mechanism.
    void Initialize(AdServices& ads);
    /// Called with every new configuration.
    void SetConfiguration();
    void LoadIcons();
    /// Called when the player leaves the game and on the return. Refreshes once per CPRefreshTime at most.
    void RefreshCrossPromoAndIconsIfPossible();

    void ShowScreenAd();
    void HideScreenAd();

    // Places for icons in the menus, by their centre in pixels. `time` is the longest time for hiding an icon, in seconds.
    void RegisterInteractiveIconPlace(int x, int y, int size);
    void UnregisterInteractiveIconPlace(int x, int y, float time);
    void UnregisterAllInteractiveIcons(float time);
    // Icons that are part of the scene, by their number.
    void RegisterSceneInteractiveIcon(int iconId);
    void UnregisterSceneInteractiveIcon(int iconId, float time);
    int GetAvailableIconsCount();
    int CountMoreGames();

private:
    void TryShowFirstCrossPromo();

    engine::Handle<AdServices> ads;
    engine::Handle<HXCrossPromoMechanism> mechanism;
    engine::Handle<HXInteractiveIconsManager> icons;
    float CPRefreshTime = 10; ///< minutes
};
