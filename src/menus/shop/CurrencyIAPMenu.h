#pragma once

#include "engine/object/Component.h"
#include "scoring/StoreItems.h"

namespace Trevalo
{
class CurrencyIAPCondition;
class DisplayIAPCurrencyCost;
class Label;

/// A window that offers any item of the store for coins. The menu has the name of its object.
class CurrencyIAPMenu : public engine::Component
{
public:
    engine::Handle<CurrencyIAPCondition> currencyIAPCondition; ///< of its buy button
    engine::Handle<DisplayIAPCurrencyCost> iapCurrencyCost;
    engine::Handle<Label> iapName;

    static void Describe(engine::Fields<CurrencyIAPMenu>& fields);
    static engine::Handle<CurrencyIAPMenu> Instance();

    Scoring::StoreItemID ItemID() const { return itemID; }
    void SetItemID(Scoring::StoreItemID value);
    void OpenMenu(Scoring::StoreItemID item);

private:
    Scoring::StoreItemID itemID{};
};
}
