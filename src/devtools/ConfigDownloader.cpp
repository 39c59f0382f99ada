#include "ConfigDownloader.h"

#include "DownloadText.h"
#include "base/util/TXLogger.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/ParseError.h"
#include "engine/data/Path.h"

using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<ConfigDownloader> registered;

constexpr std::size_t largestFile = 4 * 1024 * 1024;

/// Why a text can't be used; empty when it can.
std::string Fault(const DownloadedText& answer)
{
    return !answer.error.empty() ? "Error: " + answer.error : answer.text.empty() ? "Downloaded config is empty!" : "";
}
}

bool ConfigDownloader::Begin(const std::string& url, const char* what, const char* advice)
{
    if (downloading)
    {
        TXLogger::Info("Can't download " + std::string(what) + ": " + url + ". Already downloading: " + downloadingUrl + advice, this);
        return false;
    }
    downloading = true;
    downloadingUrl = url;
    return true;
}

void ConfigDownloader::DownloadConfig(const std::string& url)
{
    if (!Begin(url, "config", ""))
        return;
    StartRoutine(DownloadText(url, largestConfig, [this, url](const DownloadedText& answer) {
        downloading = false;
        const std::string fault = Fault(answer);
        fault.empty() ? ReadConfig(url, answer.text) : ConfigDownloadFailedEvent.Raise(url, fault);
    }));
}

void ConfigDownloader::ReadConfig(const std::string& url, const std::string& text)
{
    engine::ParseError error;
    const std::optional<engine::XmlNode> document = engine::XmlNode::Parse(text, &error);
    if (document && document->Root())
        ConfigDownloadedEvent.Raise(url, *document);
    else
        ConfigDownloadFailedEvent.Raise(url, "Exception: " + error.Text());
}

void ConfigDownloader::DownloadFile(const std::string& url)
{
    if (!Begin(url, "file/config", ". Please wait."))
        return;
    StartRoutine(DownloadText(url, largestFile, [this, url](const DownloadedText& answer) {
        downloading = false;
        const std::string fault = Fault(answer);
        fault.empty() ? FileDownloadedEvent.Raise(url, answer.text) : FileDownloadFailedEvent.Raise(url, fault);
    }));
}

std::optional<std::string> ConfigDownloader::GetLocalConfigFullPath(const std::string& fileName)
{
    return fileName.empty() ? std::nullopt
                            : engine::PathInside(engine::JoinPath(engine::Files().persistentData, "HXLocalConfigs"), fileName);
}

void ConfigDownloader::SaveConfigToFile(const std::string& fileName, const std::string& xml)
{
    const std::optional<std::string> path = GetLocalConfigFullPath(fileName);
    std::string error = "no file name";
    if (path && engine::CreateFolder(engine::ParentFolder(*path), &error) && engine::WriteFile(*path, xml, &error))
        TXLogger::Info("Config saved to file SUCCESSFULLY: " + *path, this);
    else
        TXLogger::Warning("CAN'T save file: " + path.value_or(fileName) + "! Exception: " + error, this);
}

std::optional<engine::XmlNode> ConfigDownloader::LoadConfigFromFile(const std::string& fileName)
{
    const std::optional<std::string> path = GetLocalConfigFullPath(fileName);
    if (!path || !engine::FileExists(*path))
    {
        TXLogger::Info("Config file NOT FOUND! Download the config and save first. " + path.value_or(fileName), HXLogLevel::HIGH, this);
        return std::nullopt;
    }
    engine::ParseError error;
    std::optional<engine::XmlNode> document = engine::XmlNode::Parse(engine::ReadText(*path).value_or(""), &error);
    if (!document)
        TXLogger::Warning("CAN'T read config file: " + *path + "! Exception: " + error.Text(), this);
    return document;
}
}
