#pragma once

#include "base/util/StringUtils.h"
#include "engine/object/Component.h"
#include "publisher/ads/HubrexAds.h"
#include "publisher/analytics/HubrexAnalytics.h"
#include "publisher/common/HubrexEvents.h"
#include "publisher/common/PlatformEnums.h"
#include "publisher/common/support/DeviceInfo.h"
#include "publisher/common/support/HXDeviceType.h"
#include "publisher/common/support/Vibration.h"
#include "publisher/crosspromo/HubrexCrossPromo.h"
#include "publisher/sdk/notifications/HubrexNotifications.h"
#include "publisher/social/HubrexSocial.h"

class PlatformHubrex;

/// The game's one way to the publisher's SDK. The first question starts it; once it was destroyed it stays away, and every
/// question has the answer of a missing SDK. Each part of the SDK defines its own operations, in its own folder.
class Hubrex :
    public engine::Component,
    public HubrexEvents,
    public HubrexAds,
    public HubrexCrossPromo,
    public HubrexSocial,
    public HubrexAnalytics,
    public HubrexNotifications
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    static constexpr std::string_view Version = "2.89.2";

    static engine::Handle<Hubrex> Instance();
    static void StartHubrex();

    static bool IsHubrexReady();
    static bool IsConfigDownloaded();
    static bool IsFirstSession();

    /// All give the empty text for what isn't there.
    static std::string GetRemoteParameter(const std::string& key);
    static std::string GetLocalParameter(const std::string& key);
    /// The remote one, else the local one.
    static std::string GetParameter(const std::string& key);
    static std::string GetLocalParameterKey(const std::string& value);

    static void RefreshConfig();
    static void RefreshConfig(const std::string& configUrl);
    static void RefreshConfig(const Dictionary& config);
    /// This program is newer than the store's, or at least as new.
    static bool IsInReview();
    static bool DoIHaveNewestVersion();
    static bool IsFunctionalityEnable(HXFunctionality functionality);
    static bool IsFunctionalityEnableInReview(HXFunctionality functionality) { return IsFunctionalityEnable(functionality); }

    /// Nobody looks at what else is on the player's machine: no event answers.
    static void CheckThatAppsAreInstalled(const std::vector<std::string>& appIds);
    /// As far as the publisher's server knows. Without one the player has this game only.
    static bool AppIsInstalled(const std::string& appId);

    /// Answered by PopupButtonClickEvent.
    static void ShowPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons);
    static void ShowPopup(const std::string& title, const std::string& message, const std::string& button);
    /// One or two fields. Answered by PromptWithOneFieldFinishedEvent and its like.
    static void ShowPrompt(const std::string& title, const std::string& message, const std::vector<std::string>& placeholders);
    static void ShowUpdatePopup();

    static void SetGameState(HXGameState state);
    static HXGameState GetGameState();
    static void SetInGameplay(bool inGameplay);
    static void TriggerBackFromBackground();

    /// Asks the player once more what may be told about them.
    static void ChangeConsents();

    static HXDeviceType GetDeviceType();
    static std::string GetDeviceTypeString();
    static std::string GetDeviceLocalization();
    static std::string GetDeviceLanguage();
    static bool IsInTier(const std::string& tier);
    static TXSDK::Utils::Device::DeviceInfoData& GetDeviceInfo() { return TXSDK::Utils::Device::DeviceInfo::GetDeviceInfoData(); }
    static bool IsGoodDevice(bool showDescription) { return TXSDK::Utils::Device::DeviceInfo::IsGoodDevice(showDescription); }
    static void Vibrate(TXSDK::Utils::Enums::VibrationLevel level) { TXSDK::Utils::Device::Vibration::Vibrate(level); }

    engine::Handle<PlatformHubrex> platformHubrex;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    template <class Services>
    friend class PlatformCalls;

    static engine::Handle<PlatformHubrex> Platform();

    /// Hands a question on to the platform layer; without one the answer is nothing, false, 0 or empty.
    template <class Operation, class... Arguments>
    static auto Ask(Operation operation, const Arguments&... arguments)
    {
        using Result = std::invoke_result_t<Operation, PlatformHubrex&, const Arguments&...>;
        const engine::Handle<PlatformHubrex> platform = Platform();
        return platform ? std::invoke(operation, *platform, arguments...) : Result();
    }
};
