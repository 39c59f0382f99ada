#pragma once

#include "ProviderBase.h"

#include <memory>

/// Calls to and events from the AppOnboard network's library. No desktop version exists, so this one does nothing.
class AppOnboardLibrary
{
public:
    virtual ~AppOnboardLibrary() = default;
    virtual void Initialize(const std::string& /*appId*/, const std::vector<std::string>& /*zoneIds*/) {}
    virtual void ReportPluginVersion() {}

    engine::Event<bool, bool> ExperienceCompleted;                             ///< reached the end, visited the store
    engine::Event<std::uint32_t, const std::string&, bool> PresentationFailed; ///< presentation id, error message, whether it is permanent
    engine::Event<const std::string&> PluginVersionName;
    engine::Event<const std::string&> Message; ///< anything else, for the log
};

/// Playable ads of the AppOnboard network, offered as rewarded videos. Here every request fails at the end of the frame.
class AppOnboardProvider : public ProviderBase, public IVideoAds, public IVideoTracking, public IConsent, public IVideoLocation
{
public:
    std::shared_ptr<AppOnboardLibrary> library = std::make_shared<AppOnboardLibrary>();
    bool isVideoShowed = false;

    AppOnboardProvider() { IsProviderEnable = false; }
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;
    void SetConsent(bool given) override { consent = given; }
    void ChangeConsent(bool given) override { consent = given; }

    HXVideoAvailability Availability() const override { return HXVideoAvailability::after_cache; }
    bool IsVideoAvailable() override { return isInitialized && !permanentFail; }
    bool IsVideoAvailable(Text placement) override;
    void CacheVideo(Text variant) override;
    void CacheVideo(Text variant, Text) override { CacheVideo(variant); }
    void ShowVideoForCoin(Text) override { Show("ad"); }
    void ShowVideoForCoin(Text, Text placement) override { Show("ad placement " + placement); }

private:
    void Show(Text what);
    void AppOnboardCompleted(bool reachedEnd, bool visitedStore);
    void OnAppOnboardFail(std::uint32_t presentationId, const std::string& errorMessage, bool permanent);

    bool consent = false;
    bool isInitialized = false;
    bool permanentFail = false;
};
