/*
 * Handles leaving the game and coming back. OnPause saves the session time and the moment of
 * leaving; on the return that moment decides whether an ad is due. The ad waits for
 * cross-promotion and then a further second, and SetGameState cancels it during that second if
 * gameplay begins.
 */
#include "PlatformHubrex.h"

#include "base/util/TXLogger.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Text.h"
#include "engine/object/World.h"
#include "publisher/ads/HubrexAds.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/crosspromo/CrossPromoServices.h"

using engine::Preferences;
using TXSDK::Utils::TXLogger;

namespace
{
// StartRoutine and StopRoutines must use the same name, or the waiting ad couldn't be cancelled.
constexpr const char* adSoon = "ad after the return";
}

void PlatformHubrex::OnPause(bool paused)
{
    TXLogger::Info("OVERRIDED ON APPLICATION PAUSE");
    OnBackFromBackground(!paused);
    if (!paused)
    {
        // Restarts the measurement, so time spent in the background isn't counted.
        sessionStartTime = GameTime().RealNow();
        return;
    }
    SetLocalNotifications();
    const RemoteConfig& config = RemoteConfig::Instance();
    if (isHXReady && (config.NoAdsInFirstSession || config.DelayBeforeFirstAd > 0))
    {
        sessionTime += GameTime().RealNow() - sessionStartTime;
        Preferences().SetFloat("HX_SESSION_TIME", sessionTime);
        // A saved 9 plus 4 gives 13, still the first session; 9 plus 7 gives 16, which ends it.
        // The && keeps it from becoming true again.
        firstSession = firstSession && sessionTime < 15;
    }
    backgroundBeginTime = engine::DateTime::Now();
}

/// BackFromBackgroundEvent is raised when the player leaves and on the return, but an ad appears only on the return.
void PlatformHubrex::OnBackFromBackground(bool returned)
{
    TXLogger::Info("PHX OnBackFromBackground");
    // The delay is in minutes: 10 means more than 600 seconds since the last refresh.
    if ((engine::DateTime::Now() - RemoteConfig::Instance().LastConfigRefresh).Seconds() > configRefreshDelay * 60)
        RefreshConfig();
    crossPromo->RefreshCrossPromoAndIconsIfPossible();
    BackFromBackgroundEvent.Raise();

    if (returned && (engine::DateTime::Now() - backgroundBeginTime).Seconds() > hxBackgroundDelayAd)
        AfterCrossPromo(&PlatformHubrex::HandleBackFromBackground);
}

void PlatformHubrex::SetGameState(HXGameState state)
{
    const bool isHidden = state == HXGameState::gameplay && HubrexBase::GetRemoteParameter("HX_DISABLE_GAMEPLAY_STATE") == "TRUE";
    // Asks for the state passed in, so the ad is also cancelled when gameplay is recorded as
    // main_menu.
    if (state == HXGameState::gameplay)
        StopRoutines(adSoon);
    const HXGameState before = std::exchange(gameState, isHidden ? HXGameState::main_menu : state);
    if (gameState != before && state != HXGameState::gameplay)
        ads->CacheSaveAd();
}

/// The player may have started a mission by now.
void PlatformHubrex::HandleBackFromBackground()
{
    // Gameplay hidden by SetGameState counts as main_menu here and doesn't hold the ad back.
    const bool isDisabled = engine::Upper(HubrexBase::GetRemoteParameter("DISABLE_HX_BACKGROUND")) == "TRUE" ||
                            (gameState == HXGameState::gameplay && HubrexBase::GetRemoteParameter("HX_BCKG_ON_GAMEPLAY") != "TRUE");
    if (isDisabled || !HubrexAds::IsBackgroundAdActive())
        return;
    const std::string variant = HubrexBase::GetLocalParameter("background_sequence");
    StartRoutine(ShowAdSoon(variant.empty() ? "FROM_BACKGROUND" : variant), adSoon);
}

engine::Routine PlatformHubrex::ShowAdSoon(std::string variant)
{
    co_await engine::RealSeconds(1); // real time, since the game may be paused
    HubrexAds::ShowAdWithVariant(variant);
}
