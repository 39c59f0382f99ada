#pragma once

#include "scoring/StoreItems.h"
#include "ui/input/ButtonCondition.h"

namespace Trevalo
{
/// Holds once an item is the player's. Asked to become true, it pays for it with coins, as far as they suffice.
class CurrencyOnlyCondition : public ButtonConditionAsync
{
public:
    Scoring::StoreItemID itemID{};

    static void Describe(engine::Fields<CurrencyOnlyCondition>& fields);

    bool IsFullfiled() override;
    void TryFulfilling() override;

protected:
    virtual void HandleTooFewCoins() {}

private:
    static engine::Routine Report(engine::Handle<CurrencyOnlyCondition> self);
};

/// The same, but who is short of coins is led to where some can be earned, and presses again after that.
class CurrencyIAPCondition : public CurrencyOnlyCondition
{
protected:
    void HandleTooFewCoins() override;
};
}
