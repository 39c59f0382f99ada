/*
 * Reads the app's local property list, checks the settings that the SDK requires and passes the
 * configuration's address on to RemoteConfig. LoadAndParsePlist is the full path: LoadPlist turns
 * the XML into a dictionary, then ParsePlist checks it and applies the settings, and a failed
 * check makes the application quit. Separately, testers can store a replacement address in the
 * preferences, which TakeStartConfigForTest hands out at a start.
 */
#include "PlistLocalConfig.h"

#include "Params.h"
#include "RemoteConfig.h"
#include "base/util/TXLogger.h"
#include "engine/data/DateTime.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/ParseError.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Xml.h"
#include "engine/object/World.h"

using HX::Utils::StringUtils;
using TXSDK::Params::ParameterKeys;
using TXSDK::Params::PrefStoreKeys;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace
{
constexpr const char* everyStart = PrefStoreKeys::HX_NEW_START_CNF_FOR_TEST;
constexpr const char* singleStart = PrefStoreKeys::HX_NEW_SINGLE_START_CNF_FOR_TEST;

std::string TimeSince(const engine::DateTime& start) { return engine::ToText((engine::DateTime::Now() - start).Seconds()) + "s."; }

/// Nested lists aren't read: their value is empty.
std::string ValueText(const engine::XmlNode& node)
{
    // An empty text still fills the place of the value, so a nested list doesn't shift the pairs
    // that follow it.
    if (node.name == "dict" || node.name == "array")
        return {};
    // A property list writes booleans as empty elements such as <true/>, so the element's name is
    // the value.
    return node.name == "true" || node.name == "false" ? node.name : node.InnerText();
}

bool Complain(std::string_view what, const char* key)
{
    // The result is false so that ParsePlist can log the problem and fail in one statement.
    engine::Log().Error("PlistLocalConfig : ERROR! Missing key" + std::string(what) + ": '" + key + "'!!!");
    return false;
}
}

PlistLocalConfig& PlistLocalConfig::Instance() { return engine::World::Current().Get<PlistLocalConfig>(); }

std::optional<PlistLocalConfig::Dictionary> PlistLocalConfig::LoadPlist(std::string_view plistText)
{
    const engine::DateTime start = engine::DateTime::Now();
    TXLogger::Info("PlistLocalConfig : LoadPlist");
    engine::ParseError error;
    const std::optional<engine::XmlNode> document = engine::XmlNode::Parse(plistText, &error);
    if (!document)
    {
        engine::Log().Error("The local property list can't be read: " + error.Text());
        return std::nullopt;
    }
    const engine::XmlNode* plist = document->Child("plist");
    const engine::XmlNode* dict = plist ? plist->Child("dict") : nullptr;
    if (!dict)
        return std::nullopt;
    // Text between the elements, such as line breaks, is also among the children. Without it, keys
    // are at even positions and their values at odd ones.
    std::vector<const engine::XmlNode*> nodes;
    for (const engine::XmlNode& node : dict->children)
        if (node.kind == engine::XmlNode::Kind::Element)
            nodes.push_back(&node);
    Dictionary entries;
    // The condition keeps i + 1 in range and also holds for an empty list, where size() - 1 would
    // wrap around. With five elements, the pairs are 0 and 1, then 2 and 3; the last key has no
    // value and is dropped.
    for (std::size_t i = 0; i + 1 < nodes.size(); i += 2)
        if (!entries.try_emplace(nodes[i]->InnerText(), ValueText(*nodes[i + 1])).second)
            engine::Log().Warning("The local property list has '" + nodes[i]->InnerText() + "' twice; the first one counts");
    TXLogger::Info("PlistLocalConfig : Loaded plist in: " + TimeSince(start));
    return entries;
}

bool PlistLocalConfig::ParsePlist(const Dictionary& plist)
{
    const engine::DateTime start = engine::DateTime::Now();
    TXLogger::Info("PARSE PLIST", HXLogLevel::HIGHEST);
    // The log settings come before the required keys, so they stay in effect even if a check below
    // fails. A missing or invalid level leaves the current one unchanged.
    if (const auto level = StringUtils::TryParseEnum<HXLogLevel>(plist, ParameterKeys::HX_LOG_LEVEL))
        TXLogger::LogLevel = *level;
    TXLogger::Info("LogLevel is: " + engine::NameOf(TXLogger::LogLevel), HXLogLevel::HIGHEST);
    TXLogger::Info("Actual APP version: " + ActualAppVersion.Text());
    const std::optional<bool> debug = StringUtils::TryParseBool(plist, ParameterKeys::HX_DEBUG_ON);
    if (!debug)
        engine::Log().Warning("PlistLocalConfig : Missing key or invalid value: 'HX_DEBUG_ON'!!!");
    TXLogger::DEBUG = debug.value_or(false);

    // This value and the update interval are only checked for being readable. Neither is stored
    // here; callers find them in the dictionary.
    if (!StringUtils::TryParseBool(plist, ParameterKeys::IsLandscape))
        return Complain(" or invalid value", ParameterKeys::IsLandscape);
    if (!StringUtils::TryParseFloat(plist, ParameterKeys::XmlUpdateInterval_hours))
        return Complain(" or invalid value", ParameterKeys::XmlUpdateInterval_hours);
    for (const char* key : {ParameterKeys::AppId, ParameterKeys::XmlUrl})
        if (!plist.contains(key))
            return Complain(" in plist", key);
    // The members are set after the last check, so a failed list leaves the previous id and
    // address in place.
    AppID = plist.at(ParameterKeys::AppId);
    XmlUrl = plist.at(ParameterKeys::XmlUrl);
    RemoteConfig::Instance().XmlUrl = XmlUrl;
    TXLogger::Info("Parsed plist/local config SUCCESSFULLY in: " + TimeSince(start));
    return true;
}

PlistLocalConfig::Dictionary PlistLocalConfig::LoadAndParsePlist(std::string_view plistText)
{
    const engine::DateTime start = engine::DateTime::Now();
    // A list that can't be read becomes an empty dictionary. ParsePlist then fails at the first
    // required key, so both kinds of error end in the same branch.
    const Dictionary plist = LoadPlist(plistText).value_or(Dictionary());
    if (!ParsePlist(plist))
    {
        engine::Log().Error("ERROR WHILE PARSING PLIST!!!");
        engine::Log().Error("Application QUIT!");
        engine::World::Current().Quit();
    }
    for (const auto& [key, value] : plist)
        TXLogger::Info("Local config: " + key); // a value may be a secret
    TXLogger::Info("Loaded and parsed plist in: " + TimeSince(start));
    return plist;
}

void PlistLocalConfig::SetNewStartConfigForTest(bool onlyOnce, const std::string& configName)
{
    // The two keys are independent: setting one address doesn't remove the other.
    engine::Preferences().SetText(onlyOnce ? singleStart : everyStart, configName);
}

void PlistLocalConfig::CancelNewStartConfigForTest()
{
    engine::Preferences().Delete(singleStart);
    engine::Preferences().Delete(everyStart);
}

std::optional<std::string> PlistLocalConfig::TakeStartConfigForTest()
{
    // The order gives the address for a single start priority. If both are set, the first call
    // returns the single one and deletes it, and the next call returns the one for every start.
    for (const char* key : {singleStart, everyStart})
        if (engine::Preferences().Has(key))
        {
            // The text is read before the deletion, which would otherwise lose a single address.
            // If the lasting address was found, there is no single one left to delete, and the
            // lasting one remains.
            const std::string address = engine::Preferences().Text(key);
            engine::Preferences().Delete(singleStart);
            return address;
        }
    return std::nullopt;
}
