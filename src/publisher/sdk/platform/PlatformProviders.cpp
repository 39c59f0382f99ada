/*
 * Creates providers from the records of the configuration and removes those that it excludes.
 * InitProvider looks up the class by name, drops the object if nothing of it is wanted, collects
 * its ids, passes on the player's consent, and only then starts and registers it. ExcludePlugins
 * works on the registered providers afterwards, by device, by tag and by version. With mediation,
 * a suitable provider is started for tracking alone.
 */
#include "PlatformHubrex.h"

#include "base/util/TXLogger.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "publisher/ads/AdServices.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/VersionNumber.h"
#include "publisher/common/support/NorvelExtension.h"

#include <algorithm>

using NorvelExtension::StringExtensions;
using TXSDK::Utils::TXLogger;

namespace
{
/// Disables the services that the record doesn't want. False if none is left.
bool ApplyRecord(engine::Component& provider, const HXProvider& data)
{
    int services = 0;
    int enabled = 0;
    // If a provider offers ads and banners and the record wants just banners, services is 2 and
    // enabled is 1: ads are switched off and the provider stays. If neither is wanted, enabled is
    // 0 and the result is false. switchOff runs only for an offered service, so its pointer isn't
    // null there.
    const auto apply = [&](bool isOffered, bool isWanted, auto switchOff) {
        services += isOffered;
        enabled += isOffered && isWanted;
        if (isOffered && !isWanted)
            switchOff();
    };
    IBannerProvider* banners = dynamic_cast<IBannerProvider*>(&provider);
    IVideoAds* videos = dynamic_cast<IVideoAds*>(&provider);
    apply(dynamic_cast<IAdsProvider*>(&provider), data.enableAds, [&] { dynamic_cast<IProvider&>(provider).IsProviderEnable = false; });
    apply(banners, data.enableBanners, [&] { banners->IsBannerEnable = false; });
    apply(videos, data.enableVideo, [&] { videos->IsVideoEnable = false; });
    // A provider with none of these services, such as one for statistics alone, has nothing to
    // switch off and is kept.
    return services == 0 || enabled > 0;
}

void GiveConsent(IConsent& provider, HXProviderType type)
{
    using enum ConsentManager::ConsentType;
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    // Without a consent manager both answers are no.
    const bool ads = consents && consents->HasConsent(advertisements);
    const bool statistics = consents && consents->HasConsent(analytics);
    // A mixed provider gets a single answer, which is yes if the player agreed to either use.
    provider.SetConsent(type == HXProviderType::ad ? ads : type == HXProviderType::mix ? ads || statistics : statistics);
}

/// "TAG-2.89" excludes a provider from this version of the SDK and lower ones, ">TAG-2.89" from it and higher ones. Returns the tag if it
/// is excluded here.
std::optional<std::string> ExcludedTag(const std::string& entry)
{
    const std::vector<std::string> parts = StringExtensions::SplitWithoutEmpty(entry, '-');
    // Entries without exactly two parts or with an unreadable version are ignored, and so is a tag
    // that contains a hyphen itself.
    const std::optional<VersionNumber> version = parts.size() == 2 ? VersionNumber::Parse(parts[1]) : std::nullopt;
    if (!version)
        return std::nullopt;
    const VersionNumber own = *VersionNumber::Parse(HubrexBase::Version);
    const bool isFrom = parts[0].size() > 1 && parts[0][0] == '>';
    // If the SDK is 2.90, "MP-2.89" doesn't apply, while ">MP-2.89" does and returns "MP". At
    // exactly 2.89 both apply.
    if (isFrom ? own < *version : own > *version)
        return std::nullopt;
    return parts[0].substr(isFrom ? 1 : 0);
}

std::vector<std::string> RemoteList(const std::string& key)
{
    return StringExtensions::SplitWithoutEmpty(HubrexBase::GetRemoteParameter(key), ';');
}
}

engine::Handle<IProvider> PlatformHubrex::InitProvider(const std::string& tag, const HXProvider& data)
{
    TXLogger::Info("InitProvider " + tag + " type=" + data.className);
    // Checked before anything is created, so there is nothing to clean up.
    if (std::ranges::find(BlockedProviders, tag) != BlockedProviders.end())
    {
        TXLogger::Info("HX Init Provider blocked: " + tag);
        return {};
    }
    const engine::Type* type = engine::Type::Find(data.className);
    const engine::Handle<engine::SceneObject> object = engine::World::Current().NewObject(data.className, &Object());
    // An unknown class name leaves the object without a component. The search for IProvider then
    // finds nothing, and the object is destroyed below.
    engine::Component* component = type ? object->Add(*type) : nullptr;
    const engine::Handle<IProvider> provider = object->Get<IProvider>();
    const auto noteStart = [this](const std::string& started) {
        ads->NoteActivity(HXActivityTracker::StartTrackPluginActivityAndGetId(HXActivityType::init_provider, started));
    };
    const bool isMediated = HubrexBase::GetParameter("HX_USE_MEDIATION") == "TRUE" && data.useInMediation;
    TXLogger::Info("PlatformHubrex :: InitProvider :: " +
                   (provider ? data.className : "ERROR :: There is no " + data.className + " in assembly"));
    // The provider must be tested first: component may be null, and ApplyRecord dereferences it
    // and expects an IProvider. Under mediation only mixed providers are of use.
    if (!provider || !ApplyRecord(*component, data) || (isMediated && data.type != HXProviderType::mix))
    {
        object->Destroy();
        return {};
    }

    std::vector<std::string> ids;
    // A missing value is still added, as an empty text, so that the ids keep the order and number
    // of the keys.
    for (const std::string& key : data.keys)
        if (ids.emplace_back(HubrexBase::GetParameter(key)).empty())
            QuitAppWhenMissingPlistKey(key);
    // Consent is given before the provider starts, so that it can respect it from its first
    // action.
    if (IConsent* consent = dynamic_cast<IConsent*>(component))
        GiveConsent(*consent, data.type);
    if (isMediated)
    {
        if (IProviderTracking* tracking = dynamic_cast<IProviderTracking*>(component))
        {
            tracking->InitializeTracking(Object(), ids);
            noteStart(tag);
            providers->Add(tag, provider);
        }
        // The provider was registered for tracking, but the caller gets none, since its own ads
        // aren't started.
        return {};
    }
    provider->Initialize(Object(), ids);
    noteStart(tag);
    On(provider->FalseBackFromBackgroundEvent, &PlatformHubrex::BlockBackFromBackground);
    providers->Add(tag, provider);
    // The same object is registered under further tags; no second provider is created.
    for (const std::string& other : data.alternativeTag)
    {
        TXLogger::Info(other + ",");
        providers->Add(other, provider);
    }
    // Comes after the registration, so the new provider is already in the list when the first ad
    // is tried.
    if (dynamic_cast<IAdsProvider*>(component))
        ads->TryShowFirstAd();
    return provider;
}

/// A provider can't earn anything without its id, so the program quits with a message that its developers notice.
void PlatformHubrex::QuitAppWhenMissingPlistKey(const std::string& key)
{
    engine::Log().Error("HUBREX DOESN'T HAVE PARAMETER <" + key + "> SO ADD THIS PARAMETER TO PLIST OR XML");
    // The quit has to be switched off explicitly: a missing parameter doesn't prevent it. The
    // error is logged either way.
    if (HubrexBase::GetRemoteParameter("HX_FORCE_QUIT_ON") == "FALSE")
        return;
    // Connected before the popup opens, so that its answer can't be missed. It doesn't look at
    // which button was pressed.
    Once(PopupButtonClickEvent, [] { engine::World::Current().Quit(); });
    ShowPopup("YOU FORGOT KEY \"" + key + "\" IN PLIST",
              "You forgot key \"" + key + "\" in plist, application will be killed. Greetings from HX Team.", {"OK"});
}

void PlatformHubrex::ExcludePlugins()
{
    TXLogger::Info("HX ExcludePlugins");
    // "MP-a,b" excludes MP on devices a and b. The device matches by the name of its type or by
    // its type string.
    for (const std::string& entry : RemoteList("HX_EXCLUDE_PROVIDER_BY_DEVICE"))
        if (const std::vector<std::string> parts = StringExtensions::SplitWithoutEmpty(entry, '-'); parts.size() == 2)
            for (const std::string& device : StringExtensions::Split(parts[1], ","))
                if (device == engine::NameOf(GetDeviceType()) || device == GetDeviceTypeString())
                    providers->ExcludeProvider(parts[0]);
    for (const std::string& tag : RemoteList("HX_EXCLUDE_PROVIDERS"))
        providers->ExcludeProvider(tag);

    using Exclude = void (HXProvidersManager::*)(const std::string&);
    // Three services and three kinds give nine lists, such as HX_EXCLUDE_PROVIDER_WITH_APP_VERSION
    // and HX_EXCLUDE_VIDEO_PROVIDER_WITH_HX_VERSION. The entry without a suffix has no method of
    // its own, hence the test for null below.
    static constexpr std::pair<const char*, Exclude> services[] = {
        {"", nullptr}, {"_VIDEO", &HXProvidersManager::ExcludeVideoProvider}, {"_BANNER", &HXProvidersManager::ExcludeBannerProvider}};
    for (const auto& [service, exclude] : services)
        for (const char* kind : {"IOS", "APP", "HX"})
            for (const std::string& entry : RemoteList(std::string("HX_EXCLUDE") + service + "_PROVIDER_WITH_" + kind + "_VERSION"))
                if (const std::optional<std::string> tag = ExcludedTag(entry))
                {
                    if (exclude)
                        (*providers.*exclude)(*tag);
                    providers->ExcludeAdProvider(*tag); // even if only videos or banners are excluded
                }
}
