/*
 * Passes ad and banner requests to the shared NorvelBanner and turns its closing events into the
 * provider's own. Flags record what this provider opened, so an event caused by another user of
 * the banner is ignored. Initialize has to run first: it creates the banner object if there is
 * none and subscribes to it.
 */
#include "NorvelAdsProvider.h"

#include "NorvelBanner.h"
#include "base/util/TXLogger.h"
#include "engine/scene/Template.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<NorvelAdsProvider> registered;
}

void NorvelAdsProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids)
{
    TXLogger::Info("Start Norvel Ads Initialization");
    ProviderBase::Initialize(parent, ids);
    if (!NorvelBanner::Instance())
        engine::Template::Copy("Hubrex/NorvelBannerAll")->SetParent(&Object());
    On(NorvelBanner::Instance()->EndOfFullscreenAdEvent, &NorvelAdsProvider::OnEndOfFullscreenAd);
    On(NorvelBanner::Instance()->SmallBannerClosedEvent, &NorvelAdsProvider::OnBannerHide);
    TXLogger::Info("Finish Norvel Ads Initialization");
}

bool NorvelAdsProvider::ShowAd(const std::string&)
{
    // Must come before the flag is set: it first closes an open picture, whose end event would
    // otherwise end the new ad.
    NorvelBanner::Instance()->ShowFullScreen();
    return IsAdShowed = true;
}

bool NorvelAdsProvider::ShowMoreGames(const std::string&)
{
    NorvelBanner::Instance()->ShowFullScreen();
    return isMoreGamesShown = true;
}

void NorvelAdsProvider::KillShowedAd() { NorvelBanner::Instance()->CloseFullScreen(); }

void NorvelAdsProvider::OnEndOfFullscreenAd()
{
    TXLogger::Info("Norvel Banners end of fullscreen");
    if (std::exchange(IsAdShowed, false))
        EndOfAdEvent.Raise();
    if (std::exchange(isMoreGamesShown, false))
        EndOfMoreGamesEvent.Raise();
}

bool NorvelAdsProvider::ShowBanner(BannerPosition position)
{
    // Relies on the enum's order: positions from up_left onwards count as upper.
    NorvelBanner::Instance()->ShowSmallBanner(position >= BannerPosition::up_left);
    return IsBannerShowed = true;
}

bool NorvelAdsProvider::HideBanner()
{
    // IsBannerShowed is left to OnBannerHide, which needs it to still be set.
    NorvelBanner::Instance()->HideSmallBanner();
    return true;
}

void NorvelAdsProvider::OnBannerHide()
{
    if (std::exchange(IsBannerShowed, false))
        BannerHideEvent.Raise();
}
