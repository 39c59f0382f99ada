#pragma once

#include "StoreItems.h"
#include "base/records/DataManagers.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Event.h"

#include <map>

namespace Trevalo::Scoring
{
/// The player's purse.
struct ShopData
{
    struct ItemPurchaseHistory
    {
        int PurchaseCount = 0;
        static void Describe(engine::Fields<ItemPurchaseHistory>& fields);
    };

    int CurrencyCount = 0;
    engine::OrderedMap<GameItemID, int> ItemCount;
    engine::OrderedMap<std::string, std::shared_ptr<ItemPurchaseHistory>> ItemsPurchaseHistory; ///< only used by older versions

    static void Describe(engine::Fields<ShopData>& fields);
};

/// The player's coins, purchases and belongings. Every change is saved at once, and changes that belong together are saved as one.
class StoreManager : public engine::Living
{
public:
    static constexpr const char* filePath = "Store/StoreData";
    static constexpr const char* offerWallVariant = "DEFAULT_WALL";

    StoreManager();
    static StoreManager& Instance();

    engine::Event<int> CurrencyCountChanged;
    engine::Event<> CurrencyEarningSuccess;
    engine::Event<> CurrencyEarningFail; ///< the offer wall can't be shown
    engine::Event<StoreItemID> ItemUnlocked;
    engine::Event<StoreItemID> ItemUnlockFailed; ///< not for sale, owned already, or too expensive
    engine::Event<StoreItemID> ItemUnlockedWithStars;
    engine::Event<GameItemID> GameItemPurchased; ///< bought or granted
    engine::Event<GameItemID> GameItemUsed;

    /// Asks the offer wall for coins that it still owes. Does so only once, as soon as the SDK is ready.
    void InitWallet();
    void LoadStoreData();

    int CurrencyCount() const { return storeData->CurrencyCount; }
    /// For coins that the player has earned: raises CurrencyEarningSuccess.
    void SetCurrencyCount(int value);
    /// Stops at the largest int.
    void AddCurrency(int coins);

    /// 0 for what isn't sold.
    static int GetItemCurrencyCost(StoreItemID item);
    static int GetItemCurrencyCost(GameItemID item);
    static bool CanPurchaseWithCurrency(StoreItemID item) { return GetItemCurrencyCost(item) > 0; }
    bool CanAffordCurrencyPurchase(StoreItemID item) const;
    bool CanAffordCurrencyPurchase(GameItemID item, int count = 1) const;
    bool TryCurrencyPurchase(StoreItemID item);
    bool TryCurrencyPurchase(GameItemID item, int count = 1);

    bool IsItemOwned(StoreItemID item) const;
    /// Also true for vehicles that aren't for sale.
    bool IsOwned(VehicleType vehicle) const;
    /// Also unlocks the vehicle's levels, and with the last vehicle all levels.
    void UnlockItem(StoreItemID item);

    int GetGameItemCount(GameItemID item) const;
    void AddGameItems(GameItemID item, int count);
    void UseGameItem(GameItemID item);

    bool IsOfferWallAvailable() const;
    void TryEarnCurrency() { OpenOfferWall(offerWallVariant); }
    void OpenOfferWall(const std::string& variant);

    /// The player's stars. Setting them raises ItemUnlockedWithStars for each item that they newly unlock.
    int GetCurencyStarCount();
    void SetCurencyStarCount(int value);
    int GetRequiredStarCount(StoreItemID item) const; ///< -1: stars don't open it
    static int GetCurrentStarCount(GameMode gameMode, GameDifficulty gameDifficulty, VehicleType vehicleType);
    std::map<StoreItemID, int> starRequirements; ///< so far no item is opened by stars

private:
    void ChangeCurrencyCount(int value);
    void EarnCurrency(int points);
    void SaveStoreData();

    DataManagement::DocsDataManager records;
    std::shared_ptr<ShopData> storeData;
    int currentStarCount = 0;
    bool hasAskedOfferWall = false;
};
}
