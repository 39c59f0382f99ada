#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Label;

/// Counts a label on the end screen up to the coins earned in the run.
class ShowCurrencyRewardAtEndScreen : public engine::Component
{
public:
    engine::Handle<Label> currencyLabel;

    static void Describe(engine::Fields<ShowCurrencyRewardAtEndScreen>& fields);

protected:
    void OnCreate() override;

private:
    void HandLeCurrencyRewardCalculated(int value, bool alreadyMax);
    void ResetCurrencyFont();

    engine::RunningRoutine counting;
};
}
