/*
 * Downloads configuration files, with a copy on disk as the fallback. LoadXml starts the routine
 * Load, which waits for the server up to the time limit. A readable answer is saved by KeepCopy
 * and handed out through XmlLoadEvent; otherwise ReadCopy tries the last saved copy. So each load
 * that runs to its end raises either XmlLoadEvent or XmlLoadFailEvent, while the download events
 * only tell how the server did.
 */
#include "XmlLoader.h"

#include "FlatXml.h"
#include "HubrexBase.h"
#include "base/util/TXLogger.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/ParseError.h"
#include "engine/data/Path.h"
#include "engine/data/Text.h"
#include "engine/data/Xml.h"
#include "engine/net/AnswerWithin.h"
#include "engine/net/HttpClient.h"
#include "engine/object/World.h"

using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

engine::Handle<XmlLoader> XmlLoader::Instance() { return engine::World::Current().Find<XmlLoader>(); }

std::string XmlLoader::GetXmlDirectoryPath()
{
    const std::string path = engine::JoinPath(engine::Files().persistentData, "HXXmls");
    engine::CreateFolder(path);
    return path;
}

std::string_view XmlLoader::DeleteUrlParameters(std::string_view url)
{
    const std::size_t query = url.find('?');
    // Without a question mark, substr takes the whole text. An address that starts with one is
    // kept whole, as nothing would be left of it.
    return query == 0 ? url : url.substr(0, query);
}

// The address without scheme and parameters becomes a path below the folder: "host/a.xml?v=2" is
// kept as "host/a.xml", so addresses that differ only in parameters share one copy. Without a
// result, KeepCopy saves nothing and ReadCopy reports a failure.
std::optional<std::string> XmlLoader::CachePath(std::string_view url)
{
    url = DeleteUrlParameters(url);
    const std::size_t scheme = url.find("://");
    return engine::PathInside(GetXmlDirectoryPath(), scheme == url.npos ? url : url.substr(scheme + 3));
}

// Asks for the local parameter again on each call until it is a number, then keeps that; before
// that, the member's earlier value applies.
float XmlLoader::GetTimeout()
{
    if (!timeoutFromPlist)
        if (const std::optional<float> limit = engine::ParseFloat(HubrexBase::GetLocalParameter("timeout")))
        {
            timeout = *limit;
            timeoutFromPlist = true;
        }
    return timeout;
}

float XmlLoader::Timeout()
{
    const engine::Handle<XmlLoader> loader = Instance();
    // Applies when the world has no loader.
    return loader ? loader->GetTimeout() : 10;
}

void XmlLoader::LoadXml(std::string url)
{
    TXLogger::Info("Start loading XML from url: " + url);
    StartRoutine(Load(std::move(url)), "load");
}

// The address is taken by value, because the routine goes on after its caller has returned.
engine::Routine XmlLoader::Load(std::string url)
{
    TXLogger::Info("LoadXmlFromServer Tasklet - url: " + url);
    const std::shared_ptr<engine::HttpRequest> request = engine::Http().Get(url);
    const float limit = GetTimeout();
    TXLogger::Info("Start XmlTimeout Tasklet: " + engine::ToText(limit), HXLogLevel::LOW);
    co_await engine::AnswerWithin(request, limit);
    if (!request->IsDone())
    {
        TXLogger::Warning("XmlTimeout: DISPOSO XMLO");
        TXLogger::Warning("XML TIMEOUT " + engine::ToText(limit) + " we are deeply sorry, so sorry");
        // Gives up the request, so a late answer is no longer used; the copy decides.
        request->Cancel();
        co_return ReadCopy(url);
    }
    TXLogger::Info("XmlTimeout Tasklet - finished OK.", HXLogLevel::LOW);
    TXLogger::Info("Xml file retrieved: ", HXLogLevel::LOW);
    if (!request->Error().empty())
    {
        engine::Log().Warning("XmlLoader :: ERROR XML!!! -> done? True, ERROR: " + request->Error() + ", url: " + url);
        engine::Log().Warning(
            "XmlLoader :: Connection problems? Disable the antivirus software and make sure that your Internet connection is working.");
    }
    else if (const std::string text = request->Text(); const std::optional<Dictionary> parameters = ReadXml(text))
    {
        TXLogger::Info("Xml file downloaded SUCCESSFULLY! " + url);
        XmlDownloadSuccessEvent.Raise();
        // Only text that ReadXml has accepted is saved, so a broken answer can't replace a usable
        // copy.
        KeepCopy(url, text);
        co_return XmlLoadEvent.Raise(*parameters);
    }
    // Reached after a network error and also when an answer arrived but couldn't be read.
    XmlDownloadFailEvent.Raise();
    ReadCopy(url);
}

void XmlLoader::KeepCopy(const std::string& url, const std::string& text)
{
    const std::optional<std::string> path = CachePath(url);
    if (!path)
        return;
    TXLogger::Info("WriteAllText in File :: " + *path);
    std::string error;
    const std::string folder = engine::ParentFolder(*path);
    // A failure to save is only logged: the downloaded parameters are still handed out.
    if (!engine::CreateFolder(folder, &error))
        engine::Log().Error("XmlLoader :: IOException: Cannot create: " + folder + ": " + error);
    else if (!engine::WriteFile(*path, text, &error))
        engine::Log().Error("XmlLoader :: ERROR: File.WriteAllText -> method stopped " + error);
}

void XmlLoader::ReadCopy(const std::string& url)
{
    const std::optional<std::string> path = CachePath(url);
    const std::optional<std::string> text = path ? engine::ReadText(*path) : std::nullopt;
    const std::optional<Dictionary> parameters = text ? ReadXml(*text) : std::nullopt;
    // A missing path, a missing file and unreadable contents all end in the same event, with the
    // full address, parameters included.
    if (!parameters)
        return XmlLoadFailEvent.Raise(url);
    TXLogger::Info("LoadXmlFromFile: " + *path);
    XmlLoadEvent.Raise(*parameters);
}

std::optional<XmlLoader::Dictionary> XmlLoader::ReadXml(const std::string& text)
{
    constexpr std::size_t largest = 256 * 1024; // bytes; a larger file would cause a visible hitch
    engine::ParseError error;
    // The size is checked before parsing, since parsing is what would take the time.
    const std::optional<engine::XmlNode> document = text.size() <= largest ? engine::XmlNode::Parse(text, &error) : std::nullopt;
    const engine::XmlNode* config = document ? document->Child("config") : nullptr;
    if (!config)
    {
        const std::string why = text.size() > largest ? "it is too large" : document ? "there is no <config>" : error.Text();
        engine::Log().Error("XmlLoader :: Exception during Read XML From file: " + why);
        return std::nullopt;
    }
    Dictionary parameters = ReadFlatXml(*config, Repeated::FirstCounts);
    // Runs after the elements have been read, and try_emplace leaves their values alone if a name
    // occurs twice.
    for (const engine::XmlNode& node : config->children)
        if (node.kind != engine::XmlNode::Kind::Element)
            parameters.try_emplace(node.name, engine::Trim(node.value)); // the first comment is the parameter "#comment"
    return parameters;
}

namespace
{
const engine::Registered<XmlLoader> registered;
}
