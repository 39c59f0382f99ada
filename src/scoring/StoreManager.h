#pragma once

#include "StoreItems.h"
#include "core/data/DataManagers.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Event.h"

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

/// The player's coins and what they own. Every change is saved at once. So far nothing can be bought.
class StoreManager
{
public:
    static constexpr const char* filePath = "Store/StoreData";

    StoreManager();
    static StoreManager& Instance();

    engine::Event<int> CurrencyCountChanged;
    engine::Event<> CurrencyEarningSuccess;
    engine::Event<StoreItemID> ItemUnlocked;
    engine::Event<StoreItemID> ItemUnlockedWithStars;
    engine::Event<GameItemID> GameItemPurchased; ///< bought or granted
    engine::Event<GameItemID> GameItemUsed;

    int CurrencyCount() const { return storeData->CurrencyCount; }
    /// Of coins that the player has earned.
    void SetCurrencyCount(int value);
    int GetGameItemCount(GameItemID item) const;

    bool IsOfferWallAvailable() const { return false; }
    void OpenOfferWall(const std::string&) {}

    bool IsItemOwned(StoreItemID item) const;
    /// A vehicle brings its levels; the last one brings all.
    void UnlockItem(StoreItemID item);

private:
    DataManagement::DocsDataManager records;
    std::shared_ptr<ShopData> storeData;
};
}
