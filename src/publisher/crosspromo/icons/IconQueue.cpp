/*
 * Keeps a full list of game ids, sorted by ascending priority number, and a queue drawn from it
 * for the next icons to show. SetApps rebuilds both. Refilling copies the list without the ids in
 * actualUsedAppIds, so the caller has to keep that set up to date before it calls.
 */
#include "IconQueue.h"

#include "engine/data/Text.h"

#include <algorithm>

int IconQueue::PriorityOf(const std::string& appId) const
{
    const auto found = appIdsPriority.find(appId);
    return found == appIdsPriority.end() ? 0 : found->second;
}

/// Sorts by priority. Among games of equal priority, a new one goes before the first whose id is shorter or sorts lower.
void IconQueue::SetApps(const std::vector<std::pair<std::string, int>>& appsWithPriority)
{
    appIdsByPriority.clear();
    appIdsPriority.clear();
    for (const auto& [app, priority] : appsWithPriority)
    {
        const bool isNew = !appIdsPriority.contains(app);
        appIdsPriority[app] = priority;
        if (!isNew)
            continue;
        const auto place = std::ranges::find_if(appIdsByPriority, [&](const std::string& other) {
            return PriorityOf(other) > priority ||
                   (PriorityOf(other) == priority && (other.size() < app.size() || engine::CompareNames(other, app) < 0));
        });
        appIdsByPriority.insert(place, app);
    }
    RefreshQueue();
}

void IconQueue::RefreshQueue()
{
    appIds.clear();
    std::ranges::remove_copy_if(appIdsByPriority, std::back_inserter(appIds),
                                [this](const std::string& app) { return actualUsedAppIds.contains(app); });
}

// Ignores ids that aren't in the current list. With priorities 1, 2, 2, 5 waiting, a game of
// priority 2 goes before the 5, behind its equals.
void IconQueue::PutToQueue(const std::string& appId)
{
    if (!appIdsPriority.contains(appId))
        return;
    const int priority = PriorityOf(appId);
    const auto place =
        priority > 3 ? appIds.end() : std::ranges::find_if(appIds, [&](const std::string& other) { return PriorityOf(other) > priority; });
    appIds.insert(place, appId);
}

void IconQueue::RefreshQueueAfterHidingPanel()
{
    // Only priorities up to 9 are taken out and put in front in list order; the others keep the
    // turn they had reached.
    const auto isImportant = [this](const std::string& app) { return PriorityOf(app) <= 9; };
    std::erase_if(appIds, isImportant);
    std::vector<std::string> first;
    std::ranges::copy_if(appIdsByPriority, std::back_inserter(first),
                         [&](const std::string& app) { return isImportant(app) && !actualUsedAppIds.contains(app); });
    appIds.insert(appIds.begin(), first.begin(), first.end());
}
