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

/// A notice that the game wants to give while it doesn't run.
struct HXGameNotif
{
    std::string message;
    engine::DateTime fireDate; ///< local
    engine::Json parameters;
};

/// A notice that came from outside.
struct HXPush
{
    std::string text;
    std::string additionalData;
    std::string when = "NORMAL"; ///< "START", "BACKGROUND" or "NORMAL"
    bool isNVPWF = false;        ///< of the publisher's own service
};

/// What the player is told while the game doesn't run: by the game, and by the configuration, which is kept in the preferences.
/// A desktop shows none of it; a platform that does overrides the virtual operations.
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
    /// Takes over from the configuration what is to be told.
    void LoadNotificationsFromServer();
    void LoadDefaultNotification();
    /// The player leaves: everything that is due later goes to the platform.
    void SetLocalNotifications();
    virtual void ShowLater(Text message, double seconds);
    /// A file of texts that take turns.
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
