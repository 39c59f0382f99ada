#pragma once

#include "engine/object/EnumNames.h"

#include <optional>
#include <string>
#include <vector>

/// What the game reads from the downloaded configuration; the name of each is its key.
enum class RemoteParamName
{
    MODE_POPUP_INTERVAL = 0,
    GAME_PROTECTION_POPUP_INTERVAL = 1,
    CRASH_AD_POPUP_INTERVAL = 2,
    END_GAME_AD_INTERVAL = 3,
    DISABLE_CONFIG_GESTURE = 4,
    ENABLE_FPS = 5,
    PERFORMANCE_CLASS_REDEFINE = 6,
    DISABLE_CURRENCY_CRASH_POPUP = 7,
    VIDEO_AD_ITEM_COUNT_ = 8, ///< followed by an item's number
    AD_ICON_BANNER_REPLACE_INTERVAL = 9,
    STARTING_CURRENCY_COUNT = 10,
    CONTINUE_TIME_INCREASE = 12,
    HX_INTERACTIVE_ICON_KILL = 13,
    GAME_CONFIG_TIME_LIMIT_MULTIPLAYER = 14,
    CRASH_CONTINUE_TIME_BONUS = 15,
    FIRST_START_MENUS_SKIP = 16,
    GAME_MODE_BUTTONS_ORDER = 17,
    ENABLE_TIME_REWIND = 18,
    RATE_THIS_APP_FROM_BACKGROUND_INTERVAL = 19,
    DISPLAY_BUILD_INFO = 20,
    ENABLE_DEFAULT_BACKGROUND_BEHAVIOUR = 21,
    POPUP_TIME_LIMIT = 22,
    CASHPLAY_MIN_CRASH_PENALTY = 23,
    FREE_DRIVE_AUTO_ADVERT_INTERVAL = 24,
    VIDEO_AD_CURRENCY_REWARD = 25,
    REWARD_FACEBOOK = 26,
    REWARD_TWITTER = 27,
    REWARD_RATE_ME = 28,
    END_GAME_BUY_NEXT_VEHICLE_POPUP_INTERVAL = 29,
    ENABLE_VARIANTS = 30,
    SET_MENU_VARIANT = 31,
    SET_GAME_VARIANT = 32,
    SET_COMMON_VARIANT = 33,
};
void Describe(engine::Names<RemoteParamName>& names);

/// Names a remote parameter: a RemoteParamName, or a text.
struct RemoteKey
{
    std::string name;
    RemoteKey(RemoteParamName name) : name(engine::NameOf(name)) {}
    RemoteKey(std::string name) : name(std::move(name)) {}
    RemoteKey(const char* name) : name(name) {}
};

/// The downloaded configuration as values. What is missing or no such value gives the default.
class HubrexUtil
{
public:
    static std::string GetRemoteParameter(const RemoteKey& key);
    /// "true" in any letter case; every other text means false.
    static bool GetRemoteParamBool(const RemoteKey& key, bool defaultValue = false);
    static int GetRemoteParameterInt(const RemoteKey& key, int defaultValue);
    static float GetRemoteParameterFloat(const RemoteKey& key, float defaultValue);
    /// From "3;5;7"; pieces that are no numbers are left out. None when the parameter is missing.
    static std::optional<std::vector<int>> GetRemoteParamIntArray(const RemoteKey& key);
};
