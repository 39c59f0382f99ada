/*
 * Chooses ids from server, local and passed-in settings, and turns the library's video events into
 * the provider's own. Initialize subscribes to the library only when both placements are known. An
 * ad request fires the request event once and then fails through RaiseLater. For videos,
 * isVideoShowed and wasRewarded carry the state from one library event to the next and decide what
 * a close or a failure reports.
 */
#include "FANProvider.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "publisher/common/HubrexBase.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<FANProvider> registered;
const std::string tag = "FB";
}

void FANProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    ProviderBase::Initialize(parent, ids);
    const std::string remote = HubrexBase::GetRemoteParameter("fan_video_id");
    // The server's value wins; an empty one falls back to the third id of the list.
    videoId = remote.empty() ? Id(2) : remote;
    // Without both placements isInitialized stays false, so ShowAd and ShowBanner refuse.
    if (!ReadPlacements())
        return;
    TXLogger::Info("START FAN INITIALIZE");
    Listen();
    isInitialized = true;
    if (IsDebugOn())
        TXLogger::Info("FAN PluginVersion " + PluginVersion);
    TXLogger::Info("END FAN INITIALIZE");
}

/// The two ids are used as a pair: the server's, or else the local ones.
bool FANProvider::ReadPlacements()
{
    // Each pass overwrites both fields, so a server pair with one empty id is dropped whole and
    // not mixed with a local id.
    for (const auto read : {&HubrexBase::GetRemoteParameter, &HubrexBase::GetLocalParameter})
    {
        bannerPlacementID = read("fan_banner_id");
        interstitialPlacementID = read("fan_interstital_id");
        if (!bannerPlacementID.empty() && !interstitialPlacementID.empty())
            return true;
    }
    return false;
}

bool FANProvider::ShowAd(Text variant)
{
    if (!isInitialized)
        return false;
    TXLogger::Info("FANProvider : ShowAd : isInterstitialLoaded=False"); // nothing ever loads one
    CacheInterstitial(variant);
    RaiseLater(AdFailEvent);
    return true;
}

void FANProvider::CacheInterstitial(Text variant)
{
    TXLogger::Info("FANProvider : CacheInterstitial : isCachingInterstitial=" + engine::ToText(isCachingInterstitial));
    // The exchange returns the old flag: the first call raises the event, later calls only log.
    if (!std::exchange(isCachingInterstitial, true))
        Report("GetInterstitialRequestEvent", GetInterstitialRequestEvent, tag, variant);
}

bool FANProvider::ShowMoreGames(Text)
{
    engine::Log().Warning("MORE GAMES IS NOT IMPLEMENTED!!!");
    return false;
}

void FANProvider::ShowVideoForCoin(Text, Text placement) { TXLogger::Info("FANProvider :: ShowVideoForCoin :: " + placement); }

void FANProvider::Listen()
{
    const auto on = [this](FANLibrary::VideoEvent& told, const char* name, auto react) {
        // Captures by copy, because name and react are gone once Listen returns, while the handler
        // lives on.
        On(told, [=](Text placement) {
            TXLogger::Info(std::string("FANProvider :: ") + name + " :: " + placement);
            react();
        });
    };
    on(library.VideoDidLoad, "VideoDidLoad", [this] { Report("OnVideoCachedSuccessfulEvent", VideoCachedSuccessfulEvent, tag); });
    on(library.VideoWillLogImpression, "VideoWillLogImpression", [this] {
        isVideoShowed = true;
        Report("OnVideoDisplayEvent", VideoDisplayEvent, tag);
    });
    on(library.VideoDidClick, "VideoDidClick", [this] { Report("OnVideoClickEvent", VideoClickEvent, tag); });
    // Completion only notes the reward; OnVideoClose pays it out.
    on(library.VideoDidComplete, "VideoDidComplete", [this] {
        isVideoShowed = false;
        wasRewarded = true;
    });
    on(library.VideoWillClose, "VideoWillClose", [] {});
    on(library.VideoDidClose, "VideoDidClose", [this] { OnVideoClose(); });
    on(library.VideoDidFail, "VideoDidFail", [this] { OnVideoFail(); });
}

void FANProvider::OnVideoClose()
{
    isVideoShowed = false;
    // Clearing the flag while reading it gives at most one reward per completed video.
    if (std::exchange(wasRewarded, false))
        RaiseLater(VideoWatchedWithSuccessEvent, 1);
    else
        RaiseLater(VideoWatchingCaneceledEvent);
}

void FANProvider::OnVideoFail()
{
    wasRewarded = false;
    // A failure during display counts as failed watching, one before display as failed caching.
    if (std::exchange(isVideoShowed, false))
        FailWhileWathchingVideoEvent.Raise();
    else
        Report("OnVideoCachedFailEvent", VideoCachedFailEvent, tag);
}
