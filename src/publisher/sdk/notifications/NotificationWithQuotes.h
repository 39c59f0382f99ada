#pragma once

#include "engine/object/Component.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Notifications with a different text for each day of the week, Sunday being 0. No platform shows them here.
class NotificationWithQuotes : public engine::Component
{
public:
    /// Created on first use; lives as long as the SDK.
    static engine::Handle<NotificationWithQuotes> Instance();

    static void SetLocalNotifWithDifferentText(const std::string& days, int hours, int minutes);
    static void SetLocalNotifWithDifferentText(const std::vector<int>& days, int hours, int minutes);
    static void ClearNotifications() {}

    /// Reads "mon-fri", "sat-sun", "mon-sun", or names of days separated by ";".
    static std::vector<int> SetDays(const std::string& days);
    static std::optional<int> TryStringToDayOfWeek(std::string_view day);

protected:
    virtual void Schedule(const std::vector<int>&, int, int) {}
};

/// Marks the object that is for local notifications.
class LocalNotifications : public engine::Component
{
};
