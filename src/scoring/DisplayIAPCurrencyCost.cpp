/*
 * Writes an item's price in coins, taken from the store manager, to a label, on creation and
 * whenever the item changes.
 */
#include "DisplayIAPCurrencyCost.h"

#include "StoreManager.h"
#include "engine/data/Number.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<DisplayIAPCurrencyCost> registered;
}

void DisplayIAPCurrencyCost::Describe(engine::Fields<DisplayIAPCurrencyCost>& fields)
{
    fields.Add<&DisplayIAPCurrencyCost::label, &DisplayIAPCurrencyCost::itemID>();
}

void DisplayIAPCurrencyCost::SetItemID(Scoring::StoreItemID value)
{
    itemID = value;
    Refresh();
}

void DisplayIAPCurrencyCost::Refresh()
{
    // Looked up here, since whichever of OnCreate and SetItemID comes first needs the label.
    if (!label)
        label = Get<Label>();
    label->SetText(engine::ToText(Scoring::StoreManager::GetItemCurrencyCost(itemID)));
}
}
