/*
 * Turns the direct child elements of an XML root into a dictionary of trimmed texts, keeping the
 * first value of a repeated name unless the caller wants the last.
 */
#include "FlatXml.h"

#include "engine/data/Text.h"
#include "engine/data/Xml.h"

HX::Utils::StringUtils::Dictionary ReadFlatXml(const engine::XmlNode& root, Repeated repeated)
{
    HX::Utils::StringUtils::Dictionary entries;
    for (const engine::XmlNode& node : root.children)
        if (node.kind == engine::XmlNode::Kind::Element)
        {
            const std::string value(engine::Trim(node.InnerText()));
            if (!entries.try_emplace(node.name, value).second && repeated == Repeated::LastCounts)
                entries[node.name] = value;
        }
    return entries;
}
