/*
 * Offers cross-promotion ads through two providers: one for pictures, banners and reward videos,
 * one for videos in place of a picture. Pictures and banners go to HXCrossPromoMechanism, whose
 * events come back as provider events. A video is first chosen into `next`, then taken out and
 * played by HXVideoCard, and its progress returns through the events of a relay object. Touches
 * blocked for an ad have to be released at its end, through the counter in HXTouchBlocks.
 */
#include "HXCrossPromoProvider.h"

#include "HXVideoCard.h"
#include "base/util/TXLogger.h"
#include "engine/data/Text.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/social/HubrexSocial.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<HXCrossPromoProvider, HXCrossPromoIVProvider> registered;

constexpr const char* location = "DEFAULT";
constexpr const char* tag = "AA";
constexpr const char* videoTag = "AAV";

// Upper makes false and False count too; any other text leaves the videos on.
bool IsOff(const char* parameter) { return engine::Upper(HubrexBase::GetParameter(parameter)) == "FALSE"; }
}

// Counts overlapping blocks: with two ads the count goes 0, 1, 2, 1, 0, and the events come only
// on the first step up and the last step down.
void HXTouchBlocks::OnTouchesDisable()
{
    if (touchesSemafor++ == 0)
        TouchesDisableEvent.Raise();
}

void HXTouchBlocks::OnTouchesEnable()
{
    // An enable without a matching disable is ignored. Otherwise the count would fall below zero
    // and the next disable would raise no event.
    if (touchesSemafor > 0 && --touchesSemafor == 0)
        TouchesEnableEvent.Raise();
}

// Pictures

void HXCrossPromoProvider::OnCreate()
{
    TXLogger::Info("Start HX Cross Promo Provider Initialization");
    TracksItself = true;
    engine::World& world = engine::World::Current();
    // An existing mechanism is shared. The methods below use the handle without a test, so it has
    // to be set here.
    crossPromoMechanism = HXCrossPromoMechanism::Instance();
    if (!crossPromoMechanism)
        crossPromoMechanism = world.New<HXCrossPromoMechanism>("HXCPMechanism", &Object());
    HXCrossPromoMechanism& mechanism = *crossPromoMechanism;
    // A requested interstitial raises this once, and its finish or failure runs End, which
    // releases the touches again; dropping either side would unbalance the count.
    On(mechanism.TouchesDisableEvent, [this] { OnTouchesDisable(); });
    On(mechanism.Interstitial.FinnishedEvent, [this] { StartRoutine(End(&EndOfAdEvent)); });
    On(mechanism.Interstitial.FailEvent, [this] { StartRoutine(End(&AdFailEvent)); });
    On(mechanism.Banner.HideEvent, [this] { TellBanner(BannerHideEvent); });
    On(mechanism.Banner.FailEvent, [this] { TellBanner(BannerIsNotShownEvent); });
    On(mechanism.Banner.FinnishedEvent, [this] { TellBanner(BannerIsNotShownEvent); });
    On(mechanism.Banner.ClickedEvent, [this] { ClickOnBannerEvent.Raise("CP"); });
    // Caching waits for the list, from which the game is chosen. After an ad, End requests the
    // next picture.
    Once(mechanism.CrossPromoInitSuccessEvent, [this] { CacheInterstitial("auto"); });

    const engine::Handle<CrossPromoAdsManager> player = world.Only<CrossPromoAdsManager>();
    player->Object().SurviveSceneLoads();
    On(player->VideoShownEvent, &HXCrossPromoProvider::VideoShownHandler);
    On(player->VideoClickEvent, &HXCrossPromoProvider::VideoClickHandler);
    // Null stands for a normal end; the cancel and failure handlers below pass their event
    // instead.
    On(player->VideoSuccessEvent, [this] { OnVideoEnd(nullptr); });
    On(player->VideoCloseEvent, [this] {
        TXLogger::Info("HXCrossPromoProvider :: VideoClose");
        OnVideoEnd(nullptr);
    });
    On(player->VideoCanceledEvent, [this] {
        TXLogger::Info("HXCrossPromoProvider :: StreamingCanceled");
        OnVideoEnd(&VideoWatchingCaneceledEvent);
    });
    On(player->VideoFailEvent, [this] {
        TXLogger::Info("HXCrossPromoProvider :: StreamingFailed");
        OnVideoEnd(&FailWhileWathchingVideoEvent);
    });
    TXLogger::Info("End HX Cross Promo Provider Initialization");
}

void HXCrossPromoProvider::Initialize(engine::SceneObject&, const std::vector<std::string>&)
{
    TXLogger::Info("There is NO HX Cross Promo Provider Initialization in this method");
}

/// Caches the next picture, and lets the game react to touches again a frame later.
engine::Routine HXCrossPromoProvider::End(const engine::Event<>* outcome)
{
    IsAdShowed = false;
    CacheInterstitial("auto");
    co_await engine::NextFrame();
    OnTouchesEnable();
    // Raised last, so a listener that asks for the next ad finds IsAdShowed false and this ad's
    // touch block gone.
    outcome->Raise();
}

bool HXCrossPromoProvider::ShowAd(const std::string&)
{
    // Set before the request, so that an outcome during the call isn't overwritten. The result is
    // true even if nothing can be shown; that is reported later by AdFailEvent.
    IsAdShowed = true;
    crossPromoMechanism->ShowInterstitial(location);
    return true;
}

bool HXCrossPromoProvider::IsInterstitialCached() { return crossPromoMechanism->IsCachedInterstitial(location); }

void HXCrossPromoProvider::CacheInterstitial(const std::string& variant)
{
    if (!IsInterstitialCached())
        crossPromoMechanism->CacheInterstitial(location, variant);
}

bool HXCrossPromoProvider::ShowBanner(BannerPosition)
{
    IsBannerShowed = true;
    crossPromoMechanism->ShowBanner(location);
    return true;
}

bool HXCrossPromoProvider::HideBanner()
{
    // The flag isn't cleared here but in TellBanner, once the mechanism reports the banner hidden.
    if (IsBannerShowed)
        crossPromoMechanism->HideBanner();
    return true;
}

void HXCrossPromoProvider::TellBanner(const engine::Event<>& outcome)
{
    IsBannerShowed = false;
    RaiseLater(outcome);
}

// Videos

void HXCrossPromoProvider::CacheVideo(const std::string&)
{
    next = IsOff("HX_CROSS_PROMO_VIDEOS") ? std::nullopt : crossPromoMechanism->NextVideo(HXCrossPromoCreativeType::video);
    if (!next)
        return VideoCachedFailHandler();
    // Kept apart, because showing the video empties `next` while tracking and clicks still need
    // the app.
    videoAdAppId = next->app->appId;
    TXLogger::Info("HX Cross Promo video load succes");
    VideoCachedSuccessfulEvent.Raise(tag);
}

void HXCrossPromoProvider::VideoCachedFailHandler()
{
    TXLogger::Info("HX Cross Promo video load fail");
    VideoCachedFailEvent.Raise(tag);
}

void HXCrossPromoProvider::ShowVideoForCoin(const std::string& variant)
{
    TXLogger::Info("HXCrossPromoProvider : show video");
    FalseBackFromBackgroundEvent.Raise();
    // A request during a running video leaves `next` for later and is reported as a failed load.
    // Otherwise the video is taken out even if Play then fails, so CacheVideo has to run before
    // another try.
    const std::optional<HXShownCreative> video = isVideoOnScreen ? std::nullopt : std::exchange(next, std::nullopt);
    if (!video || !HXVideoCard::Play(*video))
        return VideoCachedFailHandler();
    isVideoOnScreen = true;
    lastVideoVariant = variant;
    video->app->WasDisplayed();
}

/// The video at the start isn't counted.
void HXCrossPromoProvider::VideoShownHandler()
{
    // Comes before the test, since the video at the start blocks touches as well.
    OnTouchesDisable();
    if (!isVideoOnScreen)
        return;
    TXLogger::Info("HX Cross Promo video display");
    HXAdTracker::TrackDisplay(tag, HXAdType::video, videoAdAppId, lastVideoVariant);
    VideoDisplayEvent.Raise(tag);
}

/// The video at the start earns no reward, however it ends. Only its failure is reported.
void HXCrossPromoProvider::OnVideoEnd(const engine::Event<>* cancelled)
{
    // Cleared first, so a second end event, such as a close after a click, finds no video and
    // gives no second reward.
    const bool wasOnScreen = std::exchange(isVideoOnScreen, false);
    if (crossPromoMechanism->FirstInterstitialOn)
    {
        crossPromoMechanism->FirstVideoWatched();
        if (cancelled == &FailWhileWathchingVideoEvent)
            cancelled->Raise();
    }
    else if (wasOnScreen && cancelled)
        cancelled->Raise();
    else if (wasOnScreen)
        VideoWatchedWithSuccessEvent.Raise(1);
    if (!cancelled) // a video that failed or was cancelled never covered the screen
        OnTouchesEnable();
}

void HXCrossPromoProvider::VideoClickHandler()
{
    TXLogger::Info("HXCrossPromoProvider :: VideoClickHandler");
    // Read before OnVideoEnd, which clears FirstInterstitialOn.
    const std::string app = crossPromoMechanism->FirstInterstitialOn ? crossPromoMechanism->firstVideoAppId : videoAdAppId;
    HXAdTracker::TrackClick(tag, HXAdType::video, app, lastVideoVariant);
    HubrexSocial::DisplayAppInStore(app, "crosspromo_video", HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId));
    VideoClickEvent.Raise(tag);
    // A click counts as a normal end, so a video shown by ShowVideoForCoin still earns its reward.
    OnVideoEnd(nullptr);
}

// Videos in place of a picture

void HXCrossPromoIVProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>&)
{
    TXLogger::Info("HX CRROSSPROMO IV PROVIDER INIT");
    Object().SetParent(&parent);
    const engine::Handle<CrossPromoInterstitialVideoAdsManager> player =
        engine::World::Current().Only<CrossPromoInterstitialVideoAdsManager>();
    player->Object().SurviveSceneLoads();
    On(player->VideoShownEvent, [this] {
        OnTouchesDisable();
        InterstitialDisplayEvent.Raise(videoTag);
    });
    On(player->VideoClickEvent, &HXCrossPromoIVProvider::ClickHandler);
    for (engine::Event<> CrossPromoVideoRelay::* end : {&CrossPromoVideoRelay::VideoSuccessEvent, &CrossPromoVideoRelay::VideoCloseEvent,
                                                        &CrossPromoVideoRelay::VideoCanceledEvent, &CrossPromoVideoRelay::VideoFailEvent})
        On((*player).*end, &HXCrossPromoIVProvider::ClosedHandler); // a failure ends the ad too, or no other could follow
}

void HXCrossPromoIVProvider::CacheInterstitial(const std::string&)
{
    TXLogger::Info("HX CRROSSPROMO IV LOAD INTERSTITIAL");
    // Looked up on each call, since this class doesn't create the mechanism; while there is none,
    // the load fails.
    const engine::Handle<HXCrossPromoMechanism> mechanism = HXCrossPromoMechanism::Instance();
    next = IsOff("HX_CROSS_PROMO_INTERSTITIAL_VIDEOS") || !mechanism ? std::nullopt
                                                                     : mechanism->NextVideo(HXCrossPromoCreativeType::interstitialVideo);
    TXLogger::Info(next ? "HX CRROSSPROMO IV INTERSTITIAL LOAD SUCCESS" : "HX CRROSSPROMO IV INTERSTITIAL LOAD FAIL");
    (next ? InterstitialCachedSuccessfulEvent : InterstitialCachedFailEvent).Raise(videoTag);
}

bool HXCrossPromoIVProvider::IsInterstitialCached()
{
    const engine::Handle<HXCrossPromoMechanism> mechanism = HXCrossPromoMechanism::Instance();
    // Asked again each time, since a list refreshed after the choice may no longer have the game.
    return next && mechanism && mechanism->CanShow(*next);
}

bool HXCrossPromoIVProvider::ShowAd(const std::string& variant)
{
    TXLogger::Info("HX CRROSSPROMO IV SHOW INTERSTITIAL");
    // A missing or outdated choice is replaced on the spot, which also raises one of the two
    // caching events.
    if (!IsInterstitialCached())
        CacheInterstitial(variant);
    const std::optional<HXShownCreative> video = std::exchange(next, std::nullopt);
    // Unlike in the picture provider, a false result tells the caller at once that nothing
    // started, and IsAdShowed stays as it was.
    if (!video || !HXVideoCard::Play(*video))
        return false;
    IsAdShowed = true;
    interstitialVideoAdAppId = video->app->appId;
    lastInterstitialVariant = variant;
    FalseBackFromBackgroundEvent.Raise();
    video->app->WasDisplayed();
    return true;
}

void HXCrossPromoIVProvider::ClickHandler()
{
    TXLogger::Info("HX CRROSSPROMO IV INTERSTITIAL CLICK");
    HXAdTracker::TrackClick(tag, HXAdType::interstitial, interstitialVideoAdAppId, lastInterstitialVariant);
    HubrexSocial::DisplayAppInStore(interstitialVideoAdAppId, "crosspromo_intesrtitialVideo",
                                    HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId));
    InterstitialClickedEvent.Raise(videoTag);
    ClosedHandler();
}

void HXCrossPromoIVProvider::ClosedHandler()
{
    TXLogger::Info("HX CRROSSPROMO IV INTERSTITIAL CLOSED");
    IsAdShowed = false;
    EndOfAdEvent.Raise();
    // Comes after the listeners: if one of them has blocked touches again, the count only drops by
    // one and the game stays blocked.
    OnTouchesEnable();
}
