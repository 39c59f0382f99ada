/*
 * Button conditions that hold while the player owns a store item, and that otherwise try to buy it
 * with coins. TryFulfilling ends in one of three ways: too few coins lead to the overridable
 * HandleTooFewCoins, a refused purchase to OnConditionFailedEvent, and a successful one to Report,
 * which confirms it a frame later.
 */
#include "CurrencyConditions.h"

#include "base/util/TaskletHost.h"
#include "engine/data/Log.h"
#include "scoring/StoreManager.h"

using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
const engine::Registered<CurrencyOnlyCondition, CurrencyIAPCondition> registered;
}

void CurrencyOnlyCondition::Describe(engine::Fields<CurrencyOnlyCondition>& fields)
{
    fields.Base<ButtonCondition>().Add<&CurrencyOnlyCondition::itemID>();
}

bool CurrencyOnlyCondition::IsFullfiled() { return StoreManager::Instance().IsItemOwned(itemID); }

void CurrencyOnlyCondition::TryFulfilling()
{
    StoreManager& store = StoreManager::Instance();
    if (!store.CanAffordCurrencyPurchase(itemID))
        return HandleTooFewCoins();
    engine::Log().Info("TryCurrencyPurchase");
    if (!store.TryCurrencyPurchase(itemID))
        return OnConditionFailedEvent();
    TaskletHost::HostTasklet(Report(this)); // not on this object: the purchase closes its window, and may deactivate it
}

engine::Routine CurrencyOnlyCondition::Report(engine::Handle<CurrencyOnlyCondition> self)
{
    // The handle is tested after the wait because the condition may be gone by then.
    co_await engine::NextFrame();
    if (self)
        self->OnConditionFullfilled();
}

void CurrencyIAPCondition::HandleTooFewCoins() { StoreManager::Instance().TryEarnCurrency(); }
}
