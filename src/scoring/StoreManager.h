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
    engine::OrderedMap<std::string, std::shared_ptr<ItemPurchaseHistory>> ItemsPurchaseHistory; ///< of older versions

    static void Describe(engine::Fields<ShopData>& fields);
};

/// The player's coins, what they buy, and what the player owns. Every change is saved at once, and what belongs together is
/// saved as one.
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
    engine::Event<StoreItemID> ItemUnlockFailed; ///< not for sale, owned already, or too dear
    engine::Event<StoreItemID> ItemUnlockedWithStars;
    engine::Event<GameItemID> GameItemPurchased; ///< bought or granted
    engine::Event<GameItemID> GameItemUsed;

    /// Asks the offer wall for what it still owes: once, whichever part of start-up has the SDK ready.
    void InitWallet();
    void LoadStoreData();

    int CurrencyCount() const { return storeData->CurrencyCount; }
    /// Of coins that the player has earned.
    void SetCurrencyCount(int value);
    /// A full purse stays full.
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
    /// True for what nobody sells.
    bool IsOwned(VehicleType vehicle) const;
    /// A vehicle brings its levels; the last one brings all.
    void UnlockItem(StoreItemID item);

    int GetGameItemCount(GameItemID item) const;
    void AddGameItems(GameItemID item, int count);
    void UseGameItem(GameItemID item);

    bool IsOfferWallAvailable() const;
    void TryEarnCurrency() { OpenOfferWall(offerWallVariant); }
    void OpenOfferWall(const std::string& variant);

    /// The player's stars; those that open something tell so.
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
