#pragma once

#include "engine/data/DateTime.h"
#include "publisher/analytics/AnalyticsServices.h"
#include "publisher/common/PlatformBase.h"
#include "publisher/sdk/notifications/NotificationServices.h"
#include "publisher/social/SocialServices.h"

class AdServices;
class CrossPromoServices;
class HXProvidersManager;
class IProvider;
struct HXProvider;

/// The SDK behind the facade: it reads and applies the configuration, reports when the SDK is ready, and handles the application's way to
/// the background and back. Derived classes do what differs between platforms.
class PlatformHubrex : public PlatformBase, public SocialServices, public AnalyticsServices, public NotificationServices
{
public:
    using Dictionary = PlatformBase::Dictionary;

    bool dialogDisplayed = false;

    // Start
    virtual void Initialize();
    void SetInitialized();

    // Configuration
    void RefreshConfig();
    void RefreshConfigFrom(const std::string& configUrl);
    void RefreshConfigWith(const Dictionary& config);
    void UpdateConfiguration(const Dictionary& diff);
    bool CanUseBackupXmlServer() const;
    std::string GetBackupXmlServer() const; ///< with a trailing slash
    bool DoIHaveNewestVersion() const;

    // Providers of ads and other services
    engine::Handle<AdServices> ads;
    engine::Handle<CrossPromoServices> crossPromo;
    /// Creates and starts the provider of a record. None if it is blocked or unknown, or if nothing of it is wanted.
    engine::Handle<IProvider> InitProvider(const std::string& tag, const HXProvider& data);

    void ChangeConsents();

    // Background and return
    virtual void BlockBackFromBackground() = 0; ///< the next return to the game doesn't count
    void SetGameState(HXGameState state);
    void SetInGameplay(bool value) { inGameplay = value; }

    // Device
    std::string GetDeviceLanguage() const { return "zh"; }
    bool IsInTier(const std::string& tier) const;

    virtual void ShowPrompt(const std::string& title, const std::string& message, const std::vector<std::string>& placeholders,
                            bool autocomplete) = 0;
    virtual void ShowUpdatePopup() = 0;

protected:
    void OnPause(bool paused) override;
    void OnQuit() override { SetLocalNotifications(); }
    void DownloadQueotes(const std::string& path) override;

    virtual void InitUtilityProviders() = 0; ///< at the start
    virtual void InitAdProviders() = 0;      ///< once the SDK is ready, and with every new configuration

    engine::Handle<HXProvidersManager> providers;

    /// Ends a dialog and raises the event with its answer.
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
    /// Calls `next` now, or once cross-promotion has finished its own start.
    void AfterCrossPromo(void (PlatformHubrex::*next)());

    std::vector<std::string> BlockedProviders; ///< tags
    bool isHXReady = false;
    engine::DateTime backgroundBeginTime;
    float hxBackgroundDelayAd = 30; ///< seconds
    float configRefreshDelay = 10;  ///< minutes
};
