/*
 * Turns text into XmlNode trees and back by way of a pugixml document that lives only during the
 * call. Parsing loads the text, then Read copies the pugixml nodes into plain strings; writing
 * goes the other way through Copy and collects the output in a TextWriter. Both directions share
 * the `kinds` table.
 */
#include "ParseError.h"
#include "Xml.h"

#include <pugixml.hpp>

namespace engine
{
namespace
{
constexpr int deepest = 200; ///< keeps malicious texts from overflowing the stack

struct KindOfNode
{
    XmlNode::Kind kind;
    pugi::xml_node_type type;
    const char* name; ///< null: the node's own name
};
// Copy uses the kind as an index here, so the rows must stand in the order of XmlNode::Kind.
constexpr KindOfNode kinds[] = {
    {XmlNode::Kind::Document, pugi::node_document, "#document"}, {XmlNode::Kind::Declaration, pugi::node_declaration, "xml"},
    {XmlNode::Kind::Doctype, pugi::node_doctype, "#doctype"},    {XmlNode::Kind::Comment, pugi::node_comment, "#comment"},
    {XmlNode::Kind::Element, pugi::node_element, nullptr},       {XmlNode::Kind::Text, pugi::node_pcdata, "#text"},
    {XmlNode::Kind::CData, pugi::node_cdata, "#cdata-section"},
};

/// False when it is nested too deeply.
bool Read(pugi::xml_node from, XmlNode& to, int depth)
{
    for (const KindOfNode& kind : kinds)
        if (kind.type == from.type())
        {
            to.kind = kind.kind;
            to.name = kind.name ? kind.name : from.name();
        }
    to.value = from.value();
    for (const pugi::xml_attribute attribute : from.attributes())
        to.attributes.push_back({attribute.name(), attribute.value()});
    // The document is depth 0, so 200 levels below it pass, and a child of a node at depth 200
    // makes the whole read fail. Text nodes count as a level too.
    for (const pugi::xml_node child : from.children())
        if (depth == deepest || !Read(child, to.children.emplace_back(), depth + 1))
            return false;
    return true;
}

void Copy(const XmlNode& from, pugi::xml_node parent)
{
    // A Document node adds nothing itself; its children go straight into the parent.
    pugi::xml_node to = parent;
    if (from.kind != XmlNode::Kind::Document)
    {
        to = parent.append_child(kinds[int(from.kind)].type);
        // pugixml ignores a name on text, comments and CDATA and a value on elements, so "#text"
        // doesn't reach the output.
        to.set_name(from.name.c_str());
        to.set_value(from.value.c_str());
    }
    for (const XmlAttribute& attribute : from.attributes)
        to.append_attribute(attribute.name.c_str()) = attribute.value.c_str();
    for (const XmlNode& child : from.children)
        Copy(child, to);
}

class TextWriter : public pugi::xml_writer
{
public:
    std::string text;
    void write(const void* data, std::size_t size) override { text.append(static_cast<const char*>(data), size); }
};

std::string ToText(const XmlNode& node, unsigned format)
{
    pugi::xml_document document;
    Copy(node, document);
    TextWriter writer;
    // Keeps pugixml from adding a declaration of its own; one that is in the tree is still
    // written.
    document.save(writer, "  ", format | pugi::format_no_declaration, pugi::encoding_utf8);
    return writer.text;
}
}

std::optional<XmlNode> XmlNode::Parse(std::string_view text, ParseError* error)
{
    pugi::xml_document document;
    // The defaults alone would drop comments, the declaration and the doctype.
    const unsigned options = pugi::parse_default | pugi::parse_comments | pugi::parse_declaration | pugi::parse_doctype;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size(), options);
    XmlNode root;
    if (result && Read(document, root, 0))
        return root;
    if (error)
        *error = ParseError(result ? "nested too deeply" : result.description(), text, std::size_t(result.offset));
    return std::nullopt;
}

std::string XmlNode::OuterXml() const { return ToText(*this, pugi::format_raw); }
std::string XmlNode::Write() const { return ToText(*this, pugi::format_indent); }
}
