/*
 * Opens the share panel, the store page and the pages of social networks, and pays coins once for
 * a like, a follow or a rating. LikeFacebook and FollowTwitter note what they wait for and start
 * OpenPage, which records the time. The reward is decided later in HandlePause, when the player
 * comes back to the game. Ratings skip this path and are paid on the success event from Hubrex.
 * Whether a reward was paid is kept in the preferences, and its amount comes from remote
 * parameters.
 */
#include "SocialAgent.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/StartupService.h"
#include "base/util/TaskletHost.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/render/Camera.h"
#include "mission/messages/MiscTexts.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "scoring/StoreManager.h"
#include "ui/input/DragObserver.h"

using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const StartupService service(StartupStep::SocialAgent, SocialAgent::Init);

SocialAgent& Agent() { return engine::World::Current().Get<SocialAgent>(); }

/// Coins that the player gets only once.
struct Reward
{
    // Falls back to 0 if the parameter isn't set, which switches the reward off.
    RemoteParamName amount;
    PrefNamesInt wasPaid;
    engine::Event<>* event;

    bool WasPaid() const { return RemotePrefsAgent::GetInt(wasPaid) != 0; }
    int Amount() const { return HubrexUtil::GetRemoteParameterInt(amount, 0); }
    void Pay() const
    {
        // A refusal while offline leaves no mark, so a later attempt can still pay.
        if (WasPaid() || !engine::Machine().isOnline() || Amount() < 1)
            return;
        // Lives until the function returns, so it spans both the coins and the mark that they were
        // paid.
        const engine::PreferenceStore::Together together;
        Scoring::StoreManager& store = Scoring::StoreManager::Instance();
        store.AddCurrency(Amount());
        RemotePrefsAgent::SetInt(wasPaid, 1);
        // Raised after the mark is set, so that listeners who ask IsFacebookLiked or
        // IsTwitterFollowed get true.
        if (event)
            event->Raise();
    }
};

const Reward like{RemoteParamName::REWARD_FACEBOOK, PrefNamesInt::IsFacebookLiked, &SocialAgent::FacebookLiked};
const Reward follow{RemoteParamName::REWARD_TWITTER, PrefNamesInt::IsTwitterFollowed, &SocialAgent::TwitterFollowed};
const Reward rating{RemoteParamName::REWARD_RATE_ME, PrefNamesInt::RateMeCompleted, nullptr};
}

SocialAgent::SocialAgent()
{
    TaskletHost::ApplicationPause.Add(this, &SocialAgent::HandlePause);
    Hubrex::RateThisAppSuccessEvent.AddOwned(Life(), [] { rating.Pay(); });
}

void SocialAgent::Init()
{
    TaskletHost::Instance(); // raises ApplicationPause
    Agent();
}

bool SocialAgent::IsTwitterFollowed() { return follow.WasPaid(); }
bool SocialAgent::IsFacebookLiked() { return like.WasPaid(); }
bool SocialAgent::IsTwitterBribeEnabled() { return follow.Amount() > 0; }
bool SocialAgent::IsFacebookBribeEnabled() { return like.Amount() > 0; }

void SocialAgent::OpenSharePanel(const engine::Vector3& buttonPosition)
{
    std::vector<std::string> items{MiscTexts::socialShareMessage};
    if (const std::string appId = Hubrex::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId); !appId.empty())
        items.push_back("market://details?id=" + appId);
    const engine::Handle<DragObserver> observer = DragObserver::Instance();
    // Stays empty without a camera, and the panel then opens without a position.
    std::optional<engine::Vector2> position;
    if (observer && observer->Cam)
    {
        const engine::Vector3 onScreen = observer->Cam->WorldToScreen(buttonPosition);
        position = {onScreen.x, onScreen.y};
    }
    Hubrex::OpenSharePanel(items, MiscTexts::socialMailTitle, position);
    OpeningSharePanel.Raise();
}

void SocialAgent::RateThisApp()
{
    Hubrex::DisplayAppInStore(Hubrex::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId));
    OpeningRateThisApp.Raise();
}

void SocialAgent::LikeFacebook()
{
    SocialAgent& agent = Agent();
    // Set before the page opens, since leaving the game is what leads to HandlePause.
    agent.waitForLike = true;
    const std::string page = Hubrex::GetLocalParameter("facebookPageUrl");
    const bool inBrowser = HubrexUtil::GetRemoteParamBool("HX_FB_LIKE_SAFARI", true);
    // Ends a page that is still waiting for its fallback, so that two routines don't share leftApp
    // and the time.
    agent.openPage.Stop();
    // An empty application address makes OpenPage go straight to the browser, without the half
    // second of waiting.
    agent.openPage = TaskletHost::HostTasklet(
        agent.OpenPage(inBrowser ? "" : Hubrex::GetLocalParameter("facebookAppUrl"), inBrowser ? page + "?ref=0" : page));
}

void SocialAgent::FollowTwitter()
{
    SocialAgent& agent = Agent();
    agent.waitForFollow = true;
    agent.openPage.Stop();
    agent.openPage =
        TaskletHost::HostTasklet(agent.OpenPage(Hubrex::GetLocalParameter("twitterAppUrl"), Hubrex::GetLocalParameter("twitterPageUrl")));
}

/// Opens the page in the network's own application, or in the browser if the player hasn't left the game within half a second.
engine::Routine SocialAgent::OpenPage(std::string applicationUrl, std::string pageUrl)
{
    leftApp = false;
    waitForLikeFollowTime = engine::GameTime().RealNow();
    // If the application can't be opened, there is no wait and the browser follows at once.
    if (!applicationUrl.empty() && engine::OpenAddress(applicationUrl))
        co_await engine::RealSeconds(0.5f);
    if (std::exchange(leftApp, false))
        co_return;
    // Taken again, because the five seconds count from the page that the player really gets to
    // see.
    waitForLikeFollowTime = engine::GameTime().RealNow();
    engine::OpenAddress(pageUrl);
}

void SocialAgent::HandlePause(bool paused)
{
    // Ends the wait for the fallback, so that the browser doesn't open once the player returns
    // from the application.
    openPage.Stop();
    leftApp = leftApp || paused;
    if (paused)
        return;
    // Both flags are cleared on the first return, paid or not. After coming back too early, the
    // player has to press the button again.
    const bool isLike = std::exchange(waitForLike, false);
    const bool isFollow = std::exchange(waitForFollow, false);
    // A page opened at 100 seconds pays nothing on a return at 105, but does at 106.
    if ((isLike || isFollow) && engine::GameTime().RealNow() > waitForLikeFollowTime + 5)
        (isLike ? like : follow).Pay();
}
}
