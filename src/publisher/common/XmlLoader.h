#pragma once

#include "base/util/StringUtils.h"
#include "engine/object/Component.h"

/// Fetches configuration files one at a time. It keeps a copy of each, which it reads when the server fails or is slow.
class XmlLoader : public engine::Component
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    engine::Event<const Dictionary&> XmlLoadEvent;
    engine::Event<const std::string&> XmlLoadFailEvent; ///< neither the server nor a copy had it; the address
    engine::Event<> XmlDownloadSuccessEvent;
    engine::Event<> XmlDownloadFailEvent;

    static engine::Handle<XmlLoader> Instance();

    /// Whatever is still under way is forgotten.
    void LoadXml(std::string url);
    /// In seconds; 0 or less: none.
    float GetTimeout();
    /// The same, before the SDK has started too.
    static float Timeout();

    /// For copies of what was downloaded; made when it is missing.
    static std::string GetXmlDirectoryPath();
    static std::string_view DeleteUrlParameters(std::string_view url);
    /// Where an address has its copy. None when that would lie outside the folder of copies.
    static std::optional<std::string> CachePath(std::string_view url);

private:
    engine::Routine Load(std::string url);
    void KeepCopy(const std::string& url, const std::string& text);
    void ReadCopy(const std::string& url);
    /// None, with a line in the log, when the text is no configuration, such as the login page of a public network.
    static std::optional<Dictionary> ReadXml(const std::string& text);

    float timeout = 10;
    bool timeoutFromPlist = false;
};
