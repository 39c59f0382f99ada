/*
 * Reports ad requests, displays, clicks and the installation by calling a server whose address
 * comes from the configuration. Start-up passes two gates, first HubrexBase and then the country,
 * before Begin fills in the player's id and signature and reads the configuration. From then on a
 * static Track call finds the component, stops if IsSending says no, raises its event and joins
 * base URL and particulars into one GET request. That request runs as a routine whose failure is
 * only logged. Changes of consent or configuration refresh the same fields while the game runs.
 */
#include "HXAdTracker.h"

#include "ConsentManager.h"
#include "HXActivityTracker.h"
#include "HXLocalizationManager.h"
#include "base/util/TXLogger.h"
#include "engine/data/Digest.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Text.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/World.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/XmlLoader.h"
#include "publisher/common/support/HXNativeUtils.h"
#include "publisher/common/support/NorvelExtension.h"

using engine::PercentEncode;
using TXSDK::Utils::TXLogger;

void Describe(engine::Names<HXAdType>& names)
{
    using enum HXAdType;
    names.Add<interstitial, banner, interactive_icon, video, moreGames>();
}

namespace
{
const engine::Registered<HXAdTracker> registered;

// Preference that becomes 1 when an installation report is started, so that SendInstall doesn't
// send another.
constexpr const char* installed = "HX_AT_FIRST_START";

std::string AdTypeToString(HXAdType adType)
{
    // Indexed by the enum's value, so the order has to match HXAdType and a new type needs a code
    // here. For example, video is 3 and gives "vi".
    static constexpr const char* codes[] = {"in", "bn", "ii", "vi", "mg"};
    return codes[int(adType)];
}

HXImpressionType TranslateHXAdType(HXAdType adType)
{
    switch (adType)
    {
    case HXAdType::interstitial: return HXImpressionType::cross_promo_interstitial;
    case HXAdType::banner: return HXImpressionType::cross_promo_banner;
    case HXAdType::interactive_icon: return HXImpressionType::interactive_icon;
    // Video and moreGames have no impression type of their own and use the total over all types.
    default: return HXImpressionType::all;
    }
}
}

engine::Handle<HXAdTracker> HXAdTracker::Instance() { return engine::World::Current().Find<HXAdTracker>(); }

void HXAdTracker::OnCreate()
{
    NowOrOnce(HubrexBase::IsHubrexReady(), HubrexEvents::HubrexIsReadyEvent, [this] { WaitForCountry(); });
}

/// Until the country is known, it is unclear whether the player has to be asked for consent.
void HXAdTracker::WaitForCountry()
{
    NowOrOnce(HXLocalizationManager::IsReadyForConsent(), HXLocalizationManager::LocalizationManagerReadyEvent, [this] { Begin(); });
}

void HXAdTracker::Begin()
{
    TXLogger::Info("HXAdTracker :: InitializeWhenHXIsReady");
    // The order matters: SetConfigiration ends in SendInstall, which sends nothing until hasBegun
    // is set and puts the id and signature from SetAllParams into its URL.
    hasBegun = true;
    SetAllParams();
    SetConfigiration();
    On(PlatformBase::ConfigurationWasChangedEvent, &HXAdTracker::SetConfigiration);
    if (const engine::Handle<ConsentManager> consents = ConsentManager::Instance())
        On(consents->ConsentsReadyEvent, &HXAdTracker::SetAllParams);
}

void HXAdTracker::SetConfigiration()
{
    TXLogger::Info("HXAdTracker :: SetConfigiration");
    const std::string servers = HubrexBase::GetParameter("HX_AD_TRACKER_URL");
    TXLogger::Info("HXAdTracker :: ChooseBestServer :: " + servers);
    // Only the first address counts: "a;b" selects "a". An empty list leaves the previous server
    // and switch as they were.
    if (const auto urls = NorvelExtension::StringExtensions::SplitWithoutEmpty(servers, ';'); !urls.empty())
    {
        serverUrl = urls.front();
        TXLogger::Info("HXAdTracker :: SetServer :: " + serverUrl);
        // Only the word "false", in upper or lower case, turns tracking off; a missing or
        // different value leaves it as it is.
        adTrackerOn = adTrackerOn && engine::Upper(HubrexBase::GetRemoteParameter("HX_AD_TRACKER_ON")) != "FALSE";
    }
    SendInstall();
}

/// Without consent to statistics, sends an anonymous id and no country.
void HXAdTracker::SetAllParams()
{
    // A missing ConsentManager counts as a refusal.
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    const bool isAllowed = consents && consents->HasConsent(ConsentManager::ConsentType::analytics);
    geoLocalisation = isAllowed ? "" : "xx";
    userId = isAllowed ? HXNativeUtils::GetAdvertisingId() : ConsentManager::GetUserConsentId(32);
    appId = HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId);
    // Computed last because it covers the id and app set above. When a change of consent replaces
    // the id, the signature has to be renewed with it.
    magicSecret = engine::Md5(HubrexBase::GetLocalParameter("HX_AD_TRACKER_SALT") + userId + "_" + appId + "_");
}

bool HXAdTracker::IsSending() const
{
    if (!adTrackerOn)
        TXLogger::Info("HXAdTracker :: TrackRequest :: tracking is off");
    // Before Begin the id and signature are still empty, so a known server alone isn't enough.
    return adTrackerOn && hasBegun && !serverUrl.empty();
}

std::string HXAdTracker::GetBaseUrl(const std::string& urlType) const
{
    // The id and app are encoded for the URL, whereas the signature was computed from their plain
    // values.
    return serverUrl + "/trackcp/" + urlType + "?r=" + magicSecret + "&User=" + PercentEncode(userId) + "&App=" + PercentEncode(appId) +
           "&Platform=android&Geo=" + geoLocalisation;
}

/// Clicks pass the promoted game under another key than requests and displays, and at another position.
std::string HXAdTracker::Particulars(const AdInfo& ad, const std::string& appKey, int repetitions)
{
    const std::string app = "&" + appKey + "=" + PercentEncode(ad.promotedApp);
    const std::string type = "&Type=" + AdTypeToString(ad.adType);
    // For a banner of provider "aa" promoting "x", the key "Ads" gives
    // "&Provider=AA&Ads=x&Type=bn" and "From" gives "&Provider=AA&Type=bn&From=x". Note that
    // ad.variant is sent as Placement and ad.creative as Variant.
    return "&Provider=" + PercentEncode(engine::Upper(ad.provider)) + (appKey == "Ads" ? app + type : type + app) +
           "&Placement=" + PercentEncode(ad.variant) + "&Variant=" + PercentEncode(ad.creative) +
           "&Repetition=" + engine::ToText(repetitions);
}

/// How often this game was promoted or, for other ads, how often the provider was used.
int HXAdTracker::Repetition(const AdInfo& ad, const Counter& counter, AppCount appCount)
{
    if (engine::Upper(ad.provider) == "AA" || ad.adType == HXAdType::interactive_icon)
        return appCount(ad.promotedApp, TranslateHXAdType(ad.adType));
    // The counters use the tag exactly as the caller wrote it, so "xy" and "XY" are counted apart
    // although both are sent as "XY".
    const auto found = counter.find(ad.provider);
    return found == counter.end() ? 0 : found->second;
}

void HXAdTracker::TrackRequest(const std::string& provider, HXAdType adType, const std::string& promotedApp, const std::string& variant,
                               const std::string& creative)
{
    const engine::Handle<HXAdTracker> tracker = Instance();
    if (!tracker)
        return;
    // Counted before the check, so requests made while nothing can be sent still raise later
    // repetitions. After two of these, the provider's third request reports 3.
    ++tracker->providerRequestsCounter[provider];
    if (!tracker->IsSending())
        return;
    RequestWasTrackedEvent.Raise(provider, adType);
    const AdInfo ad{provider, adType, promotedApp, variant, creative};
    const int count = Repetition(ad, tracker->providerRequestsCounter, &HXActivityTracker::CheckRequestCount);
    tracker->Send(tracker->GetBaseUrl("requested") + Particulars(ad, "Ads", count));
}

void HXAdTracker::TrackDisplay(const std::string& provider, HXAdType adType, const std::string& promotedApp, const std::string& variant,
                               const std::string& creative)
{
    const engine::Handle<HXAdTracker> tracker = Instance();
    if (!tracker)
        return;
    ++tracker->providerImpressionCounter[provider];
    if (!tracker->IsSending())
        return;
    DisplayWasTrackedEvent.Raise(provider, adType);
    // Adds 1 for moreGames and 0 for other types. Unlike the provider's counter, it grows only
    // while sending is possible.
    tracker->mgCounter += adType == HXAdType::moreGames;
    const AdInfo ad{provider, adType, promotedApp, variant, creative};
    const int count = Repetition(ad, tracker->providerImpressionCounter, &HXActivityTracker::CheckImpressionCount);
    tracker->Send(tracker->GetBaseUrl("displayed") + Particulars(ad, "Ads", count));
}

void HXAdTracker::TrackClick(const std::string& provider, HXAdType adType, const std::string& promotedApp, const std::string& variant,
                             const std::string& creative)
{
    const engine::Handle<HXAdTracker> tracker = Instance();
    if (!tracker || !tracker->IsSending())
        return;
    ClickedWasTrackedEvent.Raise(provider, adType);
    const AdInfo ad{provider, adType, promotedApp, variant, creative};
    // A click raises no counter here but reports the displays so far: after three displays of a
    // provider's ad, its click carries 3.
    const int count = Repetition(ad, tracker->providerImpressionCounter, &HXActivityTracker::CheckImpressionCount);
    tracker->Send(tracker->GetBaseUrl("clicked") + Particulars(ad, "From", count));
}

void HXAdTracker::TrackShowMG(HXAdType adType)
{
    const engine::Handle<HXAdTracker> tracker = Instance();
    if (!tracker || !tracker->IsSending())
        return;
    ShowMGTrackedEvent.Raise();
    // The repetition is the number of moreGames displays tracked so far; opening the window
    // doesn't change it. Fields of the ad that aren't named here are sent as empty values.
    tracker->Send(tracker->GetBaseUrl("displayed") + Particulars({.provider = "AA", .adType = adType}, "Ads", tracker->mgCounter));
}

void HXAdTracker::TrackSelectMGApp(HXAdType adType, const std::string& appName)
{
    const engine::Handle<HXAdTracker> tracker = Instance();
    if (!tracker || !tracker->IsSending())
        return;
    SelectMGAppEvent.Raise(appName + "_" + tracker->appId);
    tracker->Send(tracker->GetBaseUrl("clicked") + Particulars({.provider = "AA", .adType = adType, .promotedApp = appName}, "From", 0));
}

void HXAdTracker::TrackInstall()
{
    if (const engine::Handle<HXAdTracker> tracker = Instance())
        tracker->SendInstall();
}

void HXAdTracker::RegisterInstallAfterReceivedPushToken(const std::string&)
{
    const engine::Handle<HXAdTracker> tracker = Instance();
    if (!tracker)
        return;
    TXLogger::Info("HXAdTracker :: RegisterInstallAfterReceivedPushToken :: " + tracker->serverUrl);
    // Skips both IsSending and the check of this flag, but sets it so that SendInstall won't
    // report the installation again.
    engine::Preferences().SetInt(installed, 1);
    tracker->Send(tracker->GetBaseUrl("installed"));
}

void HXAdTracker::SendInstall()
{
    TXLogger::Info("HXAdTracker :: TrackInstall 1");
    // Leaves before the flag is written, so an installation that can't be reported yet gets
    // another chance at the next call, such as after a change of configuration.
    if (!IsSending())
        return;
    InstallWasTrackedEvent.Raise();
    if (engine::Preferences().Int(installed) != 0)
        return;
    // Written before the request starts, so a failed report isn't repeated either.
    engine::Preferences().SetInt(installed, 1);
    TXLogger::Info("HXAdTracker :: TrackInstall 2 :: " + serverUrl);
    Send(GetBaseUrl("installed"));
}

void HXAdTracker::Send(const std::string& url) { StartRoutine(MakeRequestTasklet(url)); }

// Takes the URL by value because the routine outlives the caller's temporary string; a reference
// would dangle after the first wait.
engine::Routine HXAdTracker::MakeRequestTasklet(std::string url)
{
    TXLogger::Info("HXAdTracker :: MakeRequestTasklet :: " + std::string(XmlLoader::DeleteUrlParameters(url)));
    const std::shared_ptr<engine::HttpRequest> request = engine::Http().Get(url);
    co_await engine::Answer(request);
    // Requests, displays and clicks end here too, not only installations as the message suggests.
    if (!request->Error().empty())
        TXLogger::Info("HXAdTracker :: MakeRequestTasklet :: error to send install to server :: " + request->Error());
}
