#pragma once

#include "base/util/StringUtils.h"
#include "engine/data/Text.h"
#include "engine/data/Xml.h"

#include <map>
#include <optional>

namespace TXSDK::Testing
{
/// The configuration in the testers' editor: a list that they change, and the document that they last had, which takes the
/// list over only as a whole.
class ConfigDocument
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;
    using Entries = std::map<std::string, std::string, engine::NameOrder>;

    Entries entries;

    void Read(const engine::XmlNode& newDocument);
    /// The list becomes the document. False, and nothing changes, when a key can't be an element's name or there was none.
    bool TakeEntries(bool keepAttributes);
    std::string OuterXml() const { return root ? root->OuterXml() : std::string(); }
    /// Of the document.
    Dictionary Values() const;

    static std::string StripCdnFromUrl(const std::string& url);
    static std::string GetFileName(const std::string& url) { return url.substr(url.rfind('/') + 1); }
    /// The address of the configuration that players get.
    static std::string WithoutSuffix(const std::string& url, const std::string& testSuffix);
    /// Where a campaign lies that is named from a folder on the server. "../" never leads above the host.
    static std::string CampaignAddress(std::string base, std::string url);

private:
    bool ValidateKeys() const;

    std::optional<engine::XmlNode> root;
};
}
