/*
 * Builds an XML tree in memory and turns it into text at the end. A stack holds the open nodes,
 * and new elements go into the innermost one. An element's final id isn't known when it begins, so
 * Begin writes a running mark and returns it, SetId may later assign an id to that mark, and Text
 * puts the ids in place before writing.
 */
#include "XmlOutput.h"

#include "ValueText.h"
#include "engine/object/KnownTypes.h"

namespace DataManagement
{
using engine::ValueKind;
using engine::ValueType;
using engine::XmlNode;

namespace
{
const char* NameOf(Shape shape)
{
    switch (shape)
    {
    case Shape::Collection: return "Collection";
    case Shape::Dictionary: return "Dictionary";
    case Shape::Array: return "SingleArray";
    case Shape::Grid: return "MultiArray";
    // Simple, Null and Reference never get here, since their own methods name their elements.
    default: return "Complex";
    }
}
}

// Adds to the innermost open node without opening the new one. Only that node's list can grow, and
// its earlier children are closed by then, so the pointers on the stack keep their targets. Use
// the returned reference before adding the next sibling, which may move this one.
XmlNode& XmlOutput::Add(std::string_view element, std::string_view name)
{
    XmlNode& added = open.back()->children.emplace_back(XmlNode{.kind = XmlNode::Kind::Element, .name = std::string(element)});
    if (!name.empty())
        added.SetAttribute("name", name);
    return added;
}

XmlNode& XmlOutput::Open(std::string_view element, std::string_view name) { return *open.emplace_back(&Add(element, name)); }

std::size_t XmlOutput::Begin(Shape shape, std::string_view name, const ValueType& type, bool typed)
{
    XmlNode& element = Open(NameOf(shape), name);
    if (typed)
        element.SetAttribute("type", QualifiedName(type));
    element.SetAttribute("id", std::to_string(++lastMark));
    return lastMark;
}

void XmlOutput::Simple(std::string_view name, const ValueType& type, bool typed, const void* value)
{
    XmlNode& element = Add("Simple", name);
    if (typed)
        element.SetAttribute("type", QualifiedName(type));
    // A null Type has no name to write. Without the attribute, XmlInput::Simple returns false.
    if (type.kind != ValueKind::Type || *static_cast<const ValueType* const*>(value))
        element.SetAttribute("value", ValueToText(type, value));
}

void XmlOutput::Null(std::string_view name) { Add("Null", name); }

void XmlOutput::Reference(std::string_view name, int id) { Add("Reference", name).SetAttribute("id", std::to_string(id)); }

// Removes a "Properties" element that stayed empty; XmlInput treats the missing part as having no
// members. Once it is closed, the innermost node is its parent, whose last child is the one to
// remove.
void XmlOutput::EndMembers()
{
    const bool isEmpty = open.back()->children.empty();
    End();
    if (isEmpty)
        open.back()->children.pop_back();
}

void XmlOutput::BeginItems(std::size_t, const std::vector<int>& lengths)
{
    // The first half of lengths holds the lengths, the second the lower bounds, so {2, 3, 0, 1}
    // has rank 2. Shapes without dimensions pass an empty list and get neither attribute nor
    // "Dimensions".
    const std::size_t rank = lengths.size() / 2;
    if (rank == 1)
        open.back()->SetAttribute("lowerBound", std::to_string(lengths[1]));
    else if (rank)
    {
        Open("Dimensions");
        for (std::size_t i = 0; i < rank; ++i)
        {
            XmlNode& dimension = Add("Dimension");
            dimension.SetAttribute("length", std::to_string(lengths[i]));
            dimension.SetAttribute("lowerBound", std::to_string(lengths[rank + i]));
        }
        End();
    }
    Open("Items");
}

void XmlOutput::BeginItem(const std::vector<int>& indices)
{
    std::string list;
    for (const int index : indices)
        list += (list.empty() ? "" : ",") + std::to_string(index);
    XmlNode& item = Open("Item");
    if (!list.empty())
        item.SetAttribute("indexes", list);
}

// Replaces marks by final ids throughout the tree. If SetId(7, 3) was called, id "7" becomes "3";
// an element whose mark got no id loses the attribute. References are passed over because they
// were written with final ids.
void XmlOutput::SettleIds(XmlNode& node)
{
    if (node.name != "Reference")
        std::erase_if(node.attributes, [&](engine::XmlAttribute& attribute) {
            if (attribute.name != "id")
                return false;
            const auto id = ids.find(attribute.value);
            if (id == ids.end())
                return true;
            attribute.value = id->second;
            return false;
        });
    for (XmlNode& child : node.children)
        SettleIds(child);
}

// Call this once: the marks are replaced in the tree itself, and a second pass would take final
// ids for marks.
std::string XmlOutput::Text()
{
    SettleIds(document);
    return document.Write();
}
}
