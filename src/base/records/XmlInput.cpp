/*
 * Reads a graph from an XML tree that the constructor parses in full and indexes by id. The
 * position is a stack of places, each a node with the index of its next child. Next, Enter,
 * BeginItem and Revisit push a place, and the various End methods, Skip and Return pop one, so
 * each successful call needs its counterpart in the right order. Text that doesn't fit the form
 * ends in a GraphError.
 */
#include "XmlInput.h"

#include "ValueText.h"
#include "engine/data/Number.h"
#include "engine/data/ParseError.h"
#include "engine/data/Text.h"
#include "engine/object/KnownTypes.h"

#include <algorithm>

namespace DataManagement
{
using engine::ValueType;
using engine::XmlNode;

namespace
{
// Two names lead to Shape::Reference; XmlOutput itself writes only "Reference".
constexpr std::pair<std::string_view, Shape> shapes[] = {
    {"Simple", Shape::Simple},
    {"Complex", Shape::Complex},
    {"Collection", Shape::Collection},
    {"Dictionary", Shape::Dictionary},
    {"SingleArray", Shape::Array},
    {"MultiArray", Shape::Grid},
    {"Null", Shape::Null},
    {"Reference", Shape::Reference},
    {"ComplexReference", Shape::Reference},
};

// A missing attribute counts as 0, while an unreadable one throws. The text can't be null in the
// throw, because number is empty only after a failed parse.
int IntOf(const XmlNode& node, std::string_view attribute)
{
    const std::string* const text = node.Attribute(attribute);
    const std::optional<int> number = text ? engine::ParseInt(*text) : 0;
    return number ? *number : throw GraphError("Invalid value: " + *text + ". See details in the inner exception.");
}
}

XmlInput::XmlInput(std::string_view text) : size(text.size())
{
    engine::ParseError error;
    std::optional<XmlNode> parsed = XmlNode::Parse(text, &error);
    if (!parsed || !parsed->Root())
        throw GraphError(error.Text());
    // Must come before the next two lines: the stack and the index keep pointers into this member,
    // so the tree has to stay unchanged from here on.
    document = std::move(*parsed);
    // The document itself is the lowest place, which makes the root the first element that Next
    // finds.
    open.push_back({&document});
    NoteIds(document);
}

// Stores the parent and the child's index, not the child, so that after Revisit a call of Next
// reads that element again. References are left out because their id names another element. If an
// id occurs twice, the first in document order stays.
void XmlInput::NoteIds(const XmlNode& node)
{
    for (std::size_t i = 0; i < node.children.size(); ++i)
    {
        const XmlNode& child = node.children[i];
        if (child.Attribute("id") && !child.name.ends_with("Reference"))
            byId.emplace(IntOf(child, "id"), Place{&node, i});
        NoteIds(child);
    }
}

// Moves the innermost place past the child it returns, skipping nodes that aren't elements, such
// as text between tags. An omitted part, whose node is null, throws just like one that has run
// out.
const XmlNode& XmlInput::NextNode()
{
    Place& place = open.back();
    if (place.node)
        while (place.next < place.node->children.size())
            if (const XmlNode& child = place.node->children[place.next++]; child.kind == XmlNode::Kind::Element)
                return child;
    throw GraphError("An element is missing.");
}

// Leaves the element open, so that Simple, BeginMembers and BeginItems can read from it until End
// or Skip.
Element XmlInput::Next()
{
    const XmlNode& node = NextNode();
    open.push_back({&node});
    const auto shape = std::ranges::find(shapes, node.name, &std::pair<std::string_view, Shape>::first);
    if (shape == std::end(shapes))
        throw GraphError("Unknown element: " + node.name);

    Element element{.shape = shape->second};
    if (const std::string* const name = node.Attribute("name"))
        element.name = *name;
    // The type of a Null isn't looked up, so an unknown name there does no harm.
    if (const std::string* const type = node.Attribute("type"); type && element.shape != Shape::Null)
    {
        element.type = engine::FindValueType(*type);
        if (!element.type)
            throw GraphError("Invalid type: " + *type + ". See details in the inner exception.");
    }
    if (element.shape != Shape::Simple)
        element.id = IntOf(node, "id");
    return element;
}

// False means that there is no value to store: the attribute is missing, as XmlOutput leaves it
// for a null Type, or it is empty for Bytes. Text that can't be converted throws instead.
bool XmlInput::Simple(const ValueType& type, void* to)
{
    const std::string* const text = open.back().node->Attribute("value");
    if (!text || (type.kind == engine::ValueKind::Bytes && text->empty()))
        return false;
    if (!ValueFromText(type, *text, to))
        throw GraphError("Invalid value: " + *text + ". See details in the inner exception.");
    return true;
}

// A missing part is pushed as a null place and counts 0 elements, so the caller's matching End
// still pops the right entry.
std::size_t XmlInput::Enter(std::string_view part)
{
    const XmlNode* const node = open.back().node->Child(part);
    open.push_back({node});
    return node ? std::ranges::count(node->children, XmlNode::Kind::Element, &XmlNode::kind) : 0;
}

// Fills lengths with all lengths first and then all lower bounds: a 2 by 3 grid starting at 0 and
// 1 gives {2, 3, 0, 1}. For an array the length stays 0, as the returned number of items tells it.
std::size_t XmlInput::BeginItems(Shape shape, std::vector<int>& lengths)
{
    if (shape == Shape::Array)
        lengths = {0, IntOf(*open.back().node, "lowerBound")};
    else if (shape == Shape::Grid)
    {
        const std::size_t rank = Enter("Dimensions");
        lengths.assign(rank * 2, 0);
        for (std::size_t i = 0; i < rank; ++i)
        {
            const XmlNode& dimension = NextNode();
            lengths[i] = IntOf(dimension, "length");
            lengths[rank + i] = IntOf(dimension, "lowerBound");
        }
        // Back to the grid's own node, because Enter looks for "Items" in the innermost one.
        End();
    }
    return Enter("Items");
}

void XmlInput::BeginItem(Shape shape, std::vector<int>& indices)
{
    const XmlNode& item = NextNode();
    open.push_back({&item});
    if (shape != Shape::Grid)
        return;
    // "1,2" becomes {1, 2}. An index that can't be read becomes -1 rather than throwing here.
    indices.clear();
    const std::string* const list = item.Attribute("indexes");
    for (const std::string_view index : engine::Split(list ? std::string_view(*list) : std::string_view(), ','))
        indices.push_back(engine::ParseInt(index).value_or(-1));
}

bool XmlInput::Revisit(int id)
{
    const auto place = byId.find(id);
    if (place == byId.end())
        return false;
    // Pushes a copy, so the index kept in byId still points at the element for a later visit.
    open.push_back(place->second);
    return true;
}
}
