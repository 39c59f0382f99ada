#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

enum class HXCalendarUnit
{
    Era = 2,
    Year = 4,
    Month = 8,
    Day = 16,
    Hour = 32,
    Minute = 64,
    Second = 128,
    Week = 256,
    Weekday = 512,
    WeekdayOrdinal = 1024,
    Quarter = 2048,
};

/// A notification that the game schedules for when it isn't running.
struct HXGameNotif
{
    std::string message;
    engine::DateTime fireDate; ///< local time
    engine::Json parameters;
};

/// A push notification.
struct HXPush
{
    std::string text;
    std::string additionalData;
    std::string when = "NORMAL"; ///< "START", "BACKGROUND" or "NORMAL"
    bool isNVPWF = false;        ///< sent by the publisher's own service
};

/// Notifications for when the game isn't running, scheduled by the game or by the configuration. The latter are saved in the preferences. A
/// desktop shows none of them; a platform that does overrides the virtual functions.
class NotificationServices
{
public:
    using Text = const std::string&;

    virtual ~NotificationServices() = default;

    virtual void RegisterPush();
    virtual void ChangeNotificationText(Text) {}
    virtual void SetPushNotificationAlert(bool);
    virtual void ClearReceivedLocalNotifications() {}

    void ScheduleNotificationForDailyBonus(Text message, engine::DateTime fireDate, HXCalendarUnit repeatInterval);
    void ClearNotificationForDailyBonus() { dailyBonus.reset(); }
    void ScheduleGameNotification(Text message, engine::DateTime fireDate, const engine::Json& parameters);
    void ClearGameNotifications();
    void ClearGameConfigNotificaitons() { gameConfigNotifications.clear(); }

    void OnReceivePush(Text json, Text when);
    void OnReceivePushWithParams(Text text, Text additionalData, Text type);
    const std::vector<HXPush>& HXPushes() const { return pushesQueue; } ///< oldest first

protected:
    /// Reads and saves the notifications of the configuration.
    void LoadNotificationsFromServer();
    void LoadDefaultNotification();
    /// Called when the player leaves the game: passes all scheduled notifications to the platform.
    void SetLocalNotifications();
    virtual void ShowLater(Text message, double seconds);
    /// Downloads a file of texts that are used in turn.
    virtual void DownloadQueotes(Text path) = 0;

private:
    struct DailyBonus
    {
        std::string message;
        engine::DateTime fireDate;
        HXCalendarUnit repeatInterval;
    };

    std::optional<DailyBonus> dailyBonus;
    std::vector<HXGameNotif> gameNotifications;
    std::vector<std::pair<std::string, engine::DateTime>> gameConfigNotifications;
    engine::DateTime readingConfigTime;
    std::vector<HXPush> pushesQueue;
};
