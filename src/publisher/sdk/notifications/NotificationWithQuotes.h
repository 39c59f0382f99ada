#pragma once

#include "engine/object/Component.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Notices with a text of their own for each day of the week, Sunday being 0. No platform shows them here.
class NotificationWithQuotes : public engine::Component
{
public:
    /// Made on first use; it lives as long as the SDK.
    static engine::Handle<NotificationWithQuotes> Instance();

    static void SetLocalNotifWithDifferentText(const std::string& days, int hours, int minutes);
    static void SetLocalNotifWithDifferentText(const std::vector<int>& days, int hours, int minutes);
    static void ClearNotifications() {}

    /// "mon-fri", "sat-sun", "mon-sun", or names with ";" between them.
    static std::vector<int> SetDays(const std::string& days);
    static std::optional<int> TryStringToDayOfWeek(std::string_view day);

protected:
    virtual void Schedule(const std::vector<int>&, int, int) {}
};

/// Marks an object as the place of local notifications.
class LocalNotifications : public engine::Component
{
};
