/*
 * Loads the list of campaigns from the server and shows its creatives as interstitials, banners
 * and screen ads. GetConfig fills the campaigns and keyword sequences, from which Next picks an
 * app; its picture comes from the cache or from Fetch and DownloadCreative, and Display puts it on
 * screen. crossPromoObj then reports clicks and endings back, and the Kind of the creative decides
 * which events tell the outcome. Requests for ads should come after IsAfterInitialization is set,
 * since the list has to fill the campaigns first.
 */
#include "HXCrossPromoMechanism.h"

#include "HXVideoCard.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/net/Download.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpRequest.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "publisher/ads/AdSequenceReader.h"
#include "publisher/ads/AdServices.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/common/XmlLoader.h"
#include "publisher/common/pictures/HXCameraControler.h"
#include "publisher/common/pictures/HXNewResourceManager.h"
#include "publisher/crosspromo/games/HXCrossPromoConfig.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "publisher/crosspromo/music/HXCrossPromoMusic.h"

using engine::Preferences;
using TXSDK::Utils::TXLogger;
using Type = HXCrossPromoCreativeType;

namespace
{
const engine::Registered<HXCrossPromoMechanism> registered;

constexpr const char* configAddress = "HX_CP_CONF";
constexpr float longestWait = 30; ///< seconds for loading a full-screen picture; after that the player is busy with something else

/// A picture that had to be loaded first never covers a mission. A cached one appears at once: in a pause, or when a mission ends.
bool IsTooLate(float begin)
{
    return HubrexBase::GetGameState() == HXGameState::gameplay || engine::GameTime().RealNow() - begin > longestWait;
}

/// Whether the saved picture was made for a window of another orientation.
bool LiesOnItsSide(const engine::Texture& picture)
{
    const engine::Vector2 screen = HXCameraControler::Instance()->ScreenSize();
    // A 1920x1080 picture gives 840 and a 1080x1920 screen -840; the negative product means they
    // differ. A square picture or screen gives 0 and counts as fitting.
    return float(picture.Width() - picture.Height()) * (screen.x - screen.y) < 0;
}

// The app id follows this prefix, so ParseCrossPromoConfig can list the saved pictures and cut the
// id out of each tag.
constexpr std::string_view firstPictureTag = "HXCPFIRST_";

std::string FirstPictureTag(const HXShownCreative& creative) { return std::string(firstPictureTag) + creative.app->appId; }

std::shared_ptr<AdSequenceReader> KeywordSequence(const std::string& text, HXSequenceType type)
{
    auto sequence = std::make_shared<AdSequenceReader>(text, "CROSS_PROMO", type);
    sequence->SortByPriorities();
    return sequence;
}
}

/// Differences between the kinds of creatives.
struct HXCrossPromoMechanism::Kind
{
    Type type;
    HXAdType adType;
    HXImpressionType impression;
    // Points to the member with this kind's events, so that the shared methods can raise the right
    // ones.
    Outcomes HXCrossPromoMechanism::* outcomes;
    const char* cacheKey;                            ///< suffix to the location
    std::shared_ptr<Ad> (AdServices::*last)() const; ///< the ad sequence's entry that it is tracked for; null: not tracked
};

// The suffixes keep the kinds apart in one map: for the location "DEFAULT" the keys are "DEFAULT",
// "DEFAULT_B" and "DEFAULT_S".
const HXCrossPromoMechanism::Kind HXCrossPromoMechanism::interstitialKind{
    Type::rect, HXAdType::interstitial, HXImpressionType::cross_promo_interstitial, &HXCrossPromoMechanism::Interstitial,
    "",         &AdServices::LastAd};
const HXCrossPromoMechanism::Kind HXCrossPromoMechanism::bannerKind{
    Type::banner, HXAdType::banner, HXImpressionType::cross_promo_banner, &HXCrossPromoMechanism::Banner, "_B", &AdServices::LastBanner};
// With a null `last`, requests and displays of screen ads skip HXAdTracker; Fetch still reports
// the request to HXActivityTracker.
const HXCrossPromoMechanism::Kind HXCrossPromoMechanism::screenAdKind{
    Type::screen_ad, HXAdType::interstitial, HXImpressionType::screen_ad, &HXCrossPromoMechanism::ScreenAd, "_S", nullptr};

const HXCrossPromoMechanism::Kind& HXCrossPromoMechanism::KindOf(const HXShownCreative& creative)
{
    return creative.creative.Type == Type::banner      ? bannerKind
           : creative.creative.Type == Type::screen_ad ? screenAdKind
                                                       : interstitialKind;
}

HXCrossPromoMechanism::HXCrossPromoMechanism() = default;
HXCrossPromoMechanism::~HXCrossPromoMechanism() = default;

// The list from the server

void HXCrossPromoMechanism::OnCreate()
{
    TXLogger::Info("Start HX Cross Promo Mechanism Initialization without Config");
    crossPromoObj = engine::Template::Copy("Hubrex/CrossPromo/CrossPromo", {.parent = &HXCameraControler::Instance()->Object()})
                        ->Get<HXCrossPromoObject>();
    crossPromoObj->Initialize();
    On(crossPromoObj->ClickEvent, &HXCrossPromoMechanism::OnClick);
    On(crossPromoObj->CloseEvent, [this](const HXShownCreative& creative) { OnEnd(creative, &Outcomes::FinnishedEvent); });
    On(crossPromoObj->HideEvent, [this](const HXShownCreative& creative) { OnEnd(creative, &Outcomes::HideEvent); });
    On(RemoteConfig::Instance().GotNewConfigEvent, [this] { afterFirstConfig = true; });
    // The local address is used only while none is saved, so an address saved by RefreshConfig
    // outlasts a restart.
    if (!Preferences().Has(configAddress))
        if (const std::string address = HubrexBase::GetLocalParameter(configAddress); !address.empty())
            Preferences().SetText(configAddress, address);
    TXLogger::Info("Start HX Cross Promo Mechanism Initialization");
    TXLogger::Info("CrossPromoConfig=" + Address());
    // Marked as the initial list, it doesn't try the first ad by itself but leaves that to a
    // caller of InitFirstAd.
    StartRoutine(GetConfig(Address(), true), "config");
    TXLogger::Info("End HX Cross Promo Mechanism Initialization");
}

std::string HXCrossPromoMechanism::Address() { return Preferences().Text(configAddress); }

// Keeps one load at a time: IsAfterInitialization is false while a list is loading. Calls made
// meanwhile save their address and set refreshAgain, so three calls lead to one more load, with
// the address of the last. An empty address changes nothing.
void HXCrossPromoMechanism::RefreshConfig(Text address)
{
    if (address.empty())
        return;
    Preferences().SetText(configAddress, address);
    refreshAgain = !IsAfterInitialization; // refresh once more, however often it is requested meanwhile
    if (std::exchange(IsAfterInitialization, false))
        StartRoutine(GetConfig(address, false), "config");
}

// The address is a copy, because the routine still needs it after the caller has gone on.
// SetAfterInitialization also follows a failure or an empty address; otherwise those waiting for
// its event would not go on, and RefreshConfig could start no further load.
engine::Routine HXCrossPromoMechanism::GetConfig(std::string address, bool initialConfig)
{
    // Set before the wait as well, so that the time-based refresh counts from the request until
    // the answer arrives.
    lastRefreshTime = engine::DateTime::Now();
    co_await engine::EndOfFrame();
    if (!address.empty())
    {
        const std::string localized = address + "?lang=" + HubrexBase::GetDeviceLocalization();
        TXLogger::Info("Start HX Cross Promo Downloading Config " + localized);
        const std::shared_ptr<engine::HttpRequest> request = engine::Download(localized, engine::DownloadKind::Text, XmlLoader::Timeout());
        co_await engine::Answer(request);
        lastRefreshTime = engine::DateTime::Now();
        // An error or a web page in place of the list leaves the present campaigns as they are.
        if (const std::string text = request->Text(); request->Error().empty() && !engine::IsWebPage(text))
        {
            ParseCrossPromoConfig(text, initialConfig);
            TXLogger::Info("End Parsing Cross Promo Cofig");
        }
        else
            TXLogger::Warning("WARNING problem with connections to get cross promo config: " + address);
    }
    SetAfterInitialization();
}

// The flag is set before the event, so a handler can already call RefreshConfig. That call starts
// its load at once and clears refreshAgain, so the check below doesn't ask for another.
void HXCrossPromoMechanism::SetAfterInitialization()
{
    IsAfterInitialization = true;
    CrossPromoAfterInitEvent.Raise();
    if (std::exchange(refreshAgain, false))
        RefreshConfig(Address());
}

// Applies the parts of the list in turn. A keyword sequence absent from it keeps its previous
// value, while the campaigns are always replaced. If the parser reports an error, what has been
// applied stays, but the clean-up of saved pictures, the success event and the first ad are
// skipped.
void HXCrossPromoMechanism::ParseCrossPromoConfig(Text text, bool initialConfig)
{
    HXCrossPromoConfig config(text, HXCameraControler::Instance()->ScreenSize());
    campaigns = std::move(config.campaigns);
    if (config.cross)
        StartRoutine(DownloadRedCross(*config.cross), "cross");
    if (config.interstitialKeywordsSequence)
        keywords.interstitialKeywordsSequence = KeywordSequence(*config.interstitialKeywordsSequence, HXSequenceType::interstitial);
    if (config.videoKeywordsSequence)
        keywords.videoKeywordsSequence = KeywordSequence(*config.videoKeywordsSequence, HXSequenceType::video);
    if (config.bannerKeywordsSequence)
        keywords.bannerKeywordsSequence = KeywordSequence(*config.bannerKeywordsSequence, HXSequenceType::interstitial);
    HXCrossPromoMusicDataCollection::Add(config.radioTracks);
    HXCrossPromoPlayableDataCollection::Set(config.playableAds_inter, config.playableAds_video);
    if (!config.configOverride.empty() && HubrexBase::IsHubrexReady())
        ConfigUpdateEvent.Raise(config.configOverride);
    if (!config.error.empty())
        return TXLogger::Info("WARNIGN EXCEPTION while parsing Cross Promo " + config.error);
    // Deletes the saved start picture of an app that is in no campaign any more: "HXCPFIRST_abc"
    // is cut to "abc" and looked up. An empty list of campaigns deletes nothing.
    for (const std::string& tag : HXNewResourceManager::TagsWith(firstPictureTag))
        if (!campaigns.empty() &&
            std::ranges::none_of(campaigns, [&](const auto& each) { return each.second.Has(tag.substr(firstPictureTag.size())); }))
            HXNewResourceManager::DeleteResource(tag);
    CrossPromoInitSuccessEvent.Raise();
    // Only a refreshed list leads to the first ad from here, once the registered apps are updated.
    if (!initialConfig)
        NowOrOnce(HXIOSApplicationInfo::RegisteredAppsUpdated(), HXIOSApplicationInfo::RegisteredAppsUpdatedEvent,
                  [this] { InitFirstAd(false); });
}

engine::Routine HXCrossPromoMechanism::DownloadRedCross(std::string address)
{
    TXLogger::Info("START DOWNLOAD RedCross Promo for URL = " + address);
    const std::shared_ptr<engine::Texture> picture = co_await engine::PictureFrom(address, XmlLoader::Timeout());
    if (picture)
        crossPromoObj->SetClosePicture(picture);
    TXLogger::Info(picture ? "HXCrossPromoMechanism Red Cross downloading success"
                           : "HXCrossPromoMechanism WARNING DOWNLOAD RESOURCE " + address);
}

// The first ad after the start

void HXCrossPromoMechanism::InitFirstAd(bool blockAllAds)
{
    using engine::ToText;
    TXLogger::Info("InitFirstAd: in review " + ToText(HubrexBase::IsInReview()) + ", after first config " + ToText(afterFirstConfig) +
                   ", first init " + ToText(isFirstInit) + ", HX_CP_START_ON " + Preferences().Text("HX_CP_START_ON"));
    // The exchange comes first so that it runs whatever the other conditions say. isFirstInit
    // stays true until a call after the first configuration, and that call uses up the one chance
    // even if another condition then forbids the ad. With HX_CP_AFTER_WHICH_START at 3, a value of
    // 3 in HX_NUMBER_OF_STARTS is already enough.
    const bool isWanted = std::exchange(isFirstInit, isFirstInit && !afterFirstConfig) &&
                          Preferences().Text("HX_CP_START_ON", "TRUE") != "FALSE" && !blockAllAds &&
                          HubrexBase::GetGameState() != HXGameState::gameplay &&
                          Preferences().Int("HX_NUMBER_OF_STARTS", 1) >= Preferences().Int("HX_CP_AFTER_WHICH_START");
    if (!isWanted)
        return;
    TXLogger::Info("HXCrossPromoMechanism OnCrossPromoInitSuccess FIRST Interstitial");
    if (HubrexBase::IsInReview())
        return;
    // The chance isn't used up here: isFirstInit is still true for the next call.
    if (!afterFirstConfig)
        return TXLogger::Info("HXCrossPromoMechanism, first config is still not loaded.");
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    if (!consents)
        return ShowFirstAd();
    NowOrOnce(consents->IsAnswerKnown(), consents->ConsentsReadyEvent, [this] { ShowFirstAd(); }); // nothing may cover the consent form
}

void HXCrossPromoMechanism::ShowFirstAd()
{
    const engine::Handle<AdServices> ads = engine::World::Current().Find<AdServices>();
    if (HubrexBase::GetGameState() == HXGameState::gameplay || (ads && ads->IsAdVisible()))
        return; // the player has started a mission since, or another ad came first
    // While this is set, a downloaded interstitial picture is saved for the next start, and a
    // failure sets CancelFail. Fail and OnEnd clear it.
    FirstInterstitialOn = true;
    if (Preferences().Text("HX_CP_START_IS_VIDEO", "FALSE") == "TRUE")
        return ShowVideoOnStart();
    InterstitialWillShowEvent.Raise();
    ShowInterstitial("DEFAULT", true);
}

void HXCrossPromoMechanism::ShowVideoOnStart()
{
    const std::optional<HXShownCreative> video = NextVideo(Type::video);
    // Stays set only if a video was found and started to play.
    FirstInterstitialOn = video && HXVideoCard::Play(*video);
    if (!FirstInterstitialOn)
        return;
    firstVideoAppId = video->app->appId;
    video->app->WasDisplayed();
}

// From the choice to the outcome

std::optional<HXShownCreative> HXCrossPromoMechanism::Next(Type type, Text location, Text lastAppId)
{
    const auto campaign = campaigns.find(location);
    if (campaign == campaigns.end() || campaign->second.IsEmpty())
        return std::nullopt; // without taking a keyword
    const App app = campaign->second.GetNextApp(type, lastAppId, keywords.Next(type));
    // No app, or an app without a creative of this type, also gives nullopt. The location travels
    // with the creative, since later steps need it for the cache key and the events.
    const HXCrossPromoCreative* creative = app ? app->GetCreative(type) : nullptr;
    return creative ? std::optional(HXShownCreative{location, app, *creative}) : std::nullopt;
}

std::optional<HXShownCreative> HXCrossPromoMechanism::NextVideo(Type type) { return Next(type, "DEFAULT"); }

// Looks up the campaign anew, because a refreshed list may have dropped it or the app since the
// picture was cached.
bool HXCrossPromoMechanism::CanShow(const HXShownCreative& creative) const
{
    const auto campaign = campaigns.find(creative.location);
    return campaign != campaigns.end() && campaign->second.CanShowApp(creative.app);
}

// Returns a pointer into the map, or null if nothing is cached or its app may not be shown now.
// The pointer is valid only until the entry is erased.
const HXShownCreative* HXCrossPromoMechanism::FindCached(const Kind& kind, Text location) const
{
    const auto cached = cachedTexture.find(location + kind.cacheKey);
    return cached != cachedTexture.end() && CanShow(cached->second) ? &cached->second : nullptr;
}

bool HXCrossPromoMechanism::IsCachedInterstitial(Text location) const { return FindCached(interstitialKind, location); }
bool HXCrossPromoMechanism::IsCachedBanner(Text location) const { return FindCached(bannerKind, location); }
void HXCrossPromoMechanism::CacheInterstitial(Text location, Text variant) { Cache(interstitialKind, location, variant); }
void HXCrossPromoMechanism::CacheBanner(Text location) { Cache(bannerKind, location, {}); }

// Ends in one of three ways: a usable cached picture is reported at once, a new one is downloaded
// and kept without being shown, or, with nothing to choose, the failure is raised.
void HXCrossPromoMechanism::Cache(const Kind& kind, Text location, Text variant)
{
    Outcomes& outcomes = this->*kind.outcomes;
    if (FindCached(kind, location))
        outcomes.CacheFinnishedEvent.Raise(location);
    else if (const std::optional<HXShownCreative> next = Next(kind.type, location))
        Fetch(kind, *next, Purpose::Keep, variant);
    else
        outcomes.CacheFailEvent.Raise(location);
}

void HXCrossPromoMechanism::ShowInterstitial(Text location, bool isFirstAd)
{
    TXLogger::Info("HXCrossPromoMechanism :: ShowInterstitial");
    // The first ad bypasses the cache, as its saved picture has its own path below. The copy is
    // needed because Display may call Fail, which erases the cache entry while the creative is
    // still in use.
    if (const HXShownCreative* cached = isFirstAd ? nullptr : FindCached(interstitialKind, location))
        return Display(interstitialKind, HXShownCreative(*cached), false);
    std::optional<HXShownCreative> next = Next(Type::rect, location);
    if (!next)
    {
        // Display, which otherwise raises this, isn't reached here, so listeners get it before the
        // failure too.
        TouchesDisableEvent.Raise();
        return Fail(interstitialKind, location);
    }
    // Only the first ad may use a picture saved by an earlier download; an app without one takes
    // the normal way through Fetch.
    if (!isFirstAd || !HXNewResourceManager::IsReourceExist(FirstPictureTag(*next)))
        return Fetch(interstitialKind, *next, Purpose::Show, {});
    // Counted here because this path doesn't go through Fetch.
    CountRequest(interstitialKind, *next, {});
    const float begin = GameTime().RealNow();
    firstPicture = std::make_unique<HXPictureRequest>(FirstPictureTag(*next), false,
                                                      [this, next, begin](const HXPictureRequest::Picture& picture) mutable {
                                                          // The window may have another orientation than when
                                                          // the picture was saved; the creative is then
                                                          // downloaded instead.
                                                          if (picture && LiesOnItsSide(*picture))
                                                          {
                                                              firstPicture.reset();
                                                              return Fetch(interstitialKind, *next, Purpose::Show, {});
                                                          }
                                                          // A missing or late picture becomes null, which
                                                          // Display turns into a failure.
                                                          next->texture = IsTooLate(begin) ? nullptr : picture;
                                                          Display(interstitialKind, *next, false);
                                                      });
}

void HXCrossPromoMechanism::ShowBanner(Text location)
{
    TXLogger::Info("HXCrossPromoMechanism :: Banner");
    if (const HXShownCreative* cached = FindCached(bannerKind, location))
        Display(bannerKind, HXShownCreative(*cached), false);
    else if (const std::optional<HXShownCreative> next = Next(Type::banner, location))
        Fetch(bannerKind, *next, Purpose::Show, {});
    else
        Banner.FailEvent.Raise(location);
}

/// Raises one HideEvent, whether the banner is on screen or still loading.
void HXCrossPromoMechanism::HideBanner()
{
    // Makes a banner download that is still running outdated: DownloadCreative compares its number
    // with this one.
    ++bannerRequest;
    const bool wasUnderWay = std::exchange(isBannerUnderWay, false);
    // For a banner on screen the event comes through crossPromoObj and OnEnd. One that was still
    // loading has nothing to hide, so its event is raised here.
    if (crossPromoObj->IsDisplayed(Type::banner))
        crossPromoObj->Hide(Type::banner);
    else if (wasUnderWay)
        Banner.HideEvent.Raise("DEFAULT");
}

void HXCrossPromoMechanism::ShowScreenAd(Text location)
{
    TXLogger::Info("HXCrossPromoMechanism :: ShowScreenAd :: " + location);
    // A location without a campaign is ignored silently; a campaign without a suitable creative
    // raises FailEvent.
    if (!campaigns.contains(location))
        return;
    if (const std::optional<HXShownCreative> next = Next(Type::screen_ad, location))
        Fetch(screenAdKind, *next, Purpose::Show, {});
    else
        Fail(screenAdKind, location);
}

void HXCrossPromoMechanism::HideScreenAd() { crossPromoObj->Hide(Type::screen_ad); }

void HXCrossPromoMechanism::CountRequest(const Kind& kind, const HXShownCreative& creative, Text variant)
{
    const engine::Handle<AdServices> ads = engine::World::Current().Find<AdServices>();
    // An explicit variant wins; without one, that of the ad sequence's last entry is used, or an
    // empty one if there are no ad services.
    if (kind.last)
        HXAdTracker::TrackRequest("AA", kind.adType, creative.app->appId,
                                  !variant.empty() || !ads ? variant : ((*ads).*kind.last)()->Variant(), creative.creative.Id);
}

void HXCrossPromoMechanism::Fetch(const Kind& kind, const HXShownCreative& creative, Purpose purpose, Text variant)
{
    CountRequest(kind, creative, variant);
    HXActivityTracker::TrackAppRequest(creative.app->appId, kind.impression);
    // A replacement counts as shown too, while a banner loaded for the cache doesn't affect the
    // one under way.
    const bool isShownBanner = kind.type == Type::banner && purpose != Purpose::Keep;
    isBannerUnderWay = isBannerUnderWay || isShownBanner;
    // Each shown banner takes a new number. If one loads with 4 and a second request gets 5, the
    // first finds 4 != 5 on arrival and ends. Other downloads pass the present number, which isn't
    // checked for them.
    StartRoutine(DownloadCreative(&kind, creative, purpose, isShownBanner ? ++bannerRequest : bannerRequest));
}

// The creative is a copy, since the caller's may be gone before the picture arrives; `kind` may be
// a pointer because the kinds are static objects.
engine::Routine HXCrossPromoMechanism::DownloadCreative(const Kind* kind, HXShownCreative creative, Purpose purpose, int request)
{
    TXLogger::Info("HXCrossPromoMechanism START DOWNLOAD interstitial for " + creative.app->appId + " and URL=" + creative.creative.Link +
                   " type?=" + engine::NameOf(kind->type));
    const float begin = GameTime().RealNow();
    creative.texture = co_await engine::PictureFrom(creative.creative.Link, XmlLoader::Timeout());
    TXLogger::Info(creative.texture ? "Downloading success: " + creative.creative.Link
                                    : "HXCrossPromoMechanism WARNING DOWNLOAD RESOURCE " + creative.app->appId);
    // Comes before the check for lateness, so a picture too late for this start can still serve
    // the next.
    if (creative.texture && FirstInterstitialOn && kind->type == Type::rect)
        HXNewResourceManager::AddResourceAsObject(FirstPictureTag(creative), creative.texture); // for the next start

    Outcomes& outcomes = this->*kind->outcomes;
    if (purpose == Purpose::Keep)
    {
        (creative.texture ? outcomes.CacheFinnishedEvent : outcomes.CacheFailEvent).Raise(creative.location);
        if (creative.texture)
            cachedTexture[creative.location + kind->cacheKey] = creative;
        co_return;
    }
    if (kind->type == Type::banner)
    {
        if (request != bannerRequest)
            co_return; // the banner was hidden or replaced meanwhile
        isBannerUnderWay = false;
    }
    if (!creative.texture && purpose == Purpose::Replace)
        co_return; // the old banner stays
    // The time limit applies to interstitials only. Clearing the picture makes Display report a
    // failure instead of showing it.
    if (kind->type == Type::rect && IsTooLate(begin))
        creative.texture = nullptr;
    Display(*kind, creative, purpose == Purpose::Replace);
}

void HXCrossPromoMechanism::Display(const Kind& kind, const HXShownCreative& creative, bool reload)
{
    const bool isInterstitial = kind.type == Type::rect;
    if (isInterstitial)
        TouchesDisableEvent.Raise();
    // A refusal by crossPromoObj is handled like a missing picture, and in neither case is a
    // display tracked.
    if (!creative.texture || !crossPromoObj->Show(creative, reload))
        return Fail(kind, creative.location);
    const engine::Handle<AdServices> ads = engine::World::Current().Find<AdServices>();
    if (isInterstitial)
        TXLogger::Info("HXCrossPromoMechanism :: TrackDisplay interstitial appid=" + creative.app->appId +
                       ", creativeID=" + creative.creative.Id);
    if (kind.last)
        HXAdTracker::TrackDisplay("AA", kind.adType, creative.app->appId, ads ? ((*ads).*kind.last)()->Variant() : "",
                                  creative.creative.Id);
}

void HXCrossPromoMechanism::Fail(const Kind& kind, Text location)
{
    cachedTexture.erase(location + kind.cacheKey);
    // The exchange is the first operand so that it clears the flag even if CancelFail is already
    // true.
    if (kind.type == Type::rect)
        CancelFail = std::exchange(FirstInterstitialOn, false) || CancelFail;
    if (kind.type == Type::screen_ad)
        TXLogger::Info("HXCrossPromoMechanism :: OnScreenAdFail");
    (this->*kind.outcomes).FailEvent.Raise(location);
}

// Ends a creative that was on screen. Its picture leaves the cache, so the next request for the
// location chooses again; then `outcome` selects the event among those of the kind.
void HXCrossPromoMechanism::OnEnd(const HXShownCreative& creative, engine::Event<Text> Outcomes::* outcome)
{
    const Kind& kind = KindOf(creative);
    cachedTexture.erase(creative.location + kind.cacheKey);
    if (kind.type == Type::rect)
        FirstInterstitialOn = false;
    (this->*kind.outcomes.*outcome).Raise(creative.location);
}

void HXCrossPromoMechanism::OnClick(const HXShownCreative& creative)
{
    if (!creative.app->trackingLink.empty())
        engine::Http().Get(creative.app->trackingLink);
    const Kind& kind = KindOf(creative);
    // A click ends an interstitial just as closing it does, whereas a screen ad needs nothing
    // further.
    if (kind.type == Type::rect)
        return OnEnd(creative, &Outcomes::FinnishedEvent);
    if (kind.type != Type::banner)
        return;
    Banner.ClickedEvent.Raise(creative.location);
    TXLogger::Info("HXCrossPromoMechanism :: ReloadBanner");
    cachedTexture.erase(creative.location + kind.cacheKey);
    // The clicked app is passed on as the last one for the choice of the next. If there is no
    // next, no replacement is loaded.
    if (const std::optional<HXShownCreative> next = Next(Type::banner, creative.location, creative.app->appId))
        Fetch(bannerKind, *next, Purpose::Replace, {});
}
