/*
 * Takes text messages and raises static events from them, along two paths. The user data of a
 * local notification is parsed as JSON for one event. The payload of a push is raised whole, then
 * searched for its parts, which go into a second event. The entry function that is called decides
 * whether the events say START, BACKGROUND or NORMAL.
 */
#include "PushNotificationsIOS.h"

#include "base/util/TXLogger.h"
#include "engine/data/Log.h"

namespace
{
const engine::Registered<PushNotificationsIOS> registered;

/// The text between `mark` and the next `end`. The payload is searched as plain text, not parsed.
std::string Between(std::string_view text, std::string_view mark, char end)
{
    const std::size_t at = text.find(mark);
    if (at == text.npos)
        return {};
    text.remove_prefix(at + mark.size());
    // A missing end gives an empty string, just as a missing mark does.
    const std::size_t length = text.find(end);
    return length == text.npos ? std::string() : std::string(text.substr(0, length));
}
}

void PushNotificationsIOS::onRegisteredForPushNotifications(Text token)
{
    engine::Log().Info("onRegisteredforPush");
    // Stored before the event is raised, so that handlers can already read PushToken().
    pushToken = token;
    OnRegisteredForPushNotificationsEvent.Raise(token);
}

void PushNotificationsIOS::onFailedToRegisteredForPushNotifications(Text error) { engine::Log().Info(error); }

engine::Json PushNotificationsIOS::ParseUserInfo(Text userInfo)
{
    if (userInfo.empty())
        return engine::Json::Object();
    const engine::Json data = engine::Json::Parse(userInfo);
    if (data.IsMissing())
    {
        engine::Log().Warning("PushNotificationIOS :: ParseUserInfo Can't decode json =" + userInfo);
        return engine::Json::Object();
    }
    return data.IsObject() ? data : engine::Json();
}

void PushNotificationsIOS::TellLocal(Text message, Text userInfo, Text when)
{
    TXSDK::Utils::TXLogger::Info("PushNotificationIOS :: " + message + "NotificationsReceived");
    // Without listeners the user data isn't parsed, so broken JSON gives no warning either.
    if (!ReceivedLocalNotifEvent.IsEmpty())
        ReceivedLocalNotifEvent.Raise(when, ParseUserInfo(userInfo));
}

void PushNotificationsIOS::TellPush(Text payload, Text when)
{
    ReceivePushEvent.Raise(payload, when);
    // A payload with "u":{"id":5} gives "id":5, without the braces.
    const std::string additionalData = Between(payload, R"("u":{)", '}');
    const std::string type = payload.find(R"("t":"nvpwf")") == payload.npos ? "PW" : "NVPWF";
    const std::string alert = Between(payload, R"("alert":")", '"');
    // A payload without an alert text raises only the first event.
    if (alert.empty())
        return;
    engine::Log().Info("onPushNotificationsReceived " + alert + " additionalData=" + additionalData + " type=" + type);
    // The joined form, such as "NVPWF_START", is the one that
    // NotificationServices::OnReceivePushWithParams splits at the underscore.
    ReceivePushWithParamsEvent.Raise(alert, additionalData, type + "_" + when);
}
