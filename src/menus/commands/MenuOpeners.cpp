/*
 * Small scene components that react to the store, to touches and to the menus. Three of them
 * subscribe to events when they are created or started and do their work in the handlers, while
 * InGameButton is called through TouchSurface. They share no state of their own; what connects
 * them to the game are the StoreManager, MenuManager and DragObserver singletons.
 */
#include "base/preferences/PrefNames.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/data/Log.h"
#include "engine/data/SystemInfo.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "scoring/StoreManager.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/TouchSurface.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

using namespace engine;
using PluginAgents::RemotePrefsAgent;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
/// Explains once, after the player has first spent coins, that these are stored in the cloud.
class OpenCloudPopupAfterFirstPurchase : public Component
{
public:
    std::string infoMenuName = "CloudInfo";

    static void Describe(Fields<OpenCloudPopupAfterFirstPurchase>& fields)
    {
        fields.Add<&OpenCloudPopupAfterFirstPurchase::infoMenuName>();
    }

protected:
    void OnCreate() override
    {
        if (RemotePrefsAgent::GetInt(PrefNamesInt::WasCloudInfoDisplayed) != 0 || !Hubrex::IsInReview())
            return;
        // The balance has to be known before the first change arrives. Starting from 0, a drop
        // from 500 to 300 wouldn't count as spending, since 300 isn't below 0.
        lastCurrencyCount = StoreManager::Instance().CurrencyCount();
        changes = On(StoreManager::Instance().CurrencyCountChanged, &OpenCloudPopupAfterFirstPurchase::HandleCurrencyCountChanged);
    }

private:
    void HandleCurrencyCountChanged(int count)
    {
        // std::exchange stores the new balance and returns the previous one. Going from 500 to 700
        // only moves the mark; going on to 600 then opens the window.
        if (count < std::exchange(lastCurrencyCount, count))
        {
            // Unsubscribing keeps later purchases in this session from opening the window again.
            // The preference set below does the same for later sessions, through the check in
            // OnCreate.
            StoreManager::Instance().CurrencyCountChanged.Remove(changes);
            MenuManager::Instance().OpenMenu(infoMenuName);
            RemotePrefsAgent::SetInt(PrefNamesInt::WasCloudInfoDisplayed, 1);
        }
    }

    int lastCurrencyCount = 0;
    Subscription changes;
};

/// Congratulates the player when their stars have unlocked an item.
class OpenMenuOnStarUnlock : public Component
{
public:
    Scoring::StoreItemID itemID{};

    static void Describe(Fields<OpenMenuOnStarUnlock>& fields) { fields.Add<&OpenMenuOnStarUnlock::itemID>(); }

protected:
    void OnStart() override
    {
        // The handler filters by item, so several of these components can each wait for a
        // different one.
        On(StoreManager::Instance().ItemUnlockedWithStars, [this](Scoring::StoreItemID item) {
            if (item == itemID)
                MenuManager::Instance().OpenMenu("StarUnlockCongratulations");
        });
    }
};

/// Hides the whole GUI until a window opens; hidden elements still react to touches. The button exists only if the configuration allows it.
class DisableGuiCameraButton : public Component
{
protected:
    void OnStart() override
    {
        Object().SetActive(false); // the configuration may take a while to load
        // Runs at once if Hubrex is ready and otherwise waits for its event. The object must
        // therefore be hidden before this call, or the result would be overwritten.
        NowOrOnce(Hubrex::IsHubrexReady(), Hubrex::HubrexIsReadyEvent,
                  [this] { Object().SetActive(Machine().isOnline() && HubrexUtil::GetRemoteParamBool("CAN_DISABLE_GUI")); });
        if (const Handle<ObserverCollider> target = Get<ObserverCollider>())
            On(target->TouchUp, [] { ShowGui(false); });
        On(MenuManager::Instance().MenuOpen, [](MenuWindow&) { ShowGui(true); });
    }

private:
    // Acts on the camera that DragObserver holds; without an observer or a camera nothing changes.
    static void ShowGui(bool shown)
    {
        const Handle<DragObserver> observer = DragObserver::Instance();
        if (observer && observer->Cam)
            observer->Cam->SetEnabled(shown);
    }
};

/// Notes in the log that its object was touched.
class InGameButton : public TouchSurface
{
protected:
    void HandleColliderTouchDown(ObserverTouch&) override { OnPointerDown(); }
    virtual void OnPointerDown() { Log().Info(Object().Name() + " Was Clicked."); }
};

const Registered<OpenCloudPopupAfterFirstPurchase> cloudPopup;
const Registered<OpenMenuOnStarUnlock> starUnlock;
const Registered<DisableGuiCameraButton> guiCamera;
const Registered<InGameButton> touched;
}
}
