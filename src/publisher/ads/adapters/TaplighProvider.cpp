/*
 * Shows interstitials and rewarded videos through a Tapligh binding and passes the binding's
 * events on as the provider's own. Initialize makes sure that a binding exists, subscribes to it
 * in Listen and only then starts it. ShowAd either shows a cached interstitial or begins a load,
 * whose result sets the flags that the next ShowAd reads. Videos are loaded only by CacheVideo.
 */
#include "TaplighProvider.h"

#include "publisher/framework/Log.h"

using Velmora::Log;

namespace
{
const engine::Registered<TaplighProvider> registered;
const engine::Registered<Tarvex::SDK::Ads::Tapligh::TaplighEditorBinding> registeredBinding;
const std::string PROVIDER_TAG = "TL";
}

void TaplighProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    Log::Info("TaplighProvider::Initialize");
    ProviderBase::Initialize(parent, ids);
    if (!binding)
        binding = Object().Add<Tarvex::SDK::Ads::Tapligh::TaplighEditorBinding>();
    // Comes before the binding's Initialize so that events raised during its start are heard.
    Listen();
    // Ids missing from the record are passed as empty strings.
    binding->Initialize(Id(0), Id(1), Id(2));
}

bool TaplighProvider::ShowAd(Text variant)
{
    Log::Info("TaplighProvider::ShowAd");
    // An ad still on display counts as success, and no second one is shown over it.
    if (IsAdShowed)
        return true;
    if (interstitialCached)
    {
        binding->ShowInterstitial();
        return IsAdShowed = true;
    }
    // The first call sets the flag and starts a load; further calls find it true and return false
    // without another request. After a successful load the next call shows the ad.
    if (!std::exchange(interstitialCaching, true))
    {
        GetInterstitialRequestEvent.Raise(PROVIDER_TAG, variant);
        binding->LoadInterstitial();
    }
    return false;
}

bool TaplighProvider::ShowMoreGames(Text)
{
    Log::Info("TaplighProvider::ShowMoreGames");
    return false;
}

void TaplighProvider::CacheVideo(Text variant)
{
    Log::Info("TaplighProvider::CacheVideo");
    GetVideoRequestEvent.Raise(PROVIDER_TAG, variant);
    binding->LoadRewardedVideo();
}

void TaplighProvider::ShowVideoForCoin(Text)
{
    Log::Info("TaplighProvider::ShowVideoForCoin");
    binding->ShowRewardedVideo();
    videoCached = false;
}

void TaplighProvider::Listen()
{
    const auto on = [this](engine::Event<>& told, const char* name, auto react) {
        On(told, [=] {
            Log::Info(std::string("TaplighProvider::On") + name);
            react();
        });
    };
    const auto loaded = [this](bool isLoaded) {
        interstitialCached = isLoaded;
        // Cleared on failure too; otherwise ShowAd would never request again after a failed load.
        interstitialCaching = false;
        (isLoaded ? InterstitialCachedSuccessfulEvent : InterstitialCachedFailEvent).Raise(PROVIDER_TAG);
    };
    const auto over = [this](const engine::Event<>& result) {
        // Comes before the event, so a listener that calls ShowAd at once is not answered by the
        // ad that has just ended.
        IsAdShowed = false;
        result.Raise();
    };
    const auto videoLoaded = [this](bool isLoaded) {
        videoCached = isLoaded;
        (isLoaded ? VideoCachedSuccessfulEvent : VideoCachedFailEvent).Raise(PROVIDER_TAG);
    };
    // Captures by copy, because the helper is local to Listen and the handler runs after it has
    // returned.
    on(binding->InterstitialLoadSucceeded, "InterstitialLoadSucceeded", [=] { loaded(true); });
    on(binding->InterstitialLoadFailed, "InterstitialLoadFailed", [=] { loaded(false); });
    on(binding->InterstitialShown, "InterstitialShown", [this] { InterstitialDisplayEvent.Raise(PROVIDER_TAG); });
    on(binding->InterstitialClicked, "InterstitialClicked", [this] {
        // A click also ends the display state, but EndOfAdEvent is left to the closed event.
        IsAdShowed = false;
        InterstitialClickedEvent.Raise(PROVIDER_TAG);
    });
    on(binding->InterstitialClosed, "InterstitialClosed", [=, this] { over(EndOfAdEvent); });
    on(binding->InterstitialFailed, "InterstitialFailed", [=, this] { over(AdFailEvent); });
    on(binding->VideoLoadSucceeded, "VideoLoadSucceeded", [=] { videoLoaded(true); });
    on(binding->VideoLoadFailed, "VideoLoadFailed", [=] { videoLoaded(false); });
    on(binding->VideoShown, "VideoShown", [this] { VideoDisplayEvent.Raise(PROVIDER_TAG); });
    on(binding->VideoClicked, "VideoClicked", [this] { VideoClickEvent.Raise(PROVIDER_TAG); });
    on(binding->VideoFinished, "VideoFinished", [this] { VideoWatchedWithSuccessEvent.Raise(1); });
    on(binding->VideoCancelled, "VideoCancelled", [this] { VideoWatchingCaneceledEvent.Raise(); });
    on(binding->VideoFailed, "VideoFailed", [this] { FailWhileWathchingVideoEvent.Raise(); });
}
