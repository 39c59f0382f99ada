/*
 * Turns the text of remote parameters into bools, numbers and lists of numbers. The typed readers
 * go through GetRemoteParameter, which passes the name held by a RemoteKey to Hubrex, and then
 * decide for themselves when the caller's default applies. The table in Describe holds the texts
 * of the enum values, which serve as keys.
 */
#include "HubrexUtil.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "sdk/facade/Hubrex.h"

void Describe(engine::Names<RemoteParamName>& names)
{
    using enum RemoteParamName;
    // Changing a text here changes the key that is looked up, though the code still compiles. A
    // value added to the enum needs its entry here as well.
    names.Add("MODE_POPUP_INTERVAL", MODE_POPUP_INTERVAL)
        .Add("GAME_PROTECTION_POPUP_INTERVAL", GAME_PROTECTION_POPUP_INTERVAL)
        .Add("CRASH_AD_POPUP_INTERVAL", CRASH_AD_POPUP_INTERVAL)
        .Add("END_GAME_AD_INTERVAL", END_GAME_AD_INTERVAL)
        .Add("DISABLE_CONFIG_GESTURE", DISABLE_CONFIG_GESTURE)
        .Add("ENABLE_FPS", ENABLE_FPS)
        .Add("PERFORMANCE_CLASS_REDEFINE", PERFORMANCE_CLASS_REDEFINE)
        .Add("DISABLE_CURRENCY_CRASH_POPUP", DISABLE_CURRENCY_CRASH_POPUP)
        .Add("VIDEO_AD_ITEM_COUNT_", VIDEO_AD_ITEM_COUNT_)
        .Add("AD_ICON_BANNER_REPLACE_INTERVAL", AD_ICON_BANNER_REPLACE_INTERVAL)
        .Add("STARTING_CURRENCY_COUNT", STARTING_CURRENCY_COUNT)
        .Add("CONTINUE_TIME_INCREASE", CONTINUE_TIME_INCREASE)
        .Add("HX_INTERACTIVE_ICON_KILL", HX_INTERACTIVE_ICON_KILL)
        .Add("GAME_CONFIG_TIME_LIMIT_MULTIPLAYER", GAME_CONFIG_TIME_LIMIT_MULTIPLAYER)
        .Add("CRASH_CONTINUE_TIME_BONUS", CRASH_CONTINUE_TIME_BONUS)
        .Add("FIRST_START_MENUS_SKIP", FIRST_START_MENUS_SKIP)
        .Add("GAME_MODE_BUTTONS_ORDER", GAME_MODE_BUTTONS_ORDER)
        .Add("ENABLE_TIME_REWIND", ENABLE_TIME_REWIND)
        .Add("RATE_THIS_APP_FROM_BACKGROUND_INTERVAL", RATE_THIS_APP_FROM_BACKGROUND_INTERVAL)
        .Add("DISPLAY_BUILD_INFO", DISPLAY_BUILD_INFO)
        .Add("ENABLE_DEFAULT_BACKGROUND_BEHAVIOUR", ENABLE_DEFAULT_BACKGROUND_BEHAVIOUR)
        .Add("POPUP_TIME_LIMIT", POPUP_TIME_LIMIT)
        .Add("CASHPLAY_MIN_CRASH_PENALTY", CASHPLAY_MIN_CRASH_PENALTY)
        .Add("FREE_DRIVE_AUTO_ADVERT_INTERVAL", FREE_DRIVE_AUTO_ADVERT_INTERVAL)
        .Add("VIDEO_AD_CURRENCY_REWARD", VIDEO_AD_CURRENCY_REWARD)
        .Add("REWARD_FACEBOOK", REWARD_FACEBOOK)
        .Add("REWARD_TWITTER", REWARD_TWITTER)
        .Add("REWARD_RATE_ME", REWARD_RATE_ME)
        .Add("END_GAME_BUY_NEXT_VEHICLE_POPUP_INTERVAL", END_GAME_BUY_NEXT_VEHICLE_POPUP_INTERVAL)
        .Add("ENABLE_VARIANTS", ENABLE_VARIANTS)
        .Add("SET_MENU_VARIANT", SET_MENU_VARIANT)
        .Add("SET_GAME_VARIANT", SET_GAME_VARIANT)
        .Add("SET_COMMON_VARIANT", SET_COMMON_VARIANT);
}

std::string HubrexUtil::GetRemoteParameter(const RemoteKey& key) { return Hubrex::GetRemoteParameter(key.name); }

bool HubrexUtil::GetRemoteParamBool(const RemoteKey& key, bool defaultValue)
{
    // Only an empty value gives the default. Any other text is compared, so "1" gives false even
    // when the default is true.
    const std::string value = GetRemoteParameter(key);
    return value.empty() ? defaultValue : engine::EqualIgnoringCase(value, "true");
}

int HubrexUtil::GetRemoteParameterInt(const RemoteKey& key, int defaultValue)
{
    // A text that ParseInt can't read gives the default, unlike in GetRemoteParamBool, where it
    // means false.
    return engine::ParseInt(GetRemoteParameter(key)).value_or(defaultValue);
}

float HubrexUtil::GetRemoteParameterFloat(const RemoteKey& key, float defaultValue)
{
    return engine::ParseFloat(GetRemoteParameter(key)).value_or(defaultValue);
}

std::optional<std::vector<int>> HubrexUtil::GetRemoteParamIntArray(const RemoteKey& key)
{
    const std::string value = GetRemoteParameter(key);
    // A missing list is kept apart from one without numbers: empty text gives nullopt, while "a;b"
    // gives an empty vector, which a caller's value_or doesn't replace.
    if (value.empty())
        return std::nullopt;
    std::vector<int> numbers;
    // Since pieces can drop out, positions may shift: "3;x;7" gives 3 and 7, with 7 at index 1.
    for (const std::string_view piece : engine::Split(value, ';'))
        if (const std::optional<int> number = engine::ParseInt(piece))
            numbers.push_back(*number);
    return numbers;
}
