#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>
#include <vector>

/// Decides which game an icon shows next. After a game was shown, it returns to its place in the order if its priority is 3 or less, and
/// otherwise to the end of the queue.
class IconQueue
{
public:
    /// Sets a new list. Only its games can return to the queue.
    void SetApps(const std::vector<std::pair<std::string, int>>& appsWithPriority);
    /// Refills the queue with all games that aren't on screen.
    void RefreshQueue();
    /// Takes the next game that passes the test out of the queue, and drops those that fail. Empty if none is left.
    template <class Test>
    std::string GetNextIconAppId(Test canShow)
    {
        while (!appIds.empty())
        {
            const std::string app = appIds.front();
            appIds.pop_front();
            if (canShow(app))
                return app;
        }
        return {};
    }
    void PutToQueue(const std::string& appId);
    /// Called when the menu closes: moves the important games to the front again.
    void RefreshQueueAfterHidingPanel();
    /// Games waiting for their turn.
    const std::deque<std::string>& AppIds() const { return appIds; }

    std::set<std::string> actualUsedAppIds; ///< on the screen now

private:
    int PriorityOf(const std::string& appId) const;

    std::vector<std::string> appIdsByPriority;
    std::map<std::string, int> appIdsPriority;
    std::deque<std::string> appIds;
};
