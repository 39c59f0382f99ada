#pragma once

namespace TXSDK
{
struct SDKVersion
{
    static constexpr const char* Version = "2.89.2";
    static constexpr bool IsDevelopment = false;
};

/// Keys and values of the SDK's settings, for all platforms and for the build tools. Not all of them have an effect here.
namespace Params
{
using Text = const char*;

/// Preprocessor symbols.
struct Defines
{
    static constexpr Text HUBREX = "HUBREX";
    static constexpr Text HX_USE_ON_GUI = "HX_USE_ON_GUI";
    static constexpr Text NO_CROSSPROMO = "NO_CROSSPROMO";
    static constexpr Text NO_INTERACTIVE_ICONS = "NO_INTERACTIVE_ICONS";
};

/// Keys of the local property list.
struct ParameterKeys
{
    static constexpr Text HX_DEBUG_LIMIT = "HX_DEBUG_LIMIT";
    static constexpr Text HX_DEBUG_ON = "HX_DEBUG_ON";
    static constexpr Text HX_LOG_LEVEL = "HX_LOG_LEVEL";
    static constexpr Text HX_GPGS_AUTO_LOGIN = "HX_GPGS_AUTO_LOGIN";
    static constexpr Text IsLandscape = "isLandscape";
    static constexpr Text XmlUpdateInterval_hours = "xmlUpdateInterval_hours";
    static constexpr Text AppId = "appId";
    static constexpr Text XmlUrl = "xmlUrl";
    static constexpr Text FtpUrl = "ftp_url";
};

struct ParameterValues
{
    static constexpr Text TRUE = "TRUE";
    static constexpr Text FALSE = "FALSE";
    static constexpr Text IsLandscapeDefault = TRUE;
    static constexpr Text XmlUpdateInterval_hoursDefault = "2";
    static constexpr Text AppIdDefault = "com.tarvexgames.game";
    static constexpr Text XmlUrlDefault = "http://127.0.0.1:8721/configs/main.xml_TEST";
    static constexpr Text FtpUrlDefault = "http://127.0.0.1:8721/configs/";

    /// Where a counter is on the screen.
    struct HX_COUNTER_POS
    {
        static constexpr Text TOP_LEFT = "TLEFT";
        static constexpr Text TOP_CENTER = "TCENTER";
        static constexpr Text TOP_RIGHT = "TRIGHT";
        static constexpr Text MIDDLE_LEFT = "MLEFT";
        static constexpr Text MIDDLE_CENTER = "MCENTER";
        static constexpr Text MIDDLE_RIGHT = "MRIGHT";
        static constexpr Text BOTTOM_LEFT = "BLEFT";
        static constexpr Text BOTTOM_CENTER = "BCENTER";
        static constexpr Text BOTTOM_RIGHT = "BRIGHT";
    };
};

/// Keys of engine::Preferences().
struct PrefStoreKeys
{
    static constexpr Text HXLoadedCampaign = "HXLoadedCampaign"; ///< address of the campaign file, for the testers' editor
    // Configuration addresses that testers have set for every start and for the next one.
    static constexpr Text HX_NEW_START_CNF_FOR_TEST = "HX_NEW_START_CNF_FOR_TEST";
    static constexpr Text HX_NEW_SINGLE_START_CNF_FOR_TEST = "HX_NEW_SINGLE_START_CNF_FOR_TEST";
};

/// Keys of the downloaded configuration.
struct RemoteParameterKeys
{
    static constexpr Text HX_CONSENT_OFF = "HX_CONSENT_OFF";
    static constexpr Text HX_TESTER_GUI_ON = "HX_TESTER_GUI_ON";
    static constexpr Text HX_SHOW_FPS = "HX_SHOW_FPS";
    static constexpr Text HX_FPS_FRQ = "HX_FPS_FRQ";
    static constexpr Text HX_FPS_POS = "HX_FPS_POS";
    static constexpr Text HX_MEM_COUNTER_SHOW = "HX_MEM_COUNTER_SHOW";
    static constexpr Text HX_MEM_COUNTER_POS = "HX_MEM_COUNTER_POS";
    static constexpr Text HX_MG_FIRST_BANNER_ANIM = "HX_MG_FIRST_BANNER_ANIM";
    static constexpr Text HX_GUAC_REPORT_NUMBER_OF_AD = "HX_GUAC_REPORT_NUMBER_OF_AD";
};
}
}
