#pragma once

#include "scoring/StoreItems.h"
#include "ui/input/ButtonCondition.h"

namespace Trevalo
{
/// Holds if the player owns an item. TryFulfilling buys the item if the player has enough coins.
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

/// The same, but a player with too few coins is shown where to earn some, and has to press again after that.
class CurrencyIAPCondition : public CurrencyOnlyCondition
{
protected:
    void HandleTooFewCoins() override;
};
}
