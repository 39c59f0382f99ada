/*
 * Converts between JSON and a tree of text properties and subtrees, and merges patches into such
 * trees. Reading turns every scalar into text and list entries into keys "0", "1" and so on, with
 * HasSequentialLayout remembering that it was a list. Writing has to guess the scalar types back
 * from the text, unless ForFields gets a table of fields that says which ones are texts.
 */
#include "PropertyTree.h"

#include "Exceptions.h"
#include "engine/data/Json.h"
#include "engine/data/ParseError.h"
#include "engine/data/Text.h"
#include "engine/object/Field.h"

namespace Velmora
{
namespace
{
constexpr char ConfigTreeSeparatorChar = '/';

PropertyTree ToTree(const engine::Json& json)
{
    PropertyTree tree;
    const auto add = [&](const std::string& key, const engine::Json& value) {
        if (value.IsObject() || value.IsArray())
            tree.AddPropertyTree(key, ToTree(value));
        else
            tree.AddProperty(key, value.ScalarText().value_or("null"));
    };
    // [5, {"a": 1}] becomes the property "0" with the text "5" and the subtree "1".
    tree.HasSequentialLayout = json.IsArray();
    for (std::size_t i = 0; i < json.AllItems().size(); ++i)
        add(std::to_string(i), json.AllItems()[i]);
    for (const engine::JsonMember& member : json.AllMembers())
        add(member.key, member.value);
    return tree;
}

engine::Json Scalar(const std::string& text)
{
    engine::Json bare = engine::Json::Parse(text);
    const bool isBare = bare.IsNumber() || bare.IsBool() || bare.IsNull();
    // Only becomes a number, bool or null if writing it gives exactly the same text. A string "12"
    // in the source therefore comes back as a number; ForFields corrects that for known text
    // fields.
    return isBare && bare.Write() == text ? bare : engine::Json(text); // "1.10" stays a text
}

engine::Json ToJson(const PropertyTree& tree)
{
    engine::Json json = tree.HasSequentialLayout ? engine::Json::Array() : engine::Json::Object();
    if (tree.HasSequentialLayout)
    {
        // Counts up instead of walking the keys, which as texts could put "10" before "2".
        // Properties and subtrees share one numbering, so their sum is the length of the list.
        for (std::size_t i = 0; i < tree.Properties.size() + tree.PropertyTrees.size(); ++i)
            if (const std::string key = std::to_string(i); const std::string* value = tree.GetProperty(key))
                json.Add(Scalar(*value));
            else if (const PropertyTree* child = tree.GetPropertyTree(key))
                json.Add(ToJson(*child));
        return json;
    }
    for (const auto& [key, value] : tree.Properties)
        json.Set(key, Scalar(value));
    for (const auto& [key, child] : tree.PropertyTrees)
        json.Set(key, ToJson(child));
    return json;
}
}

void PropertyTree::AddProperty(const std::string& key, std::string value)
{
    // If exceptions are only logged, the existing entry stays and the new value is dropped.
    if (ContainsKey(key))
        return Exceptions::Throw(std::invalid_argument(engine::Format(
            "A property with the same key '{0}' already exists in the property tree. Consider using AddOrUpdateProperty method if you "
            "want different behaviour.",
            {key})));
    Properties[key] = std::move(value);
}

void PropertyTree::AddPropertyTree(const std::string& key, PropertyTree tree)
{
    if (ContainsKey(key))
        return Exceptions::Throw(
            std::invalid_argument(engine::Format("A property tree with the same key '{0}' already exists in the property tree.", {key})));
    PropertyTrees[key] = std::move(tree);
}

const std::string* PropertyTree::GetProperty(std::string_view key) const
{
    // Follows the path one level at a time: "a/b/c" looks for "b/c" in the subtree "a". A missing
    // level gives null. The result points into the tree, so it doesn't outlive the entry.
    if (const std::size_t end = key.find(ConfigTreeSeparatorChar); end != key.npos)
    {
        const PropertyTree* child = GetPropertyTree(key.substr(0, end));
        return child ? child->GetProperty(key.substr(end + 1)) : nullptr;
    }
    const auto found = Properties.find(std::string(key));
    return found == Properties.end() ? nullptr : &found->second;
}

const PropertyTree* PropertyTree::GetPropertyTree(std::string_view key) const
{
    const std::size_t end = key.find(ConfigTreeSeparatorChar);
    const auto found = PropertyTrees.find(std::string(key.substr(0, end)));
    if (found == PropertyTrees.end())
        return nullptr;
    // Without a separator the whole key was looked up above, and that subtree is the result.
    return end == key.npos ? &found->second : found->second.GetPropertyTree(key.substr(end + 1));
}

// Merges the patch into this tree; keys that the patch doesn't mention stay. {"x": 1, "y": 2}
// patched with {"x": 5} gives {"x": 5, "y": 2}, and the list [1, 2, 3] patched with [9] gives [9,
// 2, 3].
void PropertyTree::Update(const PropertyTree& patch)
{
    if (Properties.empty() && PropertyTrees.empty())
        HasSequentialLayout = patch.HasSequentialLayout; // otherwise {"1": …} changes one entry of a list
    for (const auto& [key, value] : patch.Properties)
    {
        // A key is either a property or a subtree, so the other kind has to go when the patch
        // changes it.
        PropertyTrees.erase(key);
        Properties[key] = value;
    }
    for (const auto& [key, child] : patch.PropertyTrees)
    {
        Properties.erase(key);
        // Creates an empty subtree if there is none, which then takes over the patch's layout and
        // content.
        PropertyTrees[key].Update(child);
    }
}

std::optional<PropertyTree> Json::TryRead(const std::string& text, std::string* error)
{
    // Blank text counts as an empty tree, not as an error.
    if (engine::Trim(text).empty())
        return PropertyTree();
    engine::ParseError reason;
    const engine::Json json = engine::Json::ParseWithComments(text, &reason);
    // A lone scalar such as 5 is valid JSON but has no keys, so it is refused.
    if (json.IsObject() || json.IsArray())
        return ToTree(json);
    if (error)
        *error = json.IsMissing() ? reason.Text() : "neither an object nor a list";
    return std::nullopt;
}

PropertyTree Json::GetPropertyTreeFromJson(const std::string& text)
{
    std::string error;
    if (std::optional<PropertyTree> tree = TryRead(text, &error))
        return std::move(*tree);
    Exceptions::Throw(InvalidJsonFormatException("JSON error: " + error));
    // Only reached if exceptions are just logged; the caller then goes on with an empty tree.
    return {};
}

std::string Json::GetJsonFromPropertyTree(const PropertyTree& tree) { return ToJson(tree).Write(); }

// Starts from the guessed types and then sets right the fields that the table declares as text:
// "12" becomes the number 12 in ToJson and a string again here. Subtrees are redone with their own
// table if their field has one; keys that aren't in the table keep the guess.
engine::Json Json::ForFields(const PropertyTree& tree, const engine::FieldTable& fields)
{
    engine::Json json = ToJson(tree);
    for (const engine::Field& field : fields.fields)
        if (const std::string* text = tree.GetProperty(field.name); text && field.type->kind == engine::ValueKind::Text)
            json.Set(field.name, *text);
        else if (const PropertyTree* child = tree.GetPropertyTree(field.name); child && field.type->fields)
            json.Set(field.name, ForFields(*child, field.type->fields()));
    return json;
}
}
