#pragma once

#include "engine/object/Component.h"

#include <map>
#include <string>

enum class HXImpressionType;

enum class HXAdType
{
    interstitial,
    banner,
    interactive_icon,
    video,
    moreGames,
};
void Describe(engine::Names<HXAdType>& names);

/// Reports requested, shown and clicked ads to the publisher's server, and once that the game was installed. It never waits for an answer
/// and never retries.
class HXAdTracker : public engine::Component
{
public:
    static inline engine::Event<const std::string&, HXAdType> RequestWasTrackedEvent; ///< the provider's tag
    static inline engine::Event<const std::string&, HXAdType> DisplayWasTrackedEvent;
    static inline engine::Event<const std::string&, HXAdType> ClickedWasTrackedEvent;
    static inline engine::Event<> InstallWasTrackedEvent;
    static inline engine::Event<> ShowMGTrackedEvent;
    static inline engine::Event<const std::string&> SelectMGAppEvent;

    /// Report that a provider's ad was requested, shown or clicked. For the publisher's other games (providers "AA" and "II") they also
    /// take the promoted game and the creative. Without the SDK they do nothing.
    static void TrackRequest(const std::string& provider, HXAdType adType, const std::string& promotedApp = {},
                             const std::string& variant = {}, const std::string& creative = {});
    static void TrackDisplay(const std::string& provider, HXAdType adType, const std::string& promotedApp = {},
                             const std::string& variant = {}, const std::string& creative = {});
    static void TrackClick(const std::string& provider, HXAdType adType, const std::string& promotedApp = {},
                           const std::string& variant = {}, const std::string& creative = {});
    /// Report that the window with the publisher's games was opened, and that a game was chosen there.
    static void TrackShowMG(HXAdType adType = HXAdType::moreGames);
    static void TrackSelectMGApp(HXAdType adType, const std::string& appName);
    /// Sent once for each installation.
    static void TrackInstall();
    /// Reports the installation whatever the configuration says. The token isn't sent.
    static void RegisterInstallAfterReceivedPushToken(const std::string& token);

protected:
    void OnCreate() override;

private:
    /// Details of an ad for a request to the server.
    struct AdInfo
    {
        std::string provider;
        HXAdType adType;
        std::string promotedApp;
        std::string variant;
        std::string creative;
    };
    using Counter = std::map<std::string, int>;
    using AppCount = int (*)(const std::string& appId, HXImpressionType);

    static engine::Handle<HXAdTracker> Instance();
    void WaitForCountry();
    void Begin();
    void SetConfigiration();
    void SetAllParams();
    bool IsSending() const;
    void SendInstall();
    std::string GetBaseUrl(const std::string& urlType) const;
    static std::string Particulars(const AdInfo& ad, const std::string& appKey, int repetitions);
    static int Repetition(const AdInfo& ad, const Counter& counter, AppCount appCount);
    void Send(const std::string& url);
    engine::Routine MakeRequestTasklet(std::string url);

    bool adTrackerOn = true; ///< once off, it stays off until the next start
    bool hasBegun = false;
    std::string serverUrl;
    std::string geoLocalisation;
    std::string userId;
    std::string appId;
    std::string magicSecret; ///< signature by which the server recognises our requests
    Counter providerRequestsCounter;
    Counter providerImpressionCounter;
    int mgCounter = 0; ///< ads shown in the window of the publisher's games
};
