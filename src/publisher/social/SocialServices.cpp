#include "SocialServices.h"

#include "engine/data/SystemInfo.h"
#include "engine/net/HttpClient.h"
#include "publisher/common/HubrexBase.h"

/// There are no ranks here: the event brings a fixed one, during the call.
void SocialServices::GetWorldRank(Text)
{
    PlatformNotice::LogWarning("GetWorldRank NOT IMPLEMENTED FOR EDITOR");
    HubrexEvents::GetWorldRankSucesfullEvent.Raise("100");
}

/// Opens the publisher's own page of the game instead of a store, if the configuration has its address.
void SocialServices::DisplayAppInStore(Text appId, Text, Text)
{
    const std::string pages = HubrexBase::GetRemoteParameter("HX_APP_PAGES_URL");
    if (pages.empty())
        PlatformNotice::Info("DisplayAppInStore NOT IMPLEMENTED FOR EDITOR");
    else
        engine::OpenAddress(pages + engine::PercentEncode(appId));
}

void SocialServices::DisplayAppInStoreWithBanner(Text appId, const TexturePtr&)
{
    PlatformNotice::Info("Displaying Store with banner is not implemented for this platformHubrex will show Dtore without banner");
    DisplayAppInStore(appId, {}, {});
}

void SocialServices::OpenWebView(Text url) { engine::OpenAddress(url); }
void SocialServices::OpenSupport() { OpenWebView(HubrexBase::GetParameter("HX_SUPPORT_URL")); }

void SocialServices::DisplayAppReviewPage(Text appId)
{
    PlatformNotice::Info("DisplayAppReviewPage");
    DisplayAppInStore(appId, {}, {});
}

void SocialServices::OnFacebookDeepLinking(Text payload)
{
    if (HubrexEvents::FacebookDeepLinkingEvent.IsEmpty())
        deepLink = payload;
    else
        HubrexEvents::FacebookDeepLinkingEvent.Raise(payload);
}
