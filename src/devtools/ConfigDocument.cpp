#include "ConfigDocument.h"

#include "base/util/TXLogger.h"
#include "publisher/common/FlatXml.h"

#include <set>

using TXSDK::Utils::TXLogger;

namespace TXSDK::Testing
{
void ConfigDocument::Read(const engine::XmlNode& newDocument)
{
    root = *newDocument.Root();
    entries.clear();
    for (const auto& [key, value] : ReadFlatXml(*root, Repeated::LastCounts))
        entries[key] = value;
}

bool ConfigDocument::ValidateKeys() const
{
    int index = 0;
    for (const auto& [key, value] : entries)
    {
        if (key.empty())
        {
            TXLogger::Info("The key with index " + std::to_string(index) + " is empty.");
            return false;
        }
        if (engine::BeginsWithNumber(key))
        {
            TXLogger::Info("The key " + key + " starts with a number, which is not allowed.");
            return false;
        }
        ++index;
    }
    return true;
}

bool ConfigDocument::TakeEntries(bool keepAttributes)
{
    if (!ValidateKeys())
        return false;
    if (!root)
    {
        TXLogger::Info("Download config first!");
        return false;
    }
    engine::XmlNode changed = *root;
    changed.children.clear();
    if (!keepAttributes)
        changed.attributes.clear();
    for (const auto& [key, value] : entries)
    {
        std::optional<engine::XmlNode> node = engine::XmlNode::Element(key, value);
        if (!node)
        {
            TXLogger::Warning("The key " + key + " can't be an element's name.");
            return false;
        }
        node->SetAttribute("type", "Standard");
        changed.children.push_back(std::move(*node));
    }
    root = std::move(changed);
    return true;
}

ConfigDocument::Dictionary ConfigDocument::Values() const
{
    if (!root)
        return {};
    std::set<std::string> seen;
    for (const engine::XmlNode& node : root->children)
        if (node.kind == engine::XmlNode::Kind::Element && !seen.insert(node.name).second)
            TXLogger::Info("HXConfigEditorGUI : The key " + node.name + " already exists.");
    Dictionary values = ReadFlatXml(*root, Repeated::FirstCounts);
    TXLogger::Info("HXConfigEditorGUI : Config dictionary LOADED. Entries: " + std::to_string(values.size()));
    return values;
}

std::string ConfigDocument::StripCdnFromUrl(const std::string& url)
{
    if (url.find("//cdn.") != url.npos)
        TXLogger::Info("Strip config url of 'cdn.': " + url);
    return engine::ReplaceAll(url, "//cdn.", "//");
}

std::string ConfigDocument::WithoutSuffix(const std::string& url, const std::string& testSuffix)
{
    return url.ends_with(testSuffix) ? url.substr(0, url.size() - testSuffix.size()) : url;
}

std::string ConfigDocument::CampaignAddress(std::string base, std::string url)
{
    if (url.starts_with("http://"))
        return url;
    if (base.ends_with('/'))
        base.pop_back();
    if (url.starts_with('/'))
        url.erase(0, 1);
    const std::size_t scheme = base.find("://");
    const std::size_t host = scheme == base.npos ? 0 : scheme + 3;
    while (url.starts_with("../"))
    {
        url.erase(0, 3);
        if (const std::size_t folder = base.rfind('/'); folder != base.npos && folder >= host)
            base.resize(folder);
    }
    return base + "/" + url;
}
}
