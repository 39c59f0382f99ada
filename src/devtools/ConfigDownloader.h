#pragma once

#include "engine/data/Xml.h"
#include "engine/object/Component.h"

#include <optional>

namespace TXSDK::Testing
{
/// Fetches configurations and other texts for the editor, one at a time, and keeps copies on this device.
class ConfigDownloader : public engine::Component
{
public:
    using Text = const std::string&;

    engine::Event<Text, const engine::XmlNode&> ConfigDownloadedEvent; ///< the address first, as in all four
    engine::Event<Text, Text> ConfigDownloadFailedEvent;
    engine::Event<Text, Text> FileDownloadedEvent;
    engine::Event<Text, Text> FileDownloadFailedEvent;

    /// These do nothing while another download is running.
    void DownloadConfig(const std::string& url);
    void DownloadFile(const std::string& url);

    void SaveConfigToFile(const std::string& fileName, const std::string& xml);
    std::optional<engine::XmlNode> LoadConfigFromFile(const std::string& fileName);
    /// None for a name that leads out of the folder of copies.
    static std::optional<std::string> GetLocalConfigFullPath(const std::string& fileName);

private:
    bool Begin(const std::string& url, const char* what, const char* advice);
    void ReadConfig(const std::string& url, const std::string& text);

    bool downloading = false;
    std::string downloadingUrl;
};
}
