#pragma once

#include "base/util/StringUtils.h"
#include "engine/object/Component.h"

/// Downloads configuration files, one at a time. It caches each of them on disk, and reads the cached copy if the server fails or is slow.
class XmlLoader : public engine::Component
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    engine::Event<const Dictionary&> XmlLoadEvent;
    engine::Event<const std::string&> XmlLoadFailEvent; ///< neither the server nor the cache had the file; passes its address
    engine::Event<> XmlDownloadSuccessEvent;
    engine::Event<> XmlDownloadFailEvent;

    static engine::Handle<XmlLoader> Instance();

    /// Cancels a download that is still under way.
    void LoadXml(std::string url);
    /// In seconds; 0 or less: no limit.
    float GetTimeout();
    /// The same, but also works before the SDK has started.
    static float Timeout();

    /// The cache folder, created if it is missing.
    static std::string GetXmlDirectoryPath();
    static std::string_view DeleteUrlParameters(std::string_view url);
    /// Path of the cached copy for this address. None if that would lie outside the cache folder.
    static std::optional<std::string> CachePath(std::string_view url);

private:
    engine::Routine Load(std::string url);
    void KeepCopy(const std::string& url, const std::string& text);
    void ReadCopy(const std::string& url);
    /// None, with an error in the log, if the text is no configuration, such as the login page of a public network.
    static std::optional<Dictionary> ReadXml(const std::string& text);

    float timeout = 10;
    bool timeoutFromPlist = false;
};
