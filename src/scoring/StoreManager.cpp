#include "StoreManager.h"

#include "LevelScoreDataManager.h"
#include "engine/data/PreferenceStore.h"
#include "engine/object/World.h"
#include "sdk/storage/RemotePrefsAgent.h"

#include <algorithm>

using PluginAgents::RemotePrefsAgent;

namespace Trevalo::Scoring
{
namespace
{
PrefKey OwnedKey(StoreItemID item) { return "Owned_" + engine::NameOf(item); }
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

StoreManager::StoreManager() : storeData(records.LoadData<ShopData>(filePath))
{
    if (!storeData)
        storeData = std::make_shared<ShopData>();
}

void StoreManager::SetCurrencyCount(int value)
{
    const bool isNew = value != CurrencyCount();
    storeData->CurrencyCount = value;
    records.SaveData(filePath, *storeData);
    if (isNew)
        CurrencyCountChanged.Raise(value);
    CurrencyEarningSuccess.Raise();
}

int StoreManager::GetGameItemCount(GameItemID item) const
{
    const auto held = storeData->ItemCount.find(item);
    return held == storeData->ItemCount.end() ? 0 : held->second;
}

bool StoreManager::IsItemOwned(StoreItemID item) const { return RemotePrefsAgent::GetInt(OwnedKey(item)) != 0; }

void StoreManager::UnlockItem(StoreItemID item)
{
    const engine::PreferenceStore::Together itemAndLevels;
    const bool isNew = !IsItemOwned(item);
    RemotePrefsAgent::SetInt(OwnedKey(item), 1);
    LevelScoreDataManager::Instance().UnlockLevelsWithVehicleType(*VehicleOf(item));
    if (isNew && std::ranges::all_of(engine::ValuesOf<StoreItemID>(), [this](StoreItemID each) { return IsItemOwned(each); }))
        LevelScoreDataManager::Instance().UnlockAllLevels();
    ItemUnlocked.Raise(item);
}
}
