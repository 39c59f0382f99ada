#pragma once

#include "engine/object/Component.h"

class AdServices;
class HXCrossPromoMechanism;
class HXInteractiveIconsManager;

/// Starts all that shows the publisher's other games, and follows the configuration and the returns to the game.
class CrossPromoServices : public engine::Component
{
public:
    /// Before the configuration is read: the SDK is ready only once the mechanism is.
    void Initialize(AdServices& ads);
    /// With every new configuration.
    void SetConfiguration();
    void LoadIcons();
    /// When the player returns: not too often.
    void RefreshCrossPromoAndIconsIfPossible();

    void ShowScreenAd();
    void HideScreenAd();

    // Places of the menus for icons, by their middle in pixels. One is hidden within so many seconds.
    void RegisterInteractiveIconPlace(int x, int y, int size);
    void UnregisterInteractiveIconPlace(int x, int y, float time);
    void UnregisterAllInteractiveIcons(float time);
    // Icons that stand in the scene, by their number.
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
