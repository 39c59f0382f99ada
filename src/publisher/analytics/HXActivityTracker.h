#pragma once

#include "engine/object/Component.h"

#include <array>
#include <deque>
#include <map>
#include <string>
#include <vector>

/// Where one of the publisher's other games appeared.
enum class HXImpressionType
{
    all,
    interactive_icon,
    cross_promo_interstitial,
    cross_promo_banner,
    more_games_icon,
    more_games_banner,
    screen_ad,
};

/// Activities of a provider.
enum class HXActivityType
{
    init_provider,
    show_interstitial,
    show_banner,
    show_video,
    cache_interstitial,
    cache_banner,
    cache_video,
};

/// Counts the requests and impressions of each promoted game since the start, and tracks what the providers are doing now.
class HXActivityTracker : public engine::Component
{
public:
    static void TrackAppImpression(const std::string& appId, HXImpressionType impressionType);
    static void TrackAppRequest(const std::string& appId, HXImpressionType impressionType);
    static int CheckImpressionCount(const std::string& appId, HXImpressionType impressionType);
    static int CheckRequestCount(const std::string& appId, HXImpressionType impressionType);

    /// The id is for StopTrackPluginActivity.
    static int StartTrackPluginActivityAndGetId(HXActivityType activityType, const std::string& pluginTag);
    /// Ends the oldest activity of this type and provider.
    static void StopTrackPluginActivity(HXActivityType activityType, const std::string& pluginTag);
    static void StopTrackPluginActivity(int activityId);
    /// The last ten activities started, oldest first, each as "show_banner TAG".
    static std::vector<std::string> Last10AdsDisplayed();
    static inline std::string LastAdDisplayed = "NONE"; ///< the last activity that was listed on the screen

protected:
    void OnGui() override;

private:
    /// Counts by impression type; each impression also counts as `all`.
    using HXAppImpression = std::array<int, 7>;
    struct HXPluginActivity
    {
        int activityId;
        HXActivityType activityType;
        std::string pluginTag;

        std::string Text() const;
    };

    static engine::Handle<HXActivityTracker> Instance();
    static void Count(std::map<std::string, HXAppImpression>& apps, const std::string& appId, HXImpressionType impressionType);

    std::map<std::string, HXAppImpression> appsImpression;
    std::map<std::string, HXAppImpression> appsRequest;
    std::deque<HXPluginActivity> activitiesQueue;
    std::deque<std::string> lastStarted;
    int idEmitter = 0;
};
