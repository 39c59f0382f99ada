#pragma once

#include "base/util/StringUtils.h"
#include "engine/data/DateTime.h"
#include "engine/object/Component.h"
#include "publisher/analytics/AnalyticsServices.h"
#include "publisher/common/HubrexEvents.h"
#include "publisher/common/PlatformEnums.h"
#include "publisher/common/support/HXDeviceType.h"
#include "publisher/sdk/notifications/NotificationServices.h"
#include "publisher/social/SocialServices.h"

#include <array>

class AdServices;
class CrossPromoServices;
class HXProvidersManager;
class IProvider;
struct HXProvider;

/// The SDK behind the facade: it reads the configuration and applies it, tells when the SDK is ready and follows the
/// application into the background and back. What platforms do in different ways is left to a derived class.
class PlatformHubrex :
    public engine::Component,
    public HubrexEvents,
    public SocialServices,
    public AnalyticsServices,
    public NotificationServices
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    static inline Event<> ConfigurationWasChangedEvent; ///< new values are in place

    Dictionary LocalParameters;
    bool dialogDisplayed = false;

    // Start. Ready is who is initialized and has read the configuration, or failed to.
    virtual void Initialize();
    void SetInitialized();
    bool IsHubrexReady() const;
    bool IsInitialized() const { return isInitialized; }
    float TimePlayed() const { return sessionTime + GameTime().RealNow() - sessionStartTime; } ///< seconds, of all sessions
    bool IsFirstSession() const { return firstSession; }
    bool IsFirstLaunch() const { return firstFirstLaunch; } ///< since the installation

    // Configuration
    void RefreshConfig();
    void RefreshConfigFrom(const std::string& configUrl);
    void RefreshConfigWith(const Dictionary& config);
    void UpdateConfiguration(const Dictionary& diff);
    bool CanUseBackupXmlServer() const;
    std::string GetBackupXmlServer() const; ///< with a slash at its end
    bool IsInReview() const;
    bool DoIHaveNewestVersion() const;
    bool IsFunctionalityEnable(HXFunctionality functionality) const { return functionalityMatrix[int(functionality)]; }

    // Providers of ads and other services
    engine::Handle<AdServices> ads;
    engine::Handle<CrossPromoServices> crossPromo;
    /// Makes and starts the provider of a record. None when it is blocked, unknown or wanted for nothing.
    engine::Handle<IProvider> InitProvider(const std::string& tag, const HXProvider& data);

    void ChangeConsents();

    // Away and back
    virtual void BlockBackFromBackground() = 0; ///< the next return is none
    void SetGameState(HXGameState state);
    HXGameState GetGameState() const { return gameState; }
    void SetInGameplay(bool value) { inGameplay = value; }
    bool IsInGameplay() const { return inGameplay; } ///< the player is busy: nothing may cover the screen
    /// For the tester's tools, which hold one lock between them.
    static void DisableTouchesforTesterGUI();
    static void EnableTouchesforTesterGUI();

    // Device
    HXDeviceType GetDeviceType() const;
    std::string GetDeviceTypeString() const;
    std::string GetDeviceLocalization() const { return {}; }
    std::string GetDeviceLanguage() const { return "zh"; }
    bool IsInTier(const std::string& tier) const;

    virtual void ShowPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons) = 0;
    virtual void ShowPrompt(const std::string& title, const std::string& message, const std::vector<std::string>& placeholders) = 0;
    virtual void ShowUpdatePopup() = 0;

protected:
    void OnPause(bool paused) override;
    void OnQuit() override { SetLocalNotifications(); }
    void DownloadQueotes(const std::string& path) override;

    virtual void InitUtilityProviders() = 0; ///< at the start
    virtual void InitAdProviders() = 0;      ///< once the SDK is ready, and with every new configuration

    engine::Handle<HXProvidersManager> providers;

    /// The end of a dialog: tells the answer.
    template <class... Args, class... Answer>
    void FinishDialog(Event<Args...>& event, const Answer&... answer)
    {
        dialogDisplayed = false;
        event.Raise(answer...);
    }

private:
    void CountStart();
    void ListenToConfig();
    void PrepareTesterGUI();
    engine::Routine DownloadTexts(std::string path);
    void AllConfigXmlsInterpretation();
    void SetXmlWasRead();
    void OnHubrexIsReady();

    void QuitAppWhenMissingPlistKey(const std::string& key);
    void ExcludePlugins();

    void SetConfiguration();
    void SetTimes();
    void SetLog();
    void SetAdRules();
    void SetFunctionality();

    void OnBackFromBackground(bool returned);
    void HandleBackFromBackground();
    static engine::Routine ShowAdSoon(std::string variant);
    /// Now, or once cross-promotion has finished its own start.
    void AfterCrossPromo(void (PlatformHubrex::*next)());

    std::vector<std::string> BlockedProviders; ///< tags
    bool isInitialized = false;
    bool isHXReady = false;
    bool firstFirstLaunch = false;
    bool firstSession = true;
    bool inGameplay = false;
    HXGameState gameState = HXGameState::main_menu;
    std::array<bool, int(HXFunctionality::Count)> functionalityMatrix{};
    engine::DateTime backgroundBeginTime;
    float sessionTime = 0; ///< seconds in the foreground, of all sessions
    float sessionStartTime = 0;
    float hxBackgroundDelayAd = 30; ///< seconds
    float configRefreshDelay = 10;  ///< minutes
    bool hasTouchLock = false;
};
