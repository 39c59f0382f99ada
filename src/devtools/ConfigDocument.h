#pragma once

#include "base/util/StringUtils.h"
#include "engine/data/Text.h"
#include "engine/data/Xml.h"

#include <map>
#include <optional>

namespace TXSDK::Testing
{
/// The configuration in the testers' editor: a list of entries that they change, and the last document, which takes the list over only as a
/// whole.
class ConfigDocument
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;
    using Entries = std::map<std::string, std::string, engine::NameOrder>;

    Entries entries;

    void Read(const engine::XmlNode& newDocument);
    /// Takes the list over into the document. Returns false and changes nothing if a key can't be an element's name, or if there is no
    /// document.
    bool TakeEntries(bool keepAttributes);
    std::string OuterXml() const { return root ? root->OuterXml() : std::string(); }
    /// The values of the document.
    Dictionary Values() const;

    static std::string StripCdnFromUrl(const std::string& url);
    static std::string GetFileName(const std::string& url) { return url.substr(url.rfind('/') + 1); }
    /// The address of the configuration that players get.
    static std::string WithoutSuffix(const std::string& url, const std::string& testSuffix);
    /// Full address of a campaign, from one relative to a folder on the server. "../" never leads above the host.
    static std::string CampaignAddress(std::string base, std::string url);

private:
    bool ValidateKeys() const;

    std::optional<engine::XmlNode> root;
};
}
