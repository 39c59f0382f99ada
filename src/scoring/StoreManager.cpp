/*
 * Keeps the player's coins and usable items in one saved record, and ownership and stars in the
 * remote preferences. Purchases check the price, take the coins and then hand over the item, with
 * the writes grouped by PreferenceStore::Together. Coins from the offer wall arrive through Hubrex
 * events and go to EarnCurrency, which tries to turn them into `continue_level` items at once.
 * Other code can follow the changes through the events raised after saving.
 */
#include "StoreManager.h"

#include "IAPStoreData.h"
#include "LevelScoreDataManager.h"
#include "base/preferences/PrefNames.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/StartupService.h"
#include "engine/data/PreferenceStore.h"
#include "engine/object/World.h"
#include "mission/CrashHandling.h"
#include "publisher/sdk/facade/Hubrex.h"

#include <algorithm>
#include <limits>

using PluginAgents::RemotePrefsAgent;

namespace Trevalo::Scoring
{
namespace
{
using engine::PreferenceStore;

// The life ring can be offered only while the player holds at least one `continue_level` item.
const CrashHandling::Offer lifeRing(ContinueOffer::LifeRing,
                                    [] { return StoreManager::Instance().GetGameItemCount(GameItemID::continue_level) > 0; });
const StartupService service(StartupStep::Wallet, [] { StoreManager::Instance().InitWallet(); });

// The enum name is part of the saved key, such as "Owned_unlock_RIB", so renaming a value would
// lose its purchases.
PrefKey OwnedKey(StoreItemID item) { return "Owned_" + engine::NameOf(item); }

// Adds in 64 bits, where two ints can't overflow, and caps the result: 2147483000 + 1000 gives
// 2147483647.
int Sum(int a, int b) { return int(std::min<std::int64_t>(std::int64_t(a) + b, std::numeric_limits<int>::max())); }
}

void ShopData::ItemPurchaseHistory::Describe(engine::Fields<ItemPurchaseHistory>& fields)
{
    fields.Add<&ItemPurchaseHistory::PurchaseCount>();
}

void ShopData::Describe(engine::Fields<ShopData>& fields)
{
    fields.Add<&ShopData::CurrencyCount, &ShopData::ItemCount, &ShopData::ItemsPurchaseHistory>();
}

StoreManager& StoreManager::Instance() { return engine::World::Current().Get<StoreManager>(); }

StoreManager::StoreManager()
{
    currentStarCount = GetCurencyStarCount();
    LoadStoreData();
    Hubrex::EarnPointsByOfferWallEvent.Add(this, &StoreManager::EarnCurrency);
    Hubrex::GetAllOfferWallPointsEvent.Add(this, &StoreManager::EarnCurrency);
    // If the wall can't be shown, coins still owed are asked for all the same before the failure
    // is announced.
    Hubrex::FailWhileShowingOfferWallEvent.AddOwned(Life(), [this] {
        Hubrex::GetOfferWallPoints(offerWallVariant);
        CurrencyEarningFail.Raise();
    });
    RemotePrefsAgent::RemotePrefsLoadedHandler.Add(this, &StoreManager::LoadStoreData);
}

void StoreManager::InitWallet()
{
    // The flag is set only once the SDK is ready, because && stops before the exchange; an earlier
    // call doesn't use up the single request.
    if (Hubrex::IsHubrexReady() && !std::exchange(hasAskedOfferWall, true))
        Hubrex::GetOfferWallPoints(offerWallVariant);
}

void StoreManager::LoadStoreData()
{
    storeData = records.LoadData<ShopData>(filePath);
    // A player without a record starts with an empty purse, since CurrencyCount() needs storeData.
    if (!storeData)
        storeData = std::make_shared<ShopData>();
    CurrencyCountChanged.Raise(CurrencyCount());
}

void StoreManager::SaveStoreData() { records.SaveData(filePath, *storeData); }

// Coins

void StoreManager::ChangeCurrencyCount(int value)
{
    // An unchanged count is neither saved nor announced, though SetCurrencyCount still raises
    // CurrencyEarningSuccess.
    if (value == CurrencyCount())
        return;
    storeData->CurrencyCount = value;
    SaveStoreData();
    CurrencyCountChanged.Raise(value);
}

void StoreManager::SetCurrencyCount(int value)
{
    ChangeCurrencyCount(value);
    CurrencyEarningSuccess.Raise();
}

void StoreManager::AddCurrency(int coins) { SetCurrencyCount(Sum(CurrencyCount(), coins)); }

int StoreManager::GetItemCurrencyCost(StoreItemID item)
{
    const auto& prices = IAPStoreData::Instance().iapCurrencyCost;
    const auto found = prices.find(item);
    return found == prices.end() ? 0 : found->second;
}

int StoreManager::GetItemCurrencyCost(GameItemID item) { return item == GameItemID::continue_level ? IAPStoreData::continueLevelCost : 0; }

bool StoreManager::CanAffordCurrencyPurchase(StoreItemID item) const
{
    return CanPurchaseWithCurrency(item) && CurrencyCount() >= GetItemCurrencyCost(item);
}

bool StoreManager::CanAffordCurrencyPurchase(GameItemID item, int count) const
{
    // In 64 bits, a large count times the price can't overflow and pass as affordable.
    const std::int64_t price = GetItemCurrencyCost(item);
    return price > 0 && count > 0 && CurrencyCount() >= count * price;
}

bool StoreManager::TryCurrencyPurchase(StoreItemID item)
{
    // Something not for sale costs 0 and fails in CanAffordCurrencyPurchase, so it can't be taken
    // for free.
    if (IsItemOwned(item) || !CanAffordCurrencyPurchase(item))
    {
        ItemUnlockFailed.Raise(item);
        return false;
    }
    const PreferenceStore::Together coinsAndItem;
    ChangeCurrencyCount(CurrencyCount() - GetItemCurrencyCost(item));
    UnlockItem(item);
    return true;
}

bool StoreManager::TryCurrencyPurchase(GameItemID item, int count)
{
    if (!CanAffordCurrencyPurchase(item, count))
        return false;
    const PreferenceStore::Together coinsAndItems;
    // Fits an int, since the check above found the product no larger than the coins.
    ChangeCurrencyCount(CurrencyCount() - count * GetItemCurrencyCost(item));
    AddGameItems(item, count);
    return true;
}

// What the player owns

bool StoreManager::IsItemOwned(StoreItemID item) const { return RemotePrefsAgent::GetInt(OwnedKey(item)) != 0; }

bool StoreManager::IsOwned(VehicleType vehicle) const
{
    const std::optional<StoreItemID> item = ItemOf(vehicle);
    return !item || IsItemOwned(*item);
}

void StoreManager::UnlockItem(StoreItemID item)
{
    const PreferenceStore::Together itemAndLevels;
    // Has to be read before the key is set, or each unlock would look like a repeated one.
    const bool isNew = !IsItemOwned(item);
    RemotePrefsAgent::SetInt(OwnedKey(item), 1);
    LevelScoreDataManager::Instance().UnlockLevelsWithVehicleType(*VehicleOf(item));
    // Only the unlock that completes the collection opens every level; a repeated unlock skips
    // this but still raises ItemUnlocked.
    if (isNew && std::ranges::all_of(engine::ValuesOf<StoreItemID>(), [this](StoreItemID each) { return IsItemOwned(each); }))
        LevelScoreDataManager::Instance().UnlockAllLevels();
    ItemUnlocked.Raise(item);
}

int StoreManager::GetGameItemCount(GameItemID item) const
{
    const auto held = storeData->ItemCount.find(item);
    return held == storeData->ItemCount.end() ? 0 : held->second;
}

void StoreManager::AddGameItems(GameItemID item, int count)
{
    if (count <= 0)
        return;
    storeData->ItemCount[item] = Sum(GetGameItemCount(item), count);
    SaveStoreData();
    GameItemPurchased.Raise(item);
}

void StoreManager::UseGameItem(GameItemID item)
{
    // Keeps the count from falling below zero; nothing is saved or announced when none is held.
    if (GetGameItemCount(item) < 1)
        return;
    --storeData->ItemCount[item];
    SaveStoreData();
    GameItemUsed.Raise(item);
}

// The offer wall

bool StoreManager::IsOfferWallAvailable() const { return Hubrex::IsFunctionalityEnableInReview(HXFunctionality::offer_walls); }
void StoreManager::OpenOfferWall(const std::string& variant) { Hubrex::ShowOfferWall(variant); }

/// Turns all the player's coins into `continue_level` items, since the offer wall's coins are meant to be used in missions.
void StoreManager::EarnCurrency(int points)
{
    if (points <= 0) // an offer wall that owes nothing reports 0 at every start
        return;
    const PreferenceStore::Together coinsAndItems;
    ChangeCurrencyCount(Sum(CurrencyCount(), points));
    // As many items as coins are asked for, which is affordable only at a price of 1: then 30
    // coins become 30 items. If the purchase fails, the coins stay.
    TryCurrencyPurchase(GameItemID::continue_level, CurrencyCount());
    CurrencyEarningSuccess.Raise();
}

// Stars

int StoreManager::GetCurencyStarCount() { return currentStarCount = RemotePrefsAgent::GetInt(PrefNamesInt::StarCount); }

int StoreManager::GetCurrentStarCount(GameMode gameMode, GameDifficulty gameDifficulty, VehicleType vehicleType)
{
    int stars = 0;
    for (const auto& record : LevelScoreDataManager::Instance().LoadModeScores(gameMode, gameDifficulty, vehicleType))
        stars += record->StarCount;
    return stars;
}

int StoreManager::GetRequiredStarCount(StoreItemID item) const
{
    const auto found = starRequirements.find(item);
    return found == starRequirements.end() ? -1 : found->second;
}

void StoreManager::SetCurencyStarCount(int value)
{
    RemotePrefsAgent::SetInt(PrefNamesInt::StarCount, value);
    const int previousStarCount = std::exchange(currentStarCount, value);
    // Announces an item only when this change crosses its threshold: with 10 required, going from
    // 8 to 12 raises the event, going from 12 to 15 doesn't.
    for (const auto& [item, required] : starRequirements)
        if (!IsItemOwned(item) && previousStarCount < required && required <= value)
            ItemUnlockedWithStars.Raise(item);
}
}
