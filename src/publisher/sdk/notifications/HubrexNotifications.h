/*
 * Forwards static calls to the member functions of the same names in NotificationServices, by way
 * of To. It keeps no state itself, so what is scheduled or received stays with the service. Some
 * targets are virtual, and a pointer to a virtual member still picks the platform's override when
 * it is called.
 */
#pragma once

#include "NotificationServices.h"
#include "publisher/common/PlatformCalls.h"

/// The facade's operations for notifications, which appear while the game isn't running.
class HubrexNotifications : protected PlatformCalls
{
public:
    static void RegisterPush() { To(&NotificationServices::RegisterPush); }
    static void ChangeNotificationText(const std::string& text) { To(&NotificationServices::ChangeNotificationText, text); }
    static void SetPushNotificationAlert(bool enable) { To(&NotificationServices::SetPushNotificationAlert, enable); }
    // The service holds one daily bonus at a time, so a second call replaces the first. Game
    // notifications add up instead.
    static void ScheduleNotificationForDailyBonus(const std::string& message, engine::DateTime fireDate, HXCalendarUnit repeatInterval)
    {
        To(&NotificationServices::ScheduleNotificationForDailyBonus, message, fireDate, repeatInterval);
    }
    static void ClearNotificationForDailyBonus() { To(&NotificationServices::ClearNotificationForDailyBonus); }
    static void ScheduleGameNotification(const std::string& message, engine::DateTime fireDate, const engine::Json& parameters = nullptr)
    {
        To(&NotificationServices::ScheduleGameNotification, message, fireDate, parameters);
    }
    static void ClearGameNotifications() { To(&NotificationServices::ClearGameNotifications); }
    static void ClearReceivedLocalNotifications() { To(&NotificationServices::ClearReceivedLocalNotifications); }
    /// Received push notifications, oldest first.
    static std::vector<HXPush> HXPushes() { return To(&NotificationServices::HXPushes); }
};
