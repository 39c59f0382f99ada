/*
 * Keeps one location's promoted games sorted by priority and draws the next one at random from the
 * first priority level that has a suitable game. The games are shared objects, so a choice leaves
 * its keyword on the game itself, where the next choice of that game overwrites it. CanShowApp
 * tests an earlier choice against the present list.
 */
#include "HXCrossPromoCampaign.h"

#include "base/util/TXLogger.h"
#include "publisher/ads/AdSequenceReader.h"
#include "publisher/common/support/ServiceRandom.h"

#include <algorithm>

using TXSDK::Utils::TXLogger;

void HXCrossPromoCampaign::AddApplication(App app)
{
    // The id is the order of arrival, not the place in the queue: priorities 5, 2, 5 get the ids
    // 0, 1, 2 but stand as 1, 0, 2, since equal priorities keep their order.
    app->id = int(queue.size());
    const auto place = std::ranges::upper_bound(queue, app->priority, {}, [](const App& other) { return other->priority; });
    queue.insert(place, std::move(app));
}

HXCrossPromoCampaign::App HXCrossPromoCampaign::GetNextApp(HXCrossPromoCreativeType type, const std::string& lastAppId,
                                                           std::shared_ptr<Ad> keyword) const
{
    TXLogger::Info("HXCrossPromoMechanism :: GetNextApp");
    // Priorities below -1 count as -1, so games with -7 and -1 share one draw.
    const auto level = [](const HXCrossPromoApplication& app) { return std::max(app.priority, -1); };
    std::vector<App> group;
    for (const App& app : queue)
    {
        // Thanks to the sorting, the first game of a higher level ends the search, but only once a
        // suitable one was found.
        if (!group.empty() && level(*app) > level(*group.front()))
            break;
        if (IsAppPossibleToDisplay(*app, type, lastAppId, keyword.get()))
            group.push_back(app);
    }
    if (group.empty())
        return nullptr;
    const App chosen = group[std::size_t(ServiceRandom().Int(0, int(group.size())))];
    chosen->lastKeyword = std::move(keyword);
    return chosen;
}

bool HXCrossPromoCampaign::IsAppPossibleToDisplay(const HXCrossPromoApplication& app, HXCrossPromoCreativeType type,
                                                  const std::string& lastAppId, const Ad* keyword) const
{
    return app.IsAny(type) && !app.AppIsInstalled() && engine::DateTime::Now() >= app.startTime && app.CanBeDisplayed() &&
           (lastAppId.empty() || app.appId != lastAppId) && (!keyword || !app.keywords || app.keywords->contains(keyword->Name));
}

bool HXCrossPromoCampaign::CanShowApp(const App& app) const
{
    // Index and store id must both match, because in a newer list the same index can belong to
    // another game.
    return !app->AppIsInstalled() &&
           std::ranges::any_of(queue, [&](const App& own) { return own->id == app->id && own->appId == app->appId; });
}

bool HXCrossPromoCampaign::Has(std::string_view appId) const
{
    return std::ranges::any_of(queue, [=](const App& app) { return app->appId == appId; });
}

std::shared_ptr<Ad> HXCrossPromoKeywords::Next(HXCrossPromoCreativeType type) const
{
    std::shared_ptr<AdSequenceReader> sequence;
    switch (type)
    {
    case HXCrossPromoCreativeType::banner: sequence = bannerKeywordsSequence; break;
    case HXCrossPromoCreativeType::screen_ad: sequence = interstitialKeywordsSequence; break;
    case HXCrossPromoCreativeType::video:
    case HXCrossPromoCreativeType::interstitialVideo: sequence = videoKeywordsSequence; break;
    default: break;
    }
    return sequence ? sequence->GetNextAd() : nullptr;
}
