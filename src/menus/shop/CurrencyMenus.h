#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
class CurrencyOnlyCondition;
class DisplayIAPCurrencyCost;
class MenuWindow;

/// Two windows for a locked vehicle: one that sells it, and one for players with too few coins. Garage and missions share one pair, the end
/// screen has another.
class CurrencyMenus : public engine::Component
{
public:
    static constexpr const char* CommonEnoughCurrencyMenuName = "CommonCurrencyEnoughMenu";
    static constexpr const char* CommonNotEnoughCurrencyMenuName = "CommonCurrencyNotEnoughMenu";
    static constexpr const char* EndScreenEnoughCurrencyMenuName = "EndScreenCurrencyEnoughMenu";
    static constexpr const char* EndScreenNotEnoughCurrencyMenuName = "EndScreenCurrencyNotEnoughMenu";

    static inline engine::Event<> SpecificGarageVehicleBought;
    static inline engine::Event<> NothingBought; ///< the player has closed a window without buying

    engine::Handle<MenuWindow> EnoughCurrencyMenu;
    engine::Handle<MenuWindow> NotEnoughCurrencyMenu;
    engine::Handle<CurrencyOnlyCondition> unlockCarCurrencyCondition;
    std::vector<engine::Handle<DisplayIAPCurrencyCost>> unlockCarDisplayIAPCurrencyCount;
    engine::Handle<DisplayIAPCurrencyCost> notEnoughCurrencyIAPCurrencyCount;
    std::vector<engine::Handle<engine::SceneObject>> imagesParents; ///< their children are named like vehicle types

    static void Describe(engine::Fields<CurrencyMenus>& fields);

    /// The vehicle that is or was last offered.
    static VehicleType OfferedVehicle();
    /// Does nothing for a vehicle that isn't for sale.
    static void OpenCommon(VehicleType vehicle);
    static void OpenEndScreen(VehicleType vehicle);
    static void CloseAll();

protected:
    void OnStart() override;

private:
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleItemUnlocked();
    void HandleCurrencyCountChanged();

    engine::Subscription waiting; ///< for the purchase, or for more coins
};
}
