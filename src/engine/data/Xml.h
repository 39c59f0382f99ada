#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
struct ParseError;

struct XmlAttribute
{
    std::string name;
    std::string value;

    bool operator==(const XmlAttribute&) const = default;
};

/// One node of an XML document, as plain data. External entities and document types are never fetched.
class XmlNode
{
public:
    enum class Kind
    {
        Document,
        Declaration,
        Doctype,
        Comment,
        Element,
        Text, ///< never white space alone
        CData,
    };

    Kind kind = Kind::Document;
    std::string name;  ///< of an element; "#document", "#text", "#comment", "#cdata-section", "#doctype" or "xml" for the rest
    std::string value; ///< of a node without children
    std::vector<XmlAttribute> attributes;
    std::vector<XmlNode> children;

    /// A document with its top-level nodes in order, or none when the text is no XML; the error then says why.
    static std::optional<XmlNode> Parse(std::string_view text, ParseError* error = nullptr);
    /// None if `name` isn't a valid element name.
    static std::optional<XmlNode> Element(std::string_view name, std::string_view innerText = {});

    /// The texts of this node and all below, joined; comments don't count.
    std::string InnerText() const;
    /// Without any white space between the elements.
    std::string OuterXml() const;
    /// Indented, for files.
    std::string Write() const;

    /// Null when there is none.
    const std::string* Attribute(std::string_view name) const;
    void SetAttribute(std::string_view name, std::string_view to);
    /// The first child of that name, or null.
    const XmlNode* Child(std::string_view name) const;
    /// Of a document: its outermost element, or null.
    XmlNode* Root();
    const XmlNode* Root() const;
    /// All elements of that name below this node, in the order of the text.
    std::vector<const XmlNode*> FindAll(std::string_view name) const;

    bool operator==(const XmlNode&) const = default;
};
}
