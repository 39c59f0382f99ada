/*
 * Builds XML nodes with checked element names and searches the tree they form. The searches walk
 * the nested child vectors directly, with no index, so the next call sees a change to the tree at
 * once. The pointers they return lead into those vectors and stay valid only until the vector that
 * holds the target changes.
 */
#include "Xml.h"

#include "Unicode.h"

#include <algorithm>
#include <utility>

namespace engine
{
namespace
{
bool IsNameCharacter(char32_t c, bool first)
{
    // The arithmetic is unsigned: 'A' | 32 is 'a', minus 'a' gives 0 and passes, while '@' wraps
    // round to a huge number and fails. U+FFFD is refused, so broken UTF-8 can't be part of a
    // name.
    if (c == '_' || c == ':' || (c | 32) - 'a' < 26 || (c >= 0xc0 && c != 0xd7 && c != 0xf7 && c != 0xfffd))
        return true;
    return !first && (c == '-' || c == '.' || c - '0' < 10 || c == 0xb7);
}

bool IsName(std::string_view name)
{
    if (name.empty())
        return false;
    bool first = true;
    while (!name.empty())
        if (!IsNameCharacter(TakeCharacter(name), std::exchange(first, false)))
            return false;
    return true;
}

void AppendText(std::string& text, const XmlNode& node)
{
    if (node.kind == XmlNode::Kind::Text || node.kind == XmlNode::Kind::CData)
        text.append(node.value);
    for (const XmlNode& child : node.children)
        AppendText(text, child);
}

void Collect(std::vector<const XmlNode*>& found, const XmlNode& in, std::string_view name)
{
    // A parent goes before its children, which yields the order of the text.
    for (const XmlNode& child : in.children)
    {
        if (child.kind == XmlNode::Kind::Element && child.name == name)
            found.push_back(&child);
        Collect(found, child, name);
    }
}
}

std::optional<XmlNode> XmlNode::Element(std::string_view name, std::string_view innerText)
{
    if (!IsName(name))
        return std::nullopt;
    XmlNode element{.kind = Kind::Element, .name = std::string(name)};
    if (!innerText.empty())
        element.children.push_back({.kind = Kind::Text, .name = "#text", .value = std::string(innerText)});
    return element;
}

std::string XmlNode::InnerText() const
{
    std::string text;
    AppendText(text, *this);
    // AppendText skips comments, so a comment that is asked directly gives its own value.
    return kind == Kind::Comment ? value : text;
}

const std::string* XmlNode::Attribute(std::string_view name) const
{
    const auto found = std::ranges::find(attributes, name, &XmlAttribute::name);
    return found == attributes.end() ? nullptr : &found->value;
}

void XmlNode::SetAttribute(std::string_view name, std::string_view to)
{
    // The cast is allowed because this method isn't const, so the attribute found isn't either.
    if (const std::string* value = Attribute(name))
        const_cast<std::string&>(*value) = to;
    else
        attributes.push_back({std::string(name), std::string(to)});
}

const XmlNode* XmlNode::Child(std::string_view name) const
{
    // Compares the names of nodes of any kind: "#text" finds the first text child.
    const auto found = std::ranges::find(children, name, &XmlNode::name);
    return found == children.end() ? nullptr : &*found;
}

const XmlNode* XmlNode::Root() const
{
    const auto found = std::ranges::find(children, Kind::Element, &XmlNode::kind);
    return found == children.end() ? nullptr : &*found;
}

XmlNode* XmlNode::Root() { return const_cast<XmlNode*>(std::as_const(*this).Root()); }

std::vector<const XmlNode*> XmlNode::FindAll(std::string_view name) const
{
    std::vector<const XmlNode*> found;
    Collect(found, *this, name);
    return found;
}
}
