/*
 * Keeps two tables for this device: the games that the server reports as installed, and the
 * schemes that open games. Creation, a changed configuration and ready consents all lead to
 * UpdateServerAddress, which starts the requests only with a server address and consent. Separate
 * routines fetch the tables and report through Finish, which raises the event once both are done.
 * The last good list of games is stored in the preferences and serves until a new answer arrives.
 * A third routine registers the installation of this game and notes which server accepted it.
 */
#include "HXIOSApplicationInfo.h"

#include "base/util/TXLogger.h"
#include "engine/data/Digest.h"
#include "engine/data/Json.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Text.h"
#include "engine/net/Download.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/World.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/Params.h"
#include "publisher/common/XmlLoader.h"
#include "publisher/common/support/HXNativeUtils.h"
#include "publisher/common/support/NorvelExtension.h"

#include <algorithm>
#include <numeric>

using engine::Preferences;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace
{
const engine::Registered<HXIOSApplicationInfo> registered;

// Holds the server's raw answer, so it goes through ParseAppList again when it is loaded.
constexpr const char* lastAppInfoPref = "HX_LastInstallList";
constexpr const char* wasRegisteredPref = "HX_WasInstallationRegistered";
constexpr const char* registeredServerPref = "HX_InstallationServer"; ///< the server that was told of this installation

bool IsAllowed()
{
    // Without a consent manager the answer is no, and no request goes out.
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    return consents && consents->HasConsent(ConsentManager::ConsentType::analytics);
}

std::string DeviceUID() { return engine::Md5(HXNativeUtils::GetAdvertisingId()); }
/// Proves that a request comes from the SDK.
std::string Token(const std::string& text) { return engine::Md5(HubrexBase::GetLocalParameter("app_info_salt") + text); }

void LogError(const char* what, const engine::HttpRequest& request)
{
    if (!request.Error().empty())
        TXLogger::Info(what + request.Error());
}

std::shared_ptr<engine::HttpRequest> Ask(const std::string& address)
{
    // The address is logged without its parameters, since those can carry the device's hash and
    // the token.
    TXLogger::Info(")))MakeRequest: " + std::string(XmlLoader::DeleteUrlParameters(address)));
    return engine::Download(address, engine::DownloadKind::Text, XmlLoader::Timeout());
}
}

std::optional<std::vector<std::string>> ParseAppList(const std::string& body)
{
    if (body.empty())
        return std::nullopt;
    const engine::Json answer = engine::Json::Parse(body);
    const engine::Json& apps = answer["Data"]["As"];
    const bool isSuccess = answer["Ss"] == engine::Json(true);
    if (!isSuccess || apps.IsMissing())
        TXLogger::Info(isSuccess ? "No As found" : "Ss not parsed");
    // A single entry that isn't a text spoils the whole list. An empty array passes, though: it
    // means that the player has none of the games and replaces the old list, whereas none makes
    // ReadInstalledApps keep it.
    if (!isSuccess || !apps.IsArray() || !std::ranges::all_of(apps.AllItems(), &engine::Json::IsText))
        return std::nullopt;
    std::vector<std::string> ids;
    for (const engine::Json& id : apps.AllItems())
        ids.push_back(id.Text());
    return ids;
}

std::map<std::string, std::string> ParseSchemes(const std::string& text)
{
    std::map<std::string, std::string> schemes;
    // Empty fields are dropped before the count, so "10,,foo" is accepted, while "10" and
    // "10,foo,x" are skipped. Of "10,foo" and "10,bar" the first stays, as try_emplace doesn't
    // overwrite.
    for (const std::string_view line : engine::Split(text, '\n'))
        if (const std::vector<std::string> fields = NorvelExtension::StringExtensions::SplitWithoutEmpty(std::string(line), ',');
            fields.size() == 2)
            schemes.try_emplace(fields[0], fields[1]);
    return schemes;
}

void HXIOSApplicationInfo::OnCreate()
{
    TXLogger::Info("Start Application Info Initialization");
    // The address and the consent may both arrive after creation, so either event runs the whole
    // update again.
    On(PlatformBase::ConfigurationWasChangedEvent, &HXIOSApplicationInfo::UpdateServerAddress);
    if (const engine::Handle<ConsentManager> consents = ConsentManager::Instance())
        On(consents->ConsentsReadyEvent, &HXIOSApplicationInfo::UpdateServerAddress);
    UpdateServerAddress();
}

bool HXIOSApplicationInfo::RegisteredAppsUpdated()
{
    const engine::Handle<HXIOSApplicationInfo> info = engine::World::Current().Find<HXIOSApplicationInfo>();
    // Without the component no answer will come, so the result is true then and nobody waits for
    // one.
    return !info || (info->registeredAppsUpdated && info->schemeTranslationUpdated);
}

bool HXIOSApplicationInfo::AppIsInstalled(const std::string& appId)
{
    TXLogger::Info("HXIOSApplicationInfo : IS APP INSTALLED: " + appId, HXLogLevel::LOW);
    const engine::Handle<HXIOSApplicationInfo> info = engine::World::Current().Find<HXIOSApplicationInfo>();
    if (!info)
        return false;
    const std::string own = HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId);
    if (TXLogger::DEBUG)
        TXLogger::Info(std::accumulate(info->installedApps.begin(), info->installedApps.end(), own,
                                       [](const std::string& all, const std::string& app) { return all + ", " + app; }),
                       HXLogLevel::LOW);
    // The running game's own id counts as installed, which keeps it from being promoted inside
    // itself.
    return appId == own || std::ranges::find(info->installedApps, appId) != info->installedApps.end();
}

std::string HXIOSApplicationInfo::TranslateAppIdToScheme(const std::string& appId)
{
    const engine::Handle<HXIOSApplicationInfo> info = engine::World::Current().Find<HXIOSApplicationInfo>();
    // Without the component this iterator is never compared, because the test of info in the next
    // statement fails first.
    const auto scheme = info ? info->schemeTranslator.find(appId) : std::map<std::string, std::string>::iterator();
    return info && scheme != info->schemeTranslator.end() ? scheme->second : "";
}

void HXIOSApplicationInfo::UpdateServerAddress()
{
    serverAddress = HubrexBase::GetParameter("app_info_server");
    schemeAddress = HubrexBase::GetParameter("HX_SCHEME_TRANSLATION");
    // The stored answer bridges the time until the server replies. It is loaded only into an empty
    // list, so it can't replace games that the server has named since.
    if (installedApps.empty() && IsAllowed())
        installedApps = ParseAppList(Preferences().Text(lastAppInfoPref)).value_or(std::vector<std::string>());
    if (serverAddress.empty())
        TXLogger::Info("Set 'app_info_server' in plist to be able to detect installed apps");
    // If there is nothing to ask, both flags turn true at once and no event is raised, so waiting
    // code can't rely on the event alone.
    registeredAppsUpdated = schemeTranslationUpdated = serverAddress.empty() || !IsAllowed(); // otherwise the first ad would wait forever
    if (registeredAppsUpdated)
        return;
    UpdateInstalledApps();
    // One successful registration is enough, but only for the same server: another address in the
    // configuration leads to a new one.
    if (Preferences().Int(wasRegisteredPref) != 0 && Preferences().Text(registeredServerPref) == serverAddress)
        return;
    TXLogger::Info("HXIOSApplicationInfo :: UpdateServerAddress :: RegisterAppInstallation");
    StartRoutine(RegisterAppInstallation(), "register");
}

void HXIOSApplicationInfo::UpdateRegisteredApps()
{
    const engine::Handle<HXIOSApplicationInfo> info = engine::World::Current().Find<HXIOSApplicationInfo>();
    // The same two conditions as in UpdateServerAddress; otherwise a request could go out without
    // consent or to an empty address.
    if (info && !info->serverAddress.empty() && IsAllowed())
        info->UpdateInstalledApps();
}

void HXIOSApplicationInfo::UpdateInstalledApps()
{
    TXLogger::Info("HXIOSApplicationInfo : UpdateInstalledApps");
    // Reset before the routines start: without a scheme address, ReadSchemes finishes without
    // waiting for an answer, and a later reset could wipe out its result.
    registeredAppsUpdated = schemeTranslationUpdated = false;
    StartRoutine(ReadInstalledApps(), "apps");
    StartRoutine(ReadSchemes(), "schemes");
}

engine::Routine HXIOSApplicationInfo::ReadInstalledApps()
{
    const std::string device = DeviceUID();
    const std::shared_ptr<engine::HttpRequest> request = Ask(serverAddress + "/cpdev/read?D=" + device + "&r=" + Token(device + "_"));
    co_await engine::Answer(request);
    TXLogger::Info("HXIOSApplicationInfo : GetAppsRequestCallback");
    LogError("WWW error: ", *request);
    const std::string body = request->ShortText();
    // A failed or damaged answer leaves both the list and its stored copy as they were.
    if (const std::optional<std::vector<std::string>> apps = ParseAppList(body))
    {
        installedApps = *apps;
        Preferences().SetText(lastAppInfoPref, body);
    }
    // Reached after a failure too, or those waiting for the flags would wait forever.
    Finish(registeredAppsUpdated);
}

engine::Routine HXIOSApplicationInfo::ReadSchemes()
{
    if (!schemeAddress.empty())
    {
        const std::shared_ptr<engine::HttpRequest> request = Ask(schemeAddress);
        co_await engine::Answer(request);
        TXLogger::Info("HXIOSApplicationInfo : GetSchemeTranslationCallback");
        LogError("WWW error: ", *request);
        // An answer without an error replaces the whole table, so one with no valid line empties
        // it.
        if (request->Error().empty())
            schemeTranslator = ParseSchemes(request->ShortText());
    }
    Finish(schemeTranslationUpdated);
}

void HXIOSApplicationInfo::Finish(bool& isUpdated)
{
    // The flag must be set before the test. The first routine to finish finds the other flag still
    // false and raises nothing; the second one raises the event.
    isUpdated = true;
    if (RegisteredAppsUpdated())
        RegisteredAppsUpdatedEvent.Raise();
}

engine::Routine HXIOSApplicationInfo::RegisterAppInstallation()
{
    const std::string device = DeviceUID(), app = HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId);
    const std::shared_ptr<engine::HttpRequest> request =
        Ask(serverAddress + "/cpdev/register?D=" + device + "&A=" + app + "&r=" + Token(device + "_" + app + "_"));
    co_await engine::Answer(request);
    LogError("WWW Register error: ", *request);
    // Unless Ss is true, the preferences stay untouched, so the next UpdateServerAddress tries to
    // register again.
    const bool isRegistered = engine::Json::Parse(request->ShortText())["Ss"] == engine::Json(true);
    TXLogger::Info(isRegistered ? "=== App Registration success" : "=== App Registration failed");
    if (!isRegistered)
        co_return;
    Preferences().SetInt(wasRegisteredPref, 1);
    Preferences().SetText(registeredServerPref, serverAddress);
}
