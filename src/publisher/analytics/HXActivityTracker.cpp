/*
 * Counts advertisement requests and impressions per app and keeps track of which plugin activities
 * are running. Starting an activity puts it in a queue and in a short history; stopping it removes
 * it from the queue only. The static methods work on one shared tracker and do nothing, or return
 * zero or an empty list, if there is none. In debug mode the queue is drawn on the screen.
 */
#include "HXActivityTracker.h"

#include "base/util/TXLogger.h"
#include "engine/gui/Gui.h"
#include "engine/object/EnumNames.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"
#include "publisher/common/PartOfSdk.h"

#include <algorithm>

namespace
{
const engine::Registered<HXActivityTracker> registered;

int CountOf(const auto& apps, const std::string& appId, HXImpressionType impressionType)
{
    // Looks up without creating an entry, so asking about an unknown app gives 0 and leaves the
    // map unchanged.
    const auto app = apps.find(appId);
    return app == apps.end() ? 0 : app->second[int(impressionType)];
}
}

void Describe(engine::Names<HXActivityType>& names)
{
    using enum HXActivityType;
    names.Add<init_provider, show_interstitial, show_banner, show_video, cache_interstitial, cache_banner, cache_video>();
}

std::string HXActivityTracker::HXPluginActivity::Text() const { return engine::NameOf(activityType) + " " + pluginTag; }

engine::Handle<HXActivityTracker> HXActivityTracker::Instance()
{
    // Without the platform object, only a tracker that already exists is returned. The result can
    // be empty, so each caller checks it.
    return PlatformBase::Instance() ? PartOfSdk<HXActivityTracker>("HXActivityTracker")
                                    : engine::World::Current().Find<HXActivityTracker>();
}

void HXActivityTracker::Count(std::map<std::string, HXAppImpression>& apps, const std::string& appId, HXImpressionType impressionType)
{
    HXAppImpression& app = apps[appId];
    ++app[int(HXImpressionType::all)];
    // The slot for all is the total and was already raised above; without this test, an impression
    // of type all would count twice. Two of one type and one of type all give a total of 3.
    if (impressionType != HXImpressionType::all)
        ++app[int(impressionType)];
}

void HXActivityTracker::TrackAppImpression(const std::string& appId, HXImpressionType impressionType)
{
    if (const engine::Handle<HXActivityTracker> tracker = Instance())
        Count(tracker->appsImpression, appId, impressionType);
}

void HXActivityTracker::TrackAppRequest(const std::string& appId, HXImpressionType impressionType)
{
    if (const engine::Handle<HXActivityTracker> tracker = Instance())
        Count(tracker->appsRequest, appId, impressionType);
}

int HXActivityTracker::CheckImpressionCount(const std::string& appId, HXImpressionType impressionType)
{
    const engine::Handle<HXActivityTracker> tracker = Instance();
    return tracker ? CountOf(tracker->appsImpression, appId, impressionType) : 0;
}

int HXActivityTracker::CheckRequestCount(const std::string& appId, HXImpressionType impressionType)
{
    const engine::Handle<HXActivityTracker> tracker = Instance();
    return tracker ? CountOf(tracker->appsRequest, appId, impressionType) : 0;
}

int HXActivityTracker::StartTrackPluginActivityAndGetId(HXActivityType activityType, const std::string& pluginTag)
{
    const engine::Handle<HXActivityTracker> tracker = Instance();
    if (!tracker)
        return 0;
    // The id lets a caller stop exactly this activity later, even if others have the same type and
    // tag.
    const HXPluginActivity& activity = tracker->activitiesQueue.emplace_back(tracker->idEmitter++, activityType, pluginTag);
    tracker->lastStarted.push_back(activity.Text());
    // Keeps the last ten: the eleventh start pushes out the first. Stopped activities stay in this
    // history.
    if (tracker->lastStarted.size() > 10)
        tracker->lastStarted.pop_front();
    return activity.activityId;
}

void HXActivityTracker::StopTrackPluginActivity(HXActivityType activityType, const std::string& pluginTag)
{
    const engine::Handle<HXActivityTracker> tracker = Instance();
    if (!tracker)
        return;
    std::deque<HXPluginActivity>& queue = tracker->activitiesQueue;
    // Finds the oldest match. If the same type and tag were started twice, one stop leaves the
    // newer activity running.
    const auto found = std::ranges::find_if(
        queue, [&](const HXPluginActivity& activity) { return activity.activityType == activityType && activity.pluginTag == pluginTag; });
    if (found != queue.end())
        queue.erase(found);
}

void HXActivityTracker::StopTrackPluginActivity(int activityId)
{
    // An id that is no longer in the queue removes nothing, so stopping twice does no harm.
    if (const engine::Handle<HXActivityTracker> tracker = Instance())
        std::erase_if(tracker->activitiesQueue, [=](const HXPluginActivity& activity) { return activity.activityId == activityId; });
}

std::vector<std::string> HXActivityTracker::Last10AdsDisplayed()
{
    const engine::Handle<HXActivityTracker> tracker = Instance();
    // A copy, ordered from the oldest start to the latest.
    return tracker ? std::vector(tracker->lastStarted.begin(), tracker->lastStarted.end()) : std::vector<std::string>();
}

/// Lists the current activities at the right edge, with the oldest at the bottom.
void HXActivityTracker::OnGui()
{
    if (!TXSDK::Utils::TXLogger::DEBUG)
        return;
    const float width = float(engine::Screen::Current().width);
    float y = float(engine::Screen::Current().height);
    for (const HXPluginActivity& activity : activitiesQueue)
    {
        // After the loop this holds the newest running activity. With an empty queue, the previous
        // text stays.
        LastAdDisplayed = activity.Text();
        // On a screen of 1000 by 600, the first label is at x 900 with its top at 570, and the
        // next one at 540.
        engine::Gui::Current().Label({0.9f * width, y -= 30, 0.1f * width, 30}, LastAdDisplayed);
    }
}
