#include "CurrencyMenus.h"
#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "scoring/DisplayIAPCurrencyCost.h"
#include "scoring/DisplayItemCount.h"
#include "scoring/GarageConfig.h"
#include "scoring/StoreManager.h"
#include "scoring/VehicleOrder.h"
#include "scoring/VehiclePictures.h"
#include "ui/input/Button.h"
#include "ui/input/ButtonCommand.h"
#include "ui/widgets/Label.h"

#include <algorithm>

using namespace engine;
using Trevalo::Scoring::StoreManager;

// Elements of the store's windows, other than prices. Only scenes name these classes.
namespace Trevalo
{
namespace
{
/// "180 coins to go": what the player lacks to pay a price.
std::string MissingCoins(int price, int coins)
{
    return TextUtils::IntFormater(float(price - coins)) + (price - coins == 1 ? " coin to go" : " coins to go");
}

/// Shows how many coins the player still needs for the offered vehicle.
class CoinsToGo : public Component
{
public:
    Handle<Label> title;
    Handle<SceneObject> bar; ///< its x scale is the share of the price that the player has

    static void Describe(Fields<CoinsToGo>& fields) { fields.Add<&CoinsToGo::title, &CoinsToGo::bar>(); }

protected:
    void OnUpdate() override
    {
        const std::optional<Scoring::StoreItemID> item = Scoring::ItemOf(CurrencyMenus::OfferedVehicle());
        const int price = item ? StoreManager::GetItemCurrencyCost(*item) : 0;
        const int coins = StoreManager::Instance().CurrencyCount();
        if (price <= coins || std::exchange(shownFor, {coins, price}) == std::pair(coins, price))
            return;
        title->SetText(MissingCoins(price, coins));
        bar->SetLocalScale({float(coins) / float(price), 1, 1});
    }

private:
    std::pair<int, int> shownFor{-1, -1};
};

/// Sells game items in a quantity that the player sets, up to what they can afford.
class BuyGameItems : public Component
{
public:
    Scoring::GameItemID itemID = Scoring::GameItemID::continue_level;
    int count = 5;
    Handle<Button> less;
    Handle<Button> more;
    Handle<Button> buy;
    Handle<Label> countLabel;
    std::vector<Handle<Label>> priceLabels;
    Handle<TextSprite> toGo; ///< empty while the player can pay

    static void Describe(Fields<BuyGameItems>& fields)
    {
        fields.Add<&BuyGameItems::itemID, &BuyGameItems::count, &BuyGameItems::less, &BuyGameItems::more, &BuyGameItems::buy,
                   &BuyGameItems::countLabel, &BuyGameItems::priceLabels, &BuyGameItems::toGo>();
    }

protected:
    void OnStart() override
    {
        On(less->ButtonUp, [this] { SetCount(count - 1); });
        On(more->ButtonUp, [this] { SetCount(count + 1); });
        On(buy->ButtonUp, [this] { StoreManager::Instance().TryCurrencyPurchase(itemID, count); });
        On(StoreManager::Instance().CurrencyCountChanged, [this] { SetCount(count); });
        SetCount(count);
    }

private:
    void SetCount(int value)
    {
        const int price = StoreManager::GetItemCurrencyCost(itemID);
        const int coins = StoreManager::Instance().CurrencyCount(), affordable = coins / std::max(1, price);
        count = std::clamp(value, 1, std::clamp(affordable, 1, 99));
        countLabel->SetText(ToText(count));
        for (const Handle<Label>& label : priceLabels)
            label->SetText(ToText(count * price));
        toGo->SetText(coins < price ? MissingCoins(price, coins) : "");
    }
};

/// Shows the vehicle that the player is saving for. Once they can afford it, the offer looks different and its button shows that vehicle in
/// the garage.
class NextVehicleOffer : public ButtonCommand
{
public:
    Handle<SceneObject> offer;
    Handle<SceneObject> pictures; ///< its children are named like vehicle types
    Handle<SceneObject> saving;   ///< shown while the player can't afford it
    Handle<SceneObject> enough;   ///< shown once they can
    std::vector<Handle<DisplayIAPCurrencyCost>> prices;

    static void Describe(Fields<NextVehicleOffer>& fields)
    {
        using Self = NextVehicleOffer;
        fields.Base<ButtonCommand>().Add<&Self::offer, &Self::pictures, &Self::saving, &Self::enough, &Self::prices>();
    }

protected:
    void OnStart() override
    {
        ButtonCommand::OnStart();
        On(StoreManager::Instance().ItemUnlocked, [this](Scoring::StoreItemID) { Refresh(); });
        On(StoreManager::Instance().CurrencyCountChanged, [this](int) { Refresh(); });
        Refresh();
    }
    void HandlePressed(Button&) override
    {
        if (const std::optional<VehicleType> next = NextVehicleToBuy(); next && CanPay(*next))
            GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(*next);
    }

private:
    static bool CanPay(VehicleType vehicle) { return StoreManager::Instance().CanAffordCurrencyPurchase(*Scoring::ItemOf(vehicle)); }

    void Refresh()
    {
        const std::optional<VehicleType> next = NextVehicleToBuy();
        offer->SetActive(next.has_value());
        if (!next)
            return;
        ShowPictureOf(*next, *pictures);
        for (const Handle<DisplayIAPCurrencyCost>& price : prices)
            price->SetItemID(*Scoring::ItemOf(*next));
        saving->SetActive(!CanPay(*next));
        enough->SetActive(CanPay(*next));
    }
};

const Registered<CoinsToGo, BuyGameItems, NextVehicleOffer> registered;
}
}
