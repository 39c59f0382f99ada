/*
 * Requests and shows Tapjoy content through five placements, each with one flag for content held
 * and one for a pending request. Start connects the library once consent is given, and Listen
 * routes the library's answers by name through Find to the placement they concern. Content passes
 * from request to answer to show; a show call that finds nothing ready asks for content and
 * reports failure to the caller. Three further fields follow a running video, so that a return
 * from the background can report one whose end never arrived.
 */
#include "TapjoyProvider.h"

#include "engine/data/Number.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/common/HubrexBase.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<TapjoyProvider> registered;
const std::string tag = "TJ";
}

// Start

void TapjoyProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    if (!Start(parent, ids, "INITIALIZE"))
        return;
    // Subscribed only after a successful Start, so a provider refused for lack of consent does not
    // react to configuration changes.
    On(PlatformBase::ConfigurationWasChangedEvent, [this] {
        if (HubrexBase::GetRemoteParameter("HX_TJ_2ND_VIDEO_PLACEMENT") == "TRUE")
            enableSecondVideoPlacement = true; // for the rest of the run
    });
    if (IsDebugOn())
    {
        PluginVersion = library->Version();
        TXLogger::Info("TAPJOY UpdatePluginVersionName " + PluginVersion);
    }
    TXLogger::Info("STOP TAPJOY INITIALIZE");
}

void TapjoyProvider::InitializeTracking(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    if (Start(parent, ids, "TRACKING INITIALIZE"))
        TXLogger::Info("STOP TAPJOY TRACKING INITIALIZE");
}

bool TapjoyProvider::Start(engine::SceneObject& parent, const std::vector<std::string>& ids, Text purpose)
{
    // SetConsent(true) has to come before Initialize. A refusal here subscribes and connects
    // nothing and leaves isInitialized false, which makes the later show calls return early.
    if (!consent)
        return false;
    TXLogger::Info("START TAPJOY " + purpose + ", parent=" + parent.Name());
    ProviderBase::Initialize(parent, ids);
    // Listeners are attached before Connect, so an event raised while connecting is not missed.
    Listen();
    // The library's flag is the opposite of consent. Consent is true past the check above, so
    // false is sent here; ChangeConsent sends true when consent is withdrawn.
    library->SetSubjectToGdpr(!consent);
    if (TXLogger::DEBUG)
        library->EnableDebugOutput();
    library->Connect(Id(0));
    return isInitialized = true;
}

void TapjoyProvider::Listen()
{
    const auto on = [this](engine::Event<Text>& told, const char* name, void (TapjoyProvider::*react)(Text)) {
        // The handler outlives this method, so it holds its own copies of the name and the member
        // pointer.
        On(told, [=, this](Text placement) {
            TXLogger::Info(std::string("TAPJOY ") + name + " " + placement);
            (this->*react)(placement);
        });
    };
    on(library->RequestSucceeded, "RequestSucceeded", &TapjoyProvider::OnRequestSucceeded);
    on(library->RequestFailed, "RequestFailed", &TapjoyProvider::OnRequestFailed);
    on(library->ContentReady, "ContentReady", &TapjoyProvider::OnContentReady);
    on(library->ContentShown, "ContentShown", &TapjoyProvider::OnContentShown);
    On(library->ContentDismissed, &TapjoyProvider::OnContentDismissed);
    On(library->VideoStarted, [this] {
        TXLogger::Info("TAPJOY VideoStarted");
        // Arms CheckForMissingEvent, which runs at the next return from a pause.
        shouldCheckForMissingEvent = true;
    });
    On(library->VideoError, [this](Text message) {
        TXLogger::Info("TAPJOY VideoError " + message);
        isVideoDisplayed = false;
        FailWhileWathchingVideoEvent.Raise();
    });
    On(library->VideoComplete, &TapjoyProvider::OnVideoComplete);
    On(library->CurrencyBalance, [this](int points) {
        TXLogger::Info("TAPJOY CurrencyBalance " + engine::ToText(points));
        // Spends the whole balance as soon as it is reported: 30 points lead to SpendCurrency(30).
        // The player's reward does not depend on it, since OnVideoComplete raises that separately.
        library->SpendCurrency(points);
    });
    On(library->CurrencyEarned, [this](int points) {
        TXLogger::Info("TAPJOY CurrencyEarned " + engine::ToText(points));
        Report("OnVideoClickEvent", VideoClickEvent, tag);
    });
    On(library->Message, [](Text message) { TXLogger::Info("TAPJOY " + message); });
}

void TapjoyProvider::ChangeConsent(bool given)
{
    consent = given;
    library->SetSubjectToGdpr(!given);
}

bool TapjoyProvider::IsAllowed() const
{
    // The consent manager is asked on each call, so caching and availability follow its current
    // answer and not the one at start.
    return isInitialized && ConsentManager::Instance()->HasConsent(ConsentManager::ConsentType::advertisements);
}

// Full-screen ads

void TapjoyProvider::Request(Placement& placement)
{
    placement.isRequested = true;
    library->RequestContent(placement.name);
}

void TapjoyProvider::Cache(Placement& placement, Text variant)
{
    // Content already held or a pending request ends the call, so it can be repeated freely and
    // the tracking event is reported only for real requests.
    if (!IsAllowed() || placement.hasContent || placement.isRequested)
        return;
    Report("GetInterstitialRequestEvent", GetInterstitialRequestEvent, tag, variant);
    TXLogger::Info("TRYING TO CACHE TapJoy INTERSTITIAL!!!!!!!!!!");
    Request(placement);
}

bool TapjoyProvider::Show(Placement& placement, Text variant)
{
    if (!isInitialized)
        return false;
    if (!placement.hasContent || placement.isRequested)
    {
        // Does nothing when a request is already pending, so showing repeatedly while waiting
        // returns false without a second request.
        Cache(placement, variant);
        return false;
    }
    if (!library->IsConnected())
        return false;
    TXLogger::Info("SHOW TAPJOY AD start");
    // Has to be read before the next line, because IsReady also tests hasContent and would
    // otherwise always be false.
    const bool isReady = IsReady(placement);
    placement.hasContent = false; // content can be shown only once
    if (isReady)
        library->ShowContent(placement.name);
    else
    {
        TXLogger::Info("-----> INTERSTITIAL NOT CACHED!!!! <-------");
        // The method still returns true: the attempt was made, and the caller learns of its
        // failure from this event. As hasContent is now false, the next call requests new content.
        RaiseLater(AdFailEvent);
    }
    TXLogger::Info("SHOW TAPJOY AD end");
    return true;
}

bool TapjoyProvider::ShowAdWithLocation(Text location)
{
    // A new location replaces the slot and resets both flags, so a late answer for the old name no
    // longer matches it. The same location keeps its flags, which lets a second call show what the
    // first one requested.
    if (customFullscreenAd.name != location)
        customFullscreenAd = {location};
    return Show(customFullscreenAd, location);
}

// Videos

bool TapjoyProvider::IsVideoAvailable()
{
    return IsAllowed() && library->IsConnected() && (IsReady(video) || (enableSecondVideoPlacement && IsReady(secondVideo)));
}

bool TapjoyProvider::IsVideoAvailable(Text) { return IsAllowed() && library->IsConnected() && IsReady(customVideo); }

void TapjoyProvider::RequestVideo(Placement& placement, Text variant)
{
    if (placement.isRequested)
        return;
    Report("OnGetVideoRequestEvent", GetVideoRequestEvent, tag, variant);
    Request(placement);
}

void TapjoyProvider::CacheVideo(Text variant)
{
    if (!IsAllowed())
        return VideoCachedFailEvent.Raise(tag);
    if (!library->IsConnected())
        return;
    // With the second placement enabled, the first is requested until it is ready, a later call
    // then requests the second, and once both are ready nothing is requested. With it disabled,
    // the call goes to the first.
    const bool isFirstReady = IsReady(video);
    if (!enableSecondVideoPlacement || !isFirstReady)
        RequestVideo(video, variant);
    else if (!IsReady(secondVideo))
        RequestVideo(secondVideo, variant);
}

void TapjoyProvider::CacheVideo(Text variant, Text placement)
{
    if (!IsAllowed())
        return VideoCachedFailEvent.Raise(tag);
    // A custom video that is ready or still loading keeps the slot, even if the caller now names
    // another placement.
    if (!library->IsConnected() || IsReady(customVideo) || customVideo.isRequested)
        return;
    // Also resets isRequested to false; RequestVideo would return at once if it were true.
    customVideo = {placement, true};
    RequestVideo(customVideo, variant);
}

bool TapjoyProvider::ShowVideo(Placement& placement)
{
    if (!IsReady(placement))
        return false;
    // The display state is set before ShowContent, so that a VideoError raised inside that call
    // can clear it without being overwritten.
    isVideoDisplayed = true;
    videoStartTime = GameTime().RealNow();
    FalseBackFromBackgroundEvent.Raise();
    library->ShowContent(placement.name);
    return true;
}

void TapjoyProvider::ShowVideoForCoin(Text variant)
{
    if (!isInitialized)
        return;
    if (library->IsConnected())
    {
        // The second placement is tried only if the first was not shown, so one call shows at most
        // one video.
        if (ShowVideo(video) || (enableSecondVideoPlacement && ShowVideo(secondVideo)))
            return;
        // Prepares a video for a later call; this one still ends in the failure event below.
        RequestVideo(video, variant);
    }
    RaiseLater(FailWhileWathchingVideoEvent);
}

void TapjoyProvider::ShowVideoForCoin(Text variant, Text placement)
{
    if (!isInitialized)
        return;
    if (library->IsConnected() && ShowVideo(customVideo))
        return;
    if (library->IsConnected())
        CacheVideo(variant, placement);
    RaiseLater(FailWhileWathchingVideoEvent);
}

// Events from the library

TapjoyProvider::Placement* TapjoyProvider::Find(Text name)
{
    // The first match wins, so a custom video given the first video's name resolves to the first
    // video. The second placement is skipped while disabled, and its answers are ignored.
    for (Placement* placement : {&video, &secondVideo, &customVideo, &fullscreenAd, &customFullscreenAd})
        if (placement->name == name && (placement != &secondVideo || enableSecondVideoPlacement))
            return placement;
    return nullptr;
}

void TapjoyProvider::OnRequestSucceeded(Text name)
{
    Placement* placement = Find(name);
    if (!placement)
        return;
    // A successful request means only that the network answered; the answer may hold no content.
    const bool isAvailable = library->IsContentAvailable(name);
    // Returns with isRequested still true, because OnContentReady ignores a video without a
    // pending request. An interstitial counts as having content from here on.
    if (placement->isVideo && isAvailable)
        return Report("OnVideoCachedSuccessfulEvent", VideoCachedSuccessfulEvent, tag); // ContentReady follows once it can be shown
    placement->hasContent = isAvailable;
    placement->isRequested = false;
    if (isAvailable)
        return Report("OnInterstitialCachedSuccessfulEvent", InterstitialCachedSuccessfulEvent, tag);
    if (placement->isVideo)
        return Report("OnVideoCachedFailEvent", VideoCachedFailEvent, tag);
    AdFailEvent.Raise();
    Report("OnInterstitialCachedFailEvent", InterstitialCachedFailEvent, tag);
}

void TapjoyProvider::OnRequestFailed(Text name)
{
    Placement* placement = Find(name);
    // A video without a pending request ignores the failure, so a stray one cannot discard content
    // that is already held.
    if (!placement || (placement->isVideo && !placement->isRequested))
        return;
    placement->hasContent = placement->isRequested = false;
    if (placement->isVideo)
        Report("OnVideoCachedFailEvent", VideoCachedFailEvent, tag);
    else
        Report("OnInterstitialCachedFailEvent", InterstitialCachedFailEvent, tag);
}

void TapjoyProvider::OnContentReady(Text name)
{
    Placement* placement = Find(name);
    if (!placement || (placement->isVideo && !placement->isRequested))
        return;
    placement->hasContent = true;
    placement->isRequested = false;
}

void TapjoyProvider::OnContentShown(Text name)
{
    if (name == video.name || name == secondVideo.name)
        Report("OnVideoDisplayEvent", VideoDisplayEvent, tag);
    else if (name == fullscreenAd.name)
        Report("OnInterstitialDisplayEvent", InterstitialDisplayEvent, tag);
}

void TapjoyProvider::OnContentDismissed(Text name)
{
    // Videos are left out because their outcome comes from VideoError, OnVideoComplete or
    // CheckForMissingEvent.
    if (const Placement* placement = Find(name); placement && !placement->isVideo)
        EndOfAdEvent.Raise();
}

void TapjoyProvider::OnVideoComplete()
{
    TXLogger::Info("TAPJOY VideoComplete");
    // The end counts as received only if a start was seen. A completion without a start must not
    // leave the flag set, or it would hide a missing end of the next video.
    eventForEndOfAdReceived = shouldCheckForMissingEvent;
    if (std::exchange(isVideoDisplayed, false))
    {
        // Started at 100.0 and completed at 100.4 seconds, a video fails; completed at 130.0, it
        // earns the reward.
        if (GameTime().RealNow() - videoStartTime < 1)
            FailWhileWathchingVideoEvent.Raise(); // too short to have been watched
        else
        {
            library->GetCurrencyBalance();
            VideoWatchedWithSuccessEvent.Raise(1);
        }
    }
    video.hasContent = false;
    // Starts loading the next video right away. Calling Request directly means that
    // GetVideoRequestEvent is not reported for it.
    Request(video);
}

void TapjoyProvider::OnPause(bool paused)
{
    if (!paused)
        StartRoutine(CheckForMissingEvent());
}

/// If the player switches to another program during a video, the library never reports its end.
engine::Routine TapjoyProvider::CheckForMissingEvent()
{
    // Gives a completion that arrives shortly after the return time to set its flag before the
    // video is judged cancelled.
    co_await engine::RealSeconds(2);
    if (shouldCheckForMissingEvent && !eventForEndOfAdReceived)
    {
        TXLogger::Info("TAPJOY didn't report the end of the video");
        VideoWatchingCaneceledEvent.Raise();
    }
    // Cleared whatever the outcome, so the next video is judged by its own events.
    shouldCheckForMissingEvent = eventForEndOfAdReceived = false;
}

void TapjoyProvider::LogEvent(Text name, const HX::Utils::StringUtils::Dictionary& parameters)
{
    if (!isInitialized)
        return;
    TXLogger::Info("Tapjoy LogEvent " + name);
    if (!library->IsConnected())
        return;
    if (parameters.empty())
        return library->TrackEvent(name, 0);
    // Only the first entry is sent: level = 7 becomes TrackEvent("EVENT", name, "level", 7). A
    // value that ParseInt cannot read is sent as 0.
    const auto& [key, value] = *parameters.begin();
    library->TrackEvent("EVENT", name, key, engine::ParseInt(value).value_or(0));
}
