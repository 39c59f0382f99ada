/*
 * Reacts to a vehicle bought while the end screen is open, and switches objects by whether the
 * next vehicle is for sale. The first component ties its purchase handler to the opening and
 * closing of the end screen; a purchase prepares a congratulation window for the offered vehicle
 * and then opens it. The second one asks garage and store at its creation, after a mission and
 * after an unlocked item.
 */
#include "ShowCurrencyPopupAtEndScreen.h"

#include "menus/garage/GarageSelection.h"
#include "menus/shop/CurrencyMenus.h"
#include "mission/GameManager.h"
#include "scoring/GarageConfig.h"
#include "scoring/StoreManager.h"
#include "scoring/VehicleOrder.h"
#include "scoring/VehiclePictures.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ShowCurrencyPopupAtEndScreen, ShowWithNextVehicleForSale> registered;

bool IsEndScreen(const MenuWindow& menu) { return menu.Object().Name() == "EndGameMenu"; }
}

void ShowCurrencyPopupAtEndScreen::Describe(Fields<ShowCurrencyPopupAtEndScreen>& fields)
{
    using Self = ShowCurrencyPopupAtEndScreen;
    fields.Add<&Self::CongratulationsCurrencyPurchase, &Self::CongratulationsCurrencyPurchaseImagesParent,
               &Self::CongratulationsCurrencyPurchaseSetGarageVehicleType>();
}

void ShowCurrencyPopupAtEndScreen::OnStart()
{
    On(MenuManager::Instance().MenuOpen, [this](MenuWindow& menu) {
        if (IsEndScreen(menu))
            purchases = On(CurrencyMenus::SpecificGarageVehicleBought, &ShowCurrencyPopupAtEndScreen::HandleSpecificGarageVehicleBought);
    });
    On(MenuManager::Instance().MenuClose, [this](MenuWindow& menu) {
        if (!IsEndScreen(menu))
            return;
        // Purchases made outside the end screen must not open the congratulation window, so the
        // handler goes when this menu closes.
        CurrencyMenus::SpecificGarageVehicleBought.Remove(purchases);
        CurrencyMenus::CloseAll();
    });
}

void ShowCurrencyPopupAtEndScreen::HandleSpecificGarageVehicleBought()
{
    ShowPictureOf(CurrencyMenus::OfferedVehicle(), *CongratulationsCurrencyPurchaseImagesParent);
    CongratulationsCurrencyPurchaseSetGarageVehicleType->vehicleType = CurrencyMenus::OfferedVehicle();
    MenuManager::Instance().OpenMenu(CongratulationsCurrencyPurchase);
}

void ShowWithNextVehicleForSale::Describe(Fields<ShowWithNextVehicleForSale>& fields)
{
    fields.Add<&ShowWithNextVehicleForSale::isForSale>();
}

void ShowWithNextVehicleForSale::OnCreate()
{
    On(GameManager::Instance()->GameFinished, &ShowWithNextVehicleForSale::Refresh);
    On(Scoring::StoreManager::Instance().ItemUnlocked, [this] { Refresh(); });
    Refresh();
}

void ShowWithNextVehicleForSale::Refresh()
{
    const auto next = TryGetNextVehicle(GarageConfigDataManager::Instance().Config().CurrentVehicleType());
    // The object is on when both sides agree: with isForSale false it shows if there is no next
    // vehicle or the player owns it already.
    Object().SetActive((next && !Scoring::StoreManager::Instance().IsOwned(*next)) == isForSale);
}
}
