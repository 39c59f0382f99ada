#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>
#include <vector>

/// Which game an icon shows next. Games of priority 3 or less come back in their order as soon as they were seen, the others wait
/// until all have had their turn.
class IconQueue
{
public:
    /// A new list. Only its games may come back.
    void SetApps(const std::vector<std::pair<std::string, int>>& appsWithPriority);
    /// From the beginning, without those on the screen.
    void RefreshQueue();
    /// Takes those that the test refuses out for good. Empty when none is left.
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
    /// The menu was left: the important ones stand first again.
    void RefreshQueueAfterHidingPanel();
    /// Those that wait for their turn.
    const std::deque<std::string>& AppIds() const { return appIds; }

    std::set<std::string> actualUsedAppIds; ///< on the screen now

private:
    int PriorityOf(const std::string& appId) const;

    std::vector<std::string> appIdsByPriority;
    std::map<std::string, int> appIdsPriority;
    std::deque<std::string> appIds;
};
