/*
 * Connects the cross-promotion parts to the ad services and the remote configuration. Initialize
 * creates the icons, the application info and the provider, and subscribes to events; it must run
 * first, because the methods for ads and icons use the handles it sets. SetConfiguration then
 * saves the switches for the start ad, passes on the times and either tries the first ad or
 * refreshes the list of campaigns. Requests for ads wait until the mechanism has finished its
 * initialization.
 */
#include "CrossPromoServices.h"

#include "HXCrossPromoProvider.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "publisher/ads/AdServices.h"
#include "publisher/ads/HXBannersMechanism.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "publisher/crosspromo/icons/HXInteractiveIconsManager.h"
#include "publisher/crosspromo/moregames/NorvelMoreGamesWindowManager.h"

using engine::Preferences;
using Trevalo::KeltoSceneManager;

namespace
{
const engine::Registered<CrossPromoServices> registered;
}

void CrossPromoServices::Initialize(AdServices& adServices)
{
    ads = engine::Handle<AdServices>(&adServices);
    engine::World& world = engine::World::Current();
    icons = world.New<HXInteractiveIconsManager>("InteractiveIconsManager", &Object());
    world.New<HXIOSApplicationInfo>("HXIOSApplicationInfo", &Object());
    const engine::Handle<HXCrossPromoProvider> provider = world.New<HXCrossPromoProvider>("HXCrossPromoProvider", &Object());
    // One provider answers under three tags, so its fail event needs just one subscription.
    for (const char* tag : {"AA", "PWF", "CP"})
        ads->providers->Add(tag, provider);
    // Brings back the strip that made room for the picture of the start: the mediation ignores that picture's failure.
    On(provider->AdFailEvent, [this] { ads->banners->BannerCanBeShowed(); });
    mechanism = HXCrossPromoMechanism::Instance();
    // The banner is hidden before the event is passed on as the SDK-wide one.
    On(mechanism->InterstitialWillShowEvent, [this] {
        ads->banners->HideBannerIfShowed();
        HubrexEvents::InterstitialWillShowEvent.Raise();
    });
    On(RemoteConfig::Instance().TryShowFirstCPEvent, &CrossPromoServices::TryShowFirstCrossPromo);
    On(RemoteConfig::Instance().NewCrossPromoEvent, [this](const std::string& address) { mechanism->RefreshConfig(address); });
    On(KeltoSceneManager::LoadSceneStarted, [this] {
        if (KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::LoadingSceneName))
            mechanism->crossPromoObj->RegisterRedCrossClick(); // the ad belongs to the loading screen, which closes now
    });
}

void CrossPromoServices::SetConfiguration()
{
    const auto writeSwitch = [](const char* key, bool value) { Preferences().SetText(key, value ? "TRUE" : "FALSE"); };
    // The mechanism reads both switches from the preferences when it tries the first ad, so they
    // must be written before the end of this method. The start ad is on unless the parameter is
    // "FALSE"; it is a video only if the parameter is "TRUE".
    writeSwitch("HX_CP_START_ON", HubrexBase::GetParameter("HX_CP_START_ON") != "FALSE");
    writeSwitch("HX_CP_START_IS_VIDEO", HubrexBase::GetRemoteParameter("HX_CP_START_IS_VIDEO") == "TRUE");
    // An empty delay keeps the present value, an unreadable one sets 60 minutes.
    if (const std::string delay = HubrexBase::GetRemoteParameter("HX_CP_REFRESH_DELAY"); !delay.empty())
        CPRefreshTime = engine::ParseFloat(delay).value_or(60);
    if (const std::optional<float> seconds = engine::ParseFloat(HubrexBase::GetRemoteParameter("HX_REFRESH_ICONS_TIME")))
        icons->SetRefreshTime(*seconds);
    // A missing or unreadable number keeps the present delay.
    icons->timeOfLaunch = engine::ParseInt(HubrexBase::GetRemoteParameter("HX_II_LAUNCH_DELAY")).value_or(icons->timeOfLaunch);

    const std::string address = HubrexBase::GetRemoteParameter("HX_CROSS_PROMO_CONFIG");
    if (address.empty())
        return;
    // For the same address the list isn't loaded again and only the first ad is tried. A new
    // address loads the list, and the mechanism itself tries the first ad after reading it.
    if (address == mechanism->Address())
        TryShowFirstCrossPromo();
    else
        mechanism->RefreshConfig(address);
}

void CrossPromoServices::TryShowFirstCrossPromo()
{
    // Whether ads are blocked is asked when the callback runs, not when it is queued.
    NowOrOnce(mechanism->IsAfterInitialization, mechanism->CrossPromoAfterInitEvent,
              [this] { mechanism->InitFirstAd(ads->AreAllAdsBlocked()); });
}

void CrossPromoServices::LoadIcons()
{
    if (const std::string address = HubrexBase::GetRemoteParameter("INTERACTIVE_ICONS_URL"); !address.empty())
        icons->LoadRemoteIconsList(address);
}

void CrossPromoServices::RefreshCrossPromoAndIconsIfPossible()
{
    // With the initial 10 minutes nothing happens up to 600 seconds after the last refresh. The
    // icons share the mechanism's clock here.
    if ((engine::DateTime::Now() - mechanism->LastRefreshTime()).Seconds() <= CPRefreshTime * 60)
        return;
    mechanism->RefreshConfig(HubrexBase::GetRemoteParameter("HX_CROSS_PROMO_CONFIG"));
    LoadIcons();
}

void CrossPromoServices::ShowScreenAd()
{
    NowOrOnce(mechanism->IsAfterInitialization, mechanism->CrossPromoAfterInitEvent, [this] { mechanism->ShowScreenAd("DEFAULT"); });
}

void CrossPromoServices::HideScreenAd()
{
    // Waits as ShowScreenAd does, so a request to hide isn't carried out before the mechanism is
    // ready.
    NowOrOnce(mechanism->IsAfterInitialization, mechanism->CrossPromoAfterInitEvent, [this] { mechanism->HideScreenAd(); });
}

void CrossPromoServices::RegisterInteractiveIconPlace(int x, int y, int size) { icons->RegisterIconPlace(x, y, size); }
void CrossPromoServices::UnregisterInteractiveIconPlace(int x, int y, float time) { icons->UnregisterIconPlace(x, y, time); }
void CrossPromoServices::UnregisterAllInteractiveIcons(float time) { icons->UnregisterAllIconPlaces(time); }
void CrossPromoServices::RegisterSceneInteractiveIcon(int iconId) { icons->RegisterSceneInteractiveIcon(iconId); }
void CrossPromoServices::UnregisterSceneInteractiveIcon(int iconId, float time) { icons->UnregisterSceneInteractiveIcon(iconId, time); }
int CrossPromoServices::CountMoreGames() { return HX::MoreGames::NorvelMoreGamesWindowManager::CountMoreGamesAppsToShow(); }
int CrossPromoServices::GetAvailableIconsCount() { return icons->GetAvailableIconsCount(); }
