#pragma once

#include "engine/data/OrderedMap.h"

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine
{
class Json;
struct FieldTable;
}
namespace Velmora
{
/// Ordered settings, all of them texts. The key "servicesFacade/waitForRemoteConfig" finds a property in a child tree.
class PropertyTree
{
public:
    engine::OrderedMap<std::string, std::string> Properties;
    engine::OrderedMap<std::string, PropertyTree> PropertyTrees;
    bool HasSequentialLayout = false; ///< a list; its keys are "0", "1", …

    /// A key can exist only once, for a property or for a tree.
    void AddProperty(const std::string& key, std::string value);
    void AddPropertyTree(const std::string& key, PropertyTree tree);
    /// Null if there is none.
    const std::string* GetProperty(std::string_view key) const;
    const PropertyTree* GetPropertyTree(std::string_view key) const;
    bool ContainsKey(const std::string& key) const { return Properties.contains(key) || PropertyTrees.contains(key); }

    /// Takes over everything that the patch has; the rest stays.
    void Update(const PropertyTree& patch);

    bool operator==(const PropertyTree&) const = default;
};

class InvalidJsonFormatException : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

/// Converts trees from and to JSON.
struct Json
{
    /// None, with the reason in `error`, if the text is no JSON.
    static std::optional<PropertyTree> TryRead(const std::string& text, std::string* error = nullptr);
    static PropertyTree GetPropertyTreeFromJson(const std::string& text);
    /// Compact. Values that read as a number, true, false or null have no quotes.
    static std::string GetJsonFromPropertyTree(const PropertyTree& tree);
    /// For the fields of an object, whose types decide which values have quotes.
    static engine::Json ForFields(const PropertyTree& tree, const engine::FieldTable& fields);
};
}
