/*
 * Runs the offer of a locked vehicle, from the choice of window to what follows the purchase. Open
 * stores the vehicle in an Offer kept by the world and then opens the window for enough or too few
 * coins. The menu handlers read the vehicle from there, so it has to be set before a window opens.
 * While a window is open, one subscription waits for the purchase or for more coins. Once the
 * coins suffice, the second window gives way to the one that sells.
 */
#include "CurrencyMenus.h"

#include "CurrencyConditions.h"
#include "audio/AudioManager.h"
#include "menus/MenuCommands.h"
#include "mission/GameManager.h"
#include "scoring/DisplayIAPCurrencyCost.h"
#include "scoring/GarageConfig.h"
#include "scoring/StoreManager.h"
#include "scoring/VehiclePictures.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

using namespace engine;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
const Registered<CurrencyMenus> registered;

// Belongs to the world and not to a component, so that the static functions can set and read it
// without a CurrencyMenus at hand.
struct Offer
{
    VehicleType vehicle{};
    static Offer& Current() { return World::Current().Get<Offer>(); }
};

void Open(VehicleType vehicle, const char* enough, const char* notEnough)
{
    const std::optional<Scoring::StoreItemID> item = Scoring::ItemOf(vehicle);
    if (!item)
        return;
    Offer::Current().vehicle = vehicle;
    MenuManager::Instance().OpenMenu(StoreManager::Instance().CanAffordCurrencyPurchase(*item) ? enough : notEnough);
}
}

void CurrencyMenus::Describe(Fields<CurrencyMenus>& fields)
{
    fields.Add<&CurrencyMenus::EnoughCurrencyMenu, &CurrencyMenus::NotEnoughCurrencyMenu, &CurrencyMenus::unlockCarCurrencyCondition,
               &CurrencyMenus::unlockCarDisplayIAPCurrencyCount, &CurrencyMenus::notEnoughCurrencyIAPCurrencyCount,
               &CurrencyMenus::imagesParents>();
}

VehicleType CurrencyMenus::OfferedVehicle() { return Offer::Current().vehicle; }

void CurrencyMenus::OpenCommon(VehicleType vehicle) { Open(vehicle, CommonEnoughCurrencyMenuName, CommonNotEnoughCurrencyMenuName); }

void CurrencyMenus::OpenEndScreen(VehicleType vehicle)
{
    Open(vehicle, EndScreenEnoughCurrencyMenuName, EndScreenNotEnoughCurrencyMenuName);
}

void CurrencyMenus::CloseAll()
{
    for (const char* name : {CommonEnoughCurrencyMenuName, CommonNotEnoughCurrencyMenuName, EndScreenEnoughCurrencyMenuName,
                             EndScreenNotEnoughCurrencyMenuName})
        MenuManager::Instance().CloseMenu(name);
}

void CurrencyMenus::OnStart()
{
    On(MenuManager::Instance().MenuOpen, &CurrencyMenus::HandleMenuOpen);
    On(MenuManager::Instance().MenuClose, &CurrencyMenus::HandleMenuClose);
    // Close buttons are found in hidden windows too. The event follows a press of such a button,
    // so a window that the code closes after a purchase doesn't raise it from here.
    for (const Handle<CloseMenuCommand>& close : FindAllBelow<CloseMenuCommand>(Including::Inactive))
        if (const Handle<Button> button = close->Get<Button>())
            On(button->ButtonUp, [] { NothingBought.Raise(); });
}

void CurrencyMenus::HandleMenuOpen(MenuWindow& menu)
{
    const std::optional<Scoring::StoreItemID> item = Scoring::ItemOf(OfferedVehicle());
    if (!item)
        return;
    // Other menus must not get as far as the subscriptions, or they would overwrite the one in
    // waiting.
    if (EnoughCurrencyMenu == &menu)
    {
        waiting = On(StoreManager::Instance().ItemUnlocked, [this](Scoring::StoreItemID) { HandleItemUnlocked(); });
        unlockCarCurrencyCondition->itemID = *item;
        for (const Handle<DisplayIAPCurrencyCost>& price : unlockCarDisplayIAPCurrencyCount)
            price->SetItemID(*item);
    }
    else if (NotEnoughCurrencyMenu == &menu)
    {
        waiting = On(StoreManager::Instance().CurrencyCountChanged, [this](int) { HandleCurrencyCountChanged(); });
        notEnoughCurrencyIAPCurrencyCount->SetItemID(*item);
    }
    else
        return;
    for (const Handle<SceneObject>& pictures : imagesParents)
        ShowPictureOf(OfferedVehicle(), *pictures);
}

void CurrencyMenus::HandleMenuClose(MenuWindow& menu)
{
    // The subscription was made on a different event for each window, and has to be removed from
    // that same event.
    if (EnoughCurrencyMenu == &menu)
        StoreManager::Instance().ItemUnlocked.Remove(waiting);
    else if (NotEnoughCurrencyMenu == &menu)
        StoreManager::Instance().CurrencyCountChanged.Remove(waiting);
}

void CurrencyMenus::HandleItemUnlocked()
{
    // The purchase of some other item also raises the event, and must not close this window.
    if (!StoreManager::Instance().IsOwned(OfferedVehicle()))
        return;
    MenuManager::Instance().CloseMenu(EnoughCurrencyMenu);
    for (const Sound sound : {Sound::Unlock, Sound::Vroom})
        AudioManager::Announce(sound);
    const Handle<GameManager> game = GameManager::Instance();
    // Without a game, or on its end screen, the new vehicle is selected at once. In any other game
    // state the selection stays as it was.
    if (!game || game->GameState() == Gameplay::GameState::EndGameScreen)
        GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(OfferedVehicle());
    SpecificGarageVehicleBought.Raise();
}

void CurrencyMenus::HandleCurrencyCountChanged()
{
    // The item can be used without a check, because Open stores only vehicles that have one.
    if (!StoreManager::Instance().CanAffordCurrencyPurchase(*Scoring::ItemOf(OfferedVehicle())))
        return;
    // The close comes first because both windows keep their subscription in the same field, which
    // opening the other one overwrites.
    MenuManager::Instance().CloseMenu(NotEnoughCurrencyMenu);
    MenuManager::Instance().OpenMenu(EnoughCurrencyMenu);
}
}
