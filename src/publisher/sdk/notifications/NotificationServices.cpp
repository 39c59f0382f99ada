/*
 * Keeps one daily bonus, a list of the game's notifications and a list from the configuration.
 * LoadNotificationsFromServer copies the configuration into the preferences, and
 * LoadDefaultNotification rebuilds the configuration's list from there, so it can also use what an
 * earlier run saved. SetLocalNotifications hands both lists to ShowLater with delays in seconds.
 * Received pushes take a separate path: they are raised as events, and those with parameters are
 * also queued.
 */
#include "NotificationServices.h"

#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/Text.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/PlatformNotice.h"

#include <algorithm>

using engine::DateTime;
using engine::Preferences;
using engine::TimeSpan;
using engine::ToText;
using TXSDK::Utils::TXLogger;

namespace
{
constexpr int largestCount = 100; ///< whatever a configuration says

constexpr const char* count = "HX_LOCAL_NOTIFICATIONS_COUNT";
constexpr const char* defaultBody = "HX_LOCAL_NOTIFICATION_BODY";
constexpr const char* differentTexts = "HX_LOCAL_NOTIFICATION_DIFFERENT_TEXTS";
constexpr const char* texts = "HX_LOCAL_NOTIFICATION_TEXTS";
// Keys for each notification, followed by its number from 1.
const std::string body = "HX_LOCAL_NOTIFICATION_BODY_";
const std::string fireDate = "HX_LOCAL_NOTIFICATION_FIREDATE_"; ///< hours after the configuration was read
const std::string period = "HX_LOCAL_NOTIFICATION_PERIOD_";

/// Whether the platform itself keeps the notifications that the game schedules.
bool HasDirectNotifications()
{
    // Both conditions must hold. When they do, scheduling, clearing and handing over the game's
    // notifications do nothing in this class.
    const std::string& platform = engine::Machine().platform;
    return (platform == "Android" || platform == "iOS") && engine::Upper(HubrexBase::GetParameter("HX_DIRECT_NOTIFICATIONS")) == "TRUE";
}

// Empty text leaves the saved value alone, so a parameter that is absent from the configuration
// doesn't erase an earlier one.
void KeepIfSet(const std::string& key, const std::string& value)
{
    if (!value.empty())
        Preferences().SetText(key, value);
}

void KeepNotification(const std::string& number)
{
    TXLogger::Info("LoadNotificationsFromServer " + number);
    // For number 2 and the language "de" this reads HX_LOCAL_NOTIFICATION_BODY_2_DE. If that is
    // empty, HX_LOCAL_NOTIFICATION_BODY_2 is used.
    const std::string own = HubrexBase::GetRemoteParameter(body + number + "_" + engine::Upper(engine::Machine().language));
    const std::string message = own.empty() ? HubrexBase::GetRemoteParameter(body + number) : own;
    const std::optional<float> hours = engine::ParseFloat(HubrexBase::GetRemoteParameter(fireDate + number));
    // A notification needs both a text and a time. This returns before anything is saved, so
    // values kept earlier under the same number stay.
    if (message.empty() || !hours)
        return;
    for (const char* key : {"HX_LOCAL_NOTIFICATION_DAYS_", "HX_LOCAL_NOTIFICATION_TIME_"})
        KeepIfSet(key + number, HubrexBase::GetRemoteParameter(key + number));
    if (const std::optional<int> repeat = engine::ParseInt(HubrexBase::GetRemoteParameter(period + number)))
        Preferences().SetInt(period + number, *repeat);
    TXLogger::Info("LoadNotificationsFromServer " + number + " with firedate=" + ToText(*hours));
    Preferences().SetText(body + number, message);
    Preferences().SetFloat(fireDate + number, *hours);
}
}

void NotificationServices::RegisterPush() { PlatformNotice::Info("RegisterPush NOT IMPLEMENTED ON THIS PLATFORM"); }

void NotificationServices::SetPushNotificationAlert(bool)
{
    PlatformNotice::Info("SetPushNotificationAlert not implemented for this platform");
}

void NotificationServices::ShowLater(Text, double) {}

void NotificationServices::ScheduleNotificationForDailyBonus(Text message, DateTime date, HXCalendarUnit repeatInterval)
{
    dailyBonus = {message, date, repeatInterval};
}

void NotificationServices::ScheduleGameNotification(Text message, DateTime date, const engine::Json& parameters)
{
    if (!HasDirectNotifications())
        gameNotifications.push_back({message, date, parameters});
}

void NotificationServices::ClearGameNotifications()
{
    if (!HasDirectNotifications())
        gameNotifications.clear();
}

void NotificationServices::SetLocalNotifications()
{
    if (HasDirectNotifications())
        return;
    // The game gives a fixed date, so the delay depends on when this runs: for 18:00 it is 1800
    // seconds at 17:30.
    for (const HXGameNotif& notification : gameNotifications)
        ShowLater(notification.message, (notification.fireDate - DateTime::Now()).Seconds());
    // A notification set to 2 hours gives 7200 seconds, even if the player leaves 30 minutes after
    // the reading.
    for (const auto& [message, date] : gameConfigNotifications)
        ShowLater(message, (date - readingConfigTime).Seconds()); // the same delay, but counted from when the player leaves
}

void NotificationServices::LoadDefaultNotification()
{
    // Starting from an empty list lets this be called repeatedly without doubling entries.
    gameConfigNotifications.clear();
    readingConfigTime = DateTime::Now();
    // Gaps are skipped: with a count of 3 and nothing saved for number 2, only 1 and 3 are added.
    for (int i = 1; i <= std::min(Preferences().Int(count), largestCount); ++i)
        if (const std::string number = ToText(i); Preferences().Has(body + number) && Preferences().Has(fireDate + number))
            gameConfigNotifications.emplace_back(Preferences().Text(body + number),
                                                 readingConfigTime + TimeSpan::FromHours(Preferences().Float(fireDate + number)));
}

void NotificationServices::LoadNotificationsFromServer()
{
    // The downloaded text is kept second, so it wins when both are set.
    KeepIfSet(defaultBody, HubrexBase::GetLocalParameter(defaultBody));
    KeepIfSet(defaultBody, HubrexBase::GetRemoteParameter(defaultBody));

    // A downloaded "FALSE" overrules a local "TRUE". Text other than these two words, empty text
    // included, leaves the choice to the local configuration.
    const std::string remoteChoice = engine::Upper(HubrexBase::GetRemoteParameter(differentTexts));
    const bool isVaried =
        remoteChoice == "TRUE" || (remoteChoice != "FALSE" && engine::Upper(HubrexBase::GetLocalParameter(differentTexts)) == "TRUE");
    const std::string resource = isVaried ? HubrexBase::GetLocalParameter(texts) : "";
    if (const auto packed = resource.empty() ? nullptr : engine::Resources().Load<std::string>(resource))
        Preferences().SetText(texts, *packed);
    Preferences().SetText(differentTexts, resource.empty() ? "FALSE" : "TRUE");
    if (const std::string address = HubrexBase::GetRemoteParameter(texts); isVaried && !address.empty())
        DownloadQueotes(address);

    if (const std::string wanted = HubrexBase::GetRemoteParameter(count); !wanted.empty())
    {
        const std::optional<int> number = engine::ParseInt(wanted);
        if (!number)
            return;
        // The number is saved as it came, and the limit is applied wherever it is used: 250 is
        // saved as 250, but only notifications 1 to 100 are read.
        Preferences().SetInt(count, *number);
        for (int i = 1; i <= std::min(*number, largestCount); ++i)
            KeepNotification(ToText(i));
    }
    // Comes last because it reads the preferences that the steps above have written.
    LoadDefaultNotification();
}

void NotificationServices::OnReceivePush(Text json, Text when) { HubrexEvents::ReceivePushEvent.Raise(json, when); }

void NotificationServices::OnReceivePushWithParams(Text text, Text additionalData, Text type)
{
    HubrexEvents::ReceivePushWithParamsEvent.Raise(text, additionalData, type);
    HXPush push{text, additionalData};
    // "NVPWF_START" sets isNVPWF and makes when "START"; "PW_NORMAL" leaves isNVPWF false. A type
    // that doesn't split into exactly two parts keeps the defaults of HXPush.
    if (const std::vector<std::string_view> parts = engine::Split(type, '_'); parts.size() == 2)
    {
        push.isNVPWF = parts[0] == "NVPWF";
        push.when = parts[1];
    }
    pushesQueue.push_back(std::move(push));
}
