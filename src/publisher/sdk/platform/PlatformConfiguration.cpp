/*
 * Fetches configurations and spreads their values over the SDK. The refresh methods hand the work
 * to RemoteConfig if it allows a refresh now, while UpdateConfiguration merges a difference and
 * applies it at once. SetConfiguration is the common step that copies parameters into times,
 * logging, ad rules and switches, and passes the news on to cross-promotion and ads. It runs again
 * for every new configuration, so most readers keep the earlier value when a parameter is missing.
 */
#include "PlatformHubrex.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Text.h"
#include "publisher/ads/AdServices.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/PlistLocalConfig.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/crosspromo/CrossPromoServices.h"
#include "publisher/sdk/console/Console.h"

using engine::Preferences;
using HX::Utils::StringUtils;
using TXSDK::Params::ParameterKeys;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace
{
/// A missing parameter leaves the target unchanged; one that is no number sets the default.
void ReadTime(const char* key, float& target, float otherwise)
{
    if (const std::string text = HubrexBase::GetRemoteParameter(key); !text.empty())
        target = engine::ParseFloat(text).value_or(otherwise);
}

/// Accepts "TRUE" and "FALSE" in any case; anything else leaves the target unchanged.
void ReadSwitch(const char* key, bool& target)
{
    const std::string text = engine::Upper(HubrexBase::GetRemoteParameter(key));
    if (text == "TRUE" || text == "FALSE")
        target = text == "TRUE";
}

}

void PlatformHubrex::RefreshConfig()
{
    if (RemoteConfig::Instance().CanRefreshConfig())
        RemoteConfig::Instance().InitLoadXml();
}

void PlatformHubrex::RefreshConfigFrom(const std::string& configUrl)
{
    if (RemoteConfig::Instance().CanRefreshConfig())
        RemoteConfig::Instance().InitLoadXmlFromUrl(configUrl);
}

void PlatformHubrex::RefreshConfigWith(const Dictionary& config)
{
    // The caller brings the parameters itself, so nothing is loaded, but the same limit on
    // refreshes applies.
    if (RemoteConfig::Instance().CanRefreshConfig())
        RemoteConfig::Instance().ApplyConfig(config);
}

void PlatformHubrex::UpdateConfiguration(const Dictionary& diff)
{
    TXLogger::Info("UpdateConfiguration");
    // The difference has to be merged first, because SetConfiguration reads the merged parameters.
    // Unlike the refreshes, this doesn't ask CanRefreshConfig.
    RemoteConfig::Instance().UpdateConfigWithDiff(diff);
    SetConfiguration();
    ConfigurationWasChangedEvent.Raise();
}

bool PlatformHubrex::DoIHaveNewestVersion() const
{
    // An equal version counts as newest, and so does one higher than that of the store.
    return PlistLocalConfig::Instance().ActualAppVersion >= RemoteConfig::Instance().ActualVersionOnAppstore;
}

void PlatformHubrex::SetConfiguration()
{
    // Without a remote id the one from the local settings stays in force.
    if (const std::string id = HubrexBase::GetRemoteParameter("HX_APP_appId"); !id.empty())
        PlistLocalConfig::Instance().AppID = id;
    crossPromo->SetConfiguration();
    SetTimes();
    SetLog();
    SetAdRules();
    SetFunctionality();
    // Comes after SetAdRules and SetFunctionality, so the new rules and switches are already
    // stored when ads are told to update.
    ads->SetConfiguration();
    LoadNotificationsFromServer();
}

/// "disable_backup_xml" has the opposite meaning: FALSE disables the backup server.
bool PlatformHubrex::CanUseBackupXmlServer() const { return engine::Upper(HubrexBase::GetLocalParameter("disable_backup_xml")) != "FALSE"; }

std::string PlatformHubrex::GetBackupXmlServer() const
{
    const std::string server(engine::Trim(HubrexBase::GetLocalParameter("backup_ftp_url")));
    // The default is returned as it stands, so it has to end with a slash itself. Other values get
    // one if needed: "files/xml" becomes "files/xml/", and "files/xml/" stays.
    if (server.empty())
        return TXSDK::Params::ParameterValues::FtpUrlDefault;
    return server.ends_with('/') ? server : server + "/";
}

void PlatformHubrex::SetTimes()
{
    // With "45" the delay becomes 45, with "soon" it becomes 30, and without the parameter it
    // keeps what an earlier configuration set.
    ReadTime("HX_BACKGROUND_AD_DELAY", hxBackgroundDelayAd, 30);
    ReadTime("HX_CONFIG_REFRESH_DELAY", configRefreshDelay, 10);
}

void PlatformHubrex::SetLog()
{
    // There are three cases: TRUE and FALSE switch the log, and anything else, including a missing
    // parameter, leaves it as it was.
    const std::string debug = engine::Upper(HubrexBase::GetRemoteParameter(ParameterKeys::HX_DEBUG_ON));
    if (debug == "TRUE")
    {
        TXLogger::DEBUG = true;
        TXSDK::Testing::Console::Prepare();
        TXLogger::Info("Config enabling DEBUG log, remote parameter is TRUE");
    }
    else if (debug == "FALSE")
    {
        // Written before the switch, while the log still has its earlier setting.
        TXLogger::Warning("Config disabling DEBUG log");
        TXLogger::DEBUG = false;
    }
    if (const auto level = engine::Parse<HXLogLevel>(HubrexBase::GetParameter(ParameterKeys::HX_LOG_LEVEL), true))
    {
        TXLogger::Info("LogLevel [HX_LOG_LEVEL] is : " + engine::NameOf(*level), HXLogLevel::HIGHEST);
        TXLogger::LogLevel = *level;
    }
}

void PlatformHubrex::SetAdRules()
{
    RemoteConfig& config = RemoteConfig::Instance();
    const Dictionary& remote = config.RemoteParameters;
    // Tests for presence and not for content, so an empty description also replaces the old one.
    if (remote.contains("UPDATE_DESCRIPTION"))
        config.UpdateString = remote.at("UPDATE_DESCRIPTION");
    // A missing or unreadable value gives no result, and value_or then writes the target's own
    // value back.
    const auto read = [&](auto parse, const char* key, auto& target) { target = parse(remote, key).value_or(target); };
    read(StringUtils::TryParseBool, "DOUBLE_ADS", config.DoubleAdsOn);
    read(StringUtils::TryParseBool, "HX_NO_ADS_IN_FIRST_RUN", config.NoAdsInFirstSession);
    read(StringUtils::TryParseFloat, "DELAY_BETWEEN_ADS", config.DelayBetweenAds);
    read(StringUtils::TryParseFloat, "DELAY_BEFORE_FIRST_AD_IN_FIRST_SESSION", config.DelayBeforeFirstAdInFirstSession);
    read(StringUtils::TryParseFloat, "HX_DELAY_BEFORE_FIRST_AD", config.DelayBeforeFirstAd);

    const std::string version = StringUtils::GetString(remote, "ACTUAL_VERSION_ON_APPSTORE");
    if (version.empty())
        return;
    // Compares with the text saved by an earlier run, so the time and the popup counter are reset
    // once per announced version and not at each start. The comparison is of plain text: "1.2" and
    // "1.2.0" count as different.
    if (version != Preferences().Text("actualVersionOnAppstore"))
    {
        config.TimeOfChangeVersion = engine::DateTime::Now();
        Preferences().SetText("actualVersionOnAppstore", version);
        Preferences().SetInt("updatePopupCounter", 0);
    }
    TXLogger::Info("ACTUAL_VERSION_ON_APPSTORE with tempString=" + version);
    // An unreadable version keeps the previous number, though its text has been saved above.
    config.ActualVersionOnAppstore = VersionNumber::Parse(version).value_or(config.ActualVersionOnAppstore);
}

void PlatformHubrex::SetFunctionality()
{
    using enum HXFunctionality;
    // Order matters, since two keys set interactive_icons and the later one wins. ENABLE_ICONS =
    // TRUE with ENABLE_INTERACTIVE_ICONS = FALSE turns it off; if the second key is missing, the
    // first decides.
    static constexpr std::pair<const char*, HXFunctionality> switches[] = {
        {"ENABLE_ICONS", interactive_icons},
        {"ENABLE_VIDEO", videos},
        {"ENABLE_INTERACTIVE_ICONS", interactive_icons},
        {"ENABLE_OFFER_WALLS", offer_walls},
        {"ENABLE_INTERESTITIALS", interestitials},
        {"ENABLE_MORE_GAMES", more_games},
        {"ENABLE_BANNERS", banners},
        {"ENABLE_GAME_CENTER", game_center},
    };
    for (const auto& [key, functionality] : switches)
        ReadSwitch(key, functionalityMatrix[int(functionality)]);
}
