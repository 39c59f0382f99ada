#pragma once

#include "publisher/ads/HubrexAds.h"
#include "publisher/analytics/HubrexAnalytics.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/support/DeviceInfo.h"
#include "publisher/common/support/Vibration.h"
#include "publisher/crosspromo/HubrexCrossPromo.h"
#include "publisher/sdk/notifications/HubrexNotifications.h"
#include "publisher/social/HubrexSocial.h"

class PlatformHubrex;

/// The game's only access to the publisher's SDK. The first call starts it. Once destroyed it doesn't start again, and every call returns
/// what it would without an SDK. Each part of the SDK defines its operations in its own folder, and other parts call them there.
class Hubrex :
    public engine::Component,
    public HubrexEvents,
    public HubrexBase,
    public HubrexAds,
    public HubrexCrossPromo,
    public HubrexSocial,
    public HubrexAnalytics,
    public HubrexNotifications
{
public:
    using Dictionary = HubrexBase::Dictionary;

    static engine::Handle<Hubrex> Instance();
    static void StartHubrex();

    static bool IsConfigDownloaded();

    static void RefreshConfig();
    static void RefreshConfig(const std::string& configUrl);
    static void RefreshConfig(const Dictionary& config);
    static bool DoIHaveNewestVersion(); ///< at least as new as the store's
    static bool IsFunctionalityEnableInReview(HXFunctionality functionality) { return IsFunctionalityEnable(functionality); }

    /// Does nothing, and no event follows: the SDK doesn't look at the player's machine.
    static void CheckThatAppsAreInstalled(const std::vector<std::string>& appIds);
    /// Whether the player has this game, as far as the publisher's server knows. Without a server, only this game counts.
    static bool AppIsInstalled(const std::string& appId);

    // Show one or two text fields. Answered by PromptWithOneFieldFinishedEvent and its like. Only phones can complete what is typed.
    static void ShowPrompt(const std::string& title, const std::string& message, const std::string& placeholder, bool autocomplete);
    static void ShowPrompt(const std::string& title, const std::string& message, const std::string& firstPlaceholder,
                           const std::string& secondPlaceholder, bool autocomplete);
    static void ShowPrompt(const std::string&, const std::string&, const std::string&, const char*) = delete; // no text is a flag
    static void ShowUpdatePopup();

    static void SetGameState(HXGameState state);
    static void SetInGameplay(bool inGameplay);
    static void TriggerBackFromBackground();

    /// Asks the player for consent again.
    static void ChangeConsents();

    static std::string GetDeviceLanguage();
    static bool IsInTier(const std::string& tier);
    static TXSDK::Utils::Device::DeviceInfoData& GetDeviceInfo() { return TXSDK::Utils::Device::DeviceInfo::GetDeviceInfoData(); }
    static bool IsGoodDevice(bool showDescription) { return TXSDK::Utils::Device::DeviceInfo::IsGoodDevice(showDescription); }
    static void ShowDeviceInfo() { TXSDK::Utils::Device::DeviceInfo::ShowDeviceInfo(false); } ///< in the log
    static void ShowDeviceFullInfo() { TXSDK::Utils::Device::DeviceInfo::ShowDeviceFullInfo(); }
    static bool isAmazonBuild() { return false; }
    /// Resizes the window. The monitor keeps its mode, so the refresh rate is ignored.
    static void SetResolution(int width, int height, bool fullScreen, int preferredRefreshRate);

    static void Vibrate(TXSDK::Utils::Enums::VibrationLevel level) { TXSDK::Utils::Device::Vibration::Vibrate(level); }
    static void EnableOnDemandVibration() { TXSDK::Utils::Device::Vibration::EnableVibration(); }
    static void DisableOnDemandVibration() { TXSDK::Utils::Device::Vibration::DisableVibration(); }
    static bool IsOnDemandVibrationEnabled() { return TXSDK::Utils::Device::Vibration::VibrationEnabled; }

    engine::Handle<PlatformHubrex> platformHubrex;

protected:
    void OnCreate() override;
    void OnDestroy() override;
};
