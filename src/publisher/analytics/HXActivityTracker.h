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

/// What a provider can be busy with.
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

/// Counts how often each promoted game was asked for and seen since the start, and knows what the providers are doing now.
class HXActivityTracker : public engine::Component
{
public:
    static void TrackAppImpression(const std::string& appId, HXImpressionType impressionType);
    static void TrackAppRequest(const std::string& appId, HXImpressionType impressionType);
    static int CheckImpressionCount(const std::string& appId, HXImpressionType impressionType);
    static int CheckRequestCount(const std::string& appId, HXImpressionType impressionType);

    /// The id is for StopTrackPluginActivity.
    static int StartTrackPluginActivityAndGetId(HXActivityType activityType, const std::string& pluginTag);
    /// The oldest one of this kind and provider.
    static void StopTrackPluginActivity(HXActivityType activityType, const std::string& pluginTag);
    static void StopTrackPluginActivity(int activityId);
    /// "show_banner TAG"; the last ones that were started, oldest first.
    static std::vector<std::string> Last10AdsDisplayed();

protected:
    void OnGui() override;

private:
    /// By impression type; every one counts as `all` too.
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
