/*
 * Keeps a label in step with the store's coin count. One function writes the text; it runs once
 * the application is initialised, and again whenever the store manager raises its change event.
 */
#include "DisplayCurrencyCount.h"

#include "StoreManager.h"
#include "core/startup/ApplicationInitialization.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<DisplayCurrencyCount> registered;
}

void DisplayCurrencyCount::Describe(engine::Fields<DisplayCurrencyCount>& fields) { fields.Add<&DisplayCurrencyCount::countDisplay>(); }

void DisplayCurrencyCount::OnStart()
{
    if (!countDisplay)
        countDisplay = Get<Label>();
    const auto show = [this] { countDisplay->SetText(TextUtils::IntFormater(float(Scoring::StoreManager::Instance().CurrencyCount()))); };
    // Covers both orders, as this component may start before or after initialisation.
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, show);
    On(Scoring::StoreManager::Instance().CurrencyCountChanged, show);
}
}
