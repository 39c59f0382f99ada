/*
 * Opens one window for whichever store item the caller names, and hands that item to the buy
 * condition, the price and the title before the window opens.
 */
#include "CurrencyIAPMenu.h"

#include "CurrencyConditions.h"
#include "engine/object/World.h"
#include "scoring/DisplayIAPCurrencyCost.h"
#include "ui/menus/MenuManager.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<CurrencyIAPMenu> registered;
}

void CurrencyIAPMenu::Describe(engine::Fields<CurrencyIAPMenu>& fields)
{
    fields.Add<&CurrencyIAPMenu::currencyIAPCondition, &CurrencyIAPMenu::iapCurrencyCost, &CurrencyIAPMenu::iapName,
               &CurrencyIAPMenu::itemID>();
}

engine::Handle<CurrencyIAPMenu> CurrencyIAPMenu::Instance()
{
    // Inactive objects count too, so the window is found while it is hidden.
    return engine::World::Current().Find<CurrencyIAPMenu>(engine::Including::Inactive);
}

void CurrencyIAPMenu::SetItemID(Scoring::StoreItemID value)
{
    itemID = value;
    // The condition has an itemID of its own. Both must change together, or the button would buy
    // another item than the title names.
    currencyIAPCondition->itemID = value;
    iapCurrencyCost->SetItemID(value);
    iapName->SetText("Buy\n" + engine::NameOf(value));
}

void CurrencyIAPMenu::OpenMenu(Scoring::StoreItemID item)
{
    SetItemID(item);
    MenuManager::Instance().OpenMenu(Object().Name());
}
}
