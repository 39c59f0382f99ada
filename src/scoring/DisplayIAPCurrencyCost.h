#pragma once

#include "StoreItems.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class Label;

/// The price of an item.
class DisplayIAPCurrencyCost : public engine::Component
{
public:
    engine::Handle<Label> label; ///< if unset, the one on this object

    static void Describe(engine::Fields<DisplayIAPCurrencyCost>& fields);

    Scoring::StoreItemID ItemID() const { return itemID; }
    void SetItemID(Scoring::StoreItemID value);
    void Refresh();

protected:
    void OnCreate() override { Refresh(); }

private:
    Scoring::StoreItemID itemID{};
};
}
