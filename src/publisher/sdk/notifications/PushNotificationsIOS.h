#pragma once

#include "engine/data/Json.h"
#include "engine/object/Component.h"

#include <string>

/// Receives messages from a phone's native code about push and local notifications, and raises events for them. A desktop sends none.
class PushNotificationsIOS : public engine::Component
{
public:
    using Text = const std::string&;

    static inline engine::Event<Text> OnRegisteredForPushNotificationsEvent;        ///< the device's token
    static inline engine::Event<Text, Text> ReceivePushEvent;                       ///< payload, when
    static inline engine::Event<Text, Text, Text> ReceivePushWithParamsEvent;       ///< text, additional data, type_when
    static inline engine::Event<Text, const engine::Json&> ReceivedLocalNotifEvent; ///< when, user data

    static Text PushToken() { return pushToken; }

    void onRegisteredForPushNotifications(Text token);
    void onFailedToRegisteredForPushNotifications(Text error);
    void onStartLocalNotificationsReceived(Text userInfo) { TellLocal("onStartLocal", userInfo, "START"); }
    void onPauseLocalNotificationsReceived(Text userInfo) { TellLocal("onPauseLocal", userInfo, "BACKGROUND"); }
    void onLocalNotificationsReceived(Text userInfo) { TellLocal("onLocal", userInfo, "NORMAL"); }
    void onStartPushNotificationsReceived(Text payload) { TellPush(payload, "START"); }
    void onPausePushNotificationsReceived(Text payload) { TellPush(payload, "BACKGROUND"); }
    void onPushNotificationsReceived(Text payload) { TellPush(payload, "NORMAL"); }

    /// Returns an empty object if the text can't be parsed, and null if it is JSON but no object.
    static engine::Json ParseUserInfo(Text userInfo);

private:
    static void TellLocal(Text message, Text userInfo, Text when);
    static void TellPush(Text payload, Text when);

    static inline std::string pushToken;
};
