/*
 * Button commands that pay out or use up coins and game items through the store, and a component
 * that sets how many coins a video earns. The amounts start from values in the scene or code and
 * may be replaced by server parameters once the application is initialized. The coin amount takes
 * one more step: the component works it out and writes it into the linked command, which pays it
 * when pressed.
 */
#include "RewardCommands.h"

#include "DisplayItemCount.h"
#include "StoreManager.h"
#include "VehicleOrder.h"
#include "engine/data/Text.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "publisher/startup/ApplicationInitialization.h"

using namespace engine;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
/// The number of items comes from the server, one by default.
class AddGameItemCommand : public ButtonCommand
{
public:
    Scoring::GameItemID itemID = Scoring::GameItemID::continue_level;

    static void Describe(Fields<AddGameItemCommand>& fields) { fields.Base<ButtonCommand>().Add<&AddGameItemCommand::itemID>(); }

protected:
    void OnCreate() override
    {
        ButtonCommand::OnCreate();
        NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] {
            // The parameter's name is put together from a prefix and the item's name in capitals:
            // continue_level gives VIDEO_AD_ITEM_COUNT_CONTINUE_LEVEL. Renaming an item therefore
            // changes the parameter that is asked for. A press before this has run adds one item.
            itemCount = HubrexUtil::GetRemoteParameterInt(NameOf(RemoteParamName::VIDEO_AD_ITEM_COUNT_) + Upper(NameOf(itemID)), 1);
        });
    }
    void HandlePressed(Button&) override { StoreManager::Instance().AddGameItems(itemID, itemCount); }

private:
    int itemCount = 1;
};

class UseGameItemCommand : public ButtonCommand
{
public:
    Scoring::GameItemID itemID = Scoring::GameItemID::continue_level;

    static void Describe(Fields<UseGameItemCommand>& fields) { fields.Base<ButtonCommand>().Add<&UseGameItemCommand::itemID>(); }

protected:
    void HandlePressed(Button&) override { StoreManager::Instance().UseGameItem(itemID); }
};

/// Sets and shows the coins for watching a video: the more vehicles the player has bought, the more coins.
class DisplayCurrencyRewardCount : public Component
{
public:
    int currencyReward = 1; ///< coins before any purchase; the server may change them
    std::vector<Handle<DisplayItemCount>> itemCountDisplay;
    Handle<AddCurrencyCommand> addCurrencyCommand;

    static void Describe(Fields<DisplayCurrencyRewardCount>& fields)
    {
        fields.Add<&DisplayCurrencyRewardCount::currencyReward, &DisplayCurrencyRewardCount::itemCountDisplay,
                   &DisplayCurrencyRewardCount::addCurrencyCommand>();
    }

protected:
    void OnStart() override
    {
        On(StoreManager::Instance().ItemUnlocked, [this] { Refresh(); });
        // Shows an amount at once from the scene's value, without waiting for the initialization
        // below.
        Refresh();
        NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] {
            // The present value is passed as the default, so the scene's setting is the fallback.
            currencyReward = HubrexUtil::GetRemoteParameterInt(RemoteParamName::VIDEO_AD_CURRENCY_REWARD, currencyReward);
            Refresh();
        });
    }

private:
    void Refresh()
    {
        // A reward of 10 with a latest vehicle index of 2 gives 30 coins; index 0 gives the plain
        // 10.
        const int amount = currencyReward * (LatestUnlockedVehicleIndex() + 1);
        // The command and the displays get the same number, so the player is paid what is shown.
        // The command has to be linked, while empty entries among the displays are skipped.
        addCurrencyCommand->currencyCount = amount;
        for (const Handle<DisplayItemCount>& display : itemCountDisplay)
            if (display)
                display->SetCount(amount);
    }
};

const Registered<AddCurrencyCommand, AddGameItemCommand, UseGameItemCommand, DisplayCurrencyRewardCount> registered;
}

void AddCurrencyCommand::Describe(Fields<AddCurrencyCommand>& fields)
{
    fields.Base<ButtonCommand>().Add<&AddCurrencyCommand::currencyCount>();
}

// Reads the count at the moment of the press, so the latest amount written by
// DisplayCurrencyRewardCount applies.
void AddCurrencyCommand::HandlePressed(Button&) { StoreManager::Instance().AddCurrency(currencyCount); }
}
