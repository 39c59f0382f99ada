/*
 * Keeps number displays in step with the coins, the items and a remote parameter. The shared base
 * finds the display, lets the derived class subscribe in Listen, and fetches the first value once
 * the application is initialized. After that, each event leads to Refresh, which reads the current
 * value from Source instead of relying on what the event carries.
 */
#include "DisplayItemCount.h"
#include "StoreManager.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "publisher/startup/ApplicationInitialization.h"

using namespace engine;
using Trevalo::Scoring::StoreManager;

// Components that update the counters on the screens. Only scenes name these classes.
namespace Trevalo
{
namespace
{
/// Base of components that keep a counter up to date.
class CountSource : public Component
{
public:
    Handle<DisplayItemCount> countDisplay; ///< if unset, the one on this object

protected:
    void OnStart() override
    {
        if (!countDisplay)
            countDisplay = Get<DisplayItemCount>();
        Listen();
        // Refreshes right away if initialization is over, otherwise when it ends, so the order in
        // which the scene and the services start doesn't matter.
        NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] { Refresh(); });
    }
    void Refresh()
    {
        // An event may arrive before initialization is over. It is ignored then, as the refresh
        // requested in OnStart will read the latest value anyway.
        if (countDisplay && ApplicationInitialization::IsInitialized())
            countDisplay->SetCount(Source());
    }
    virtual int Source() const = 0;
    virtual void Listen() = 0;
};

/// The player's coins.
class DisplayCurrencyCount : public CountSource
{
public:
    static void Describe(Fields<DisplayCurrencyCount>& fields) { fields.Add<&DisplayCurrencyCount::countDisplay>(); }

protected:
    int Source() const override { return StoreManager::Instance().CurrencyCount(); }
    void Listen() override
    {
        On(StoreManager::Instance().CurrencyCountChanged, [this] { Refresh(); });
    }
};

class DisplayGameItemCount : public CountSource
{
public:
    Scoring::GameItemID itemID = Scoring::GameItemID::continue_level;

    static void Describe(Fields<DisplayGameItemCount>& fields)
    {
        // The inherited field is registered here as itemCountDisplay, while the other two
        // components use its own name. Data that sets the field has to match.
        fields.Add("itemCountDisplay", &DisplayGameItemCount::countDisplay).Add<&DisplayGameItemCount::itemID>();
    }

protected:
    int Source() const override { return StoreManager::Instance().GetGameItemCount(itemID); }
    void Listen() override
    {
        // Buying and using both change the count, and both events report whichever item was
        // affected, so the handler ignores other items.
        for (Event<Scoring::GameItemID>* change : {&StoreManager::Instance().GameItemPurchased, &StoreManager::Instance().GameItemUsed})
            On(*change, [this](Scoring::GameItemID item) {
                if (item == itemID)
                    Refresh();
            });
    }
};

/// A number that the publisher's server sets.
class DisplayRemoteParamInt : public CountSource
{
public:
    RemoteParamName paramName{};

    static void Describe(Fields<DisplayRemoteParamInt>& fields)
    {
        fields.Add<&DisplayRemoteParamInt::countDisplay, &DisplayRemoteParamInt::paramName>();
    }

protected:
    int Source() const override { return HubrexUtil::GetRemoteParameterInt(paramName, 0); }
    void Listen() override
    {
        // The outer Refresh is an event of the application; the inner one is this component's own
        // method.
        On(ApplicationInitialization::Refresh, [this] { Refresh(); });
    }
};

// Lists just the concrete components, as the base has pure virtual methods and can't be created.
const Registered<DisplayCurrencyCount, DisplayGameItemCount, DisplayRemoteParamInt> registered;
}
}
