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
/// Settings as texts, in their order. "servicesFacade/waitForRemoteConfig" looks in the child tree of that name.
class PropertyTree
{
public:
    engine::OrderedMap<std::string, std::string> Properties;
    engine::OrderedMap<std::string, PropertyTree> PropertyTrees;
    bool HasSequentialLayout = false; ///< a list; its keys are "0", "1", …

    /// A key is there once, whatever it names.
    void AddProperty(const std::string& key, std::string value);
    void AddPropertyTree(const std::string& key, PropertyTree tree);
    /// Null when there is none.
    const std::string* GetProperty(std::string_view key) const;
    const PropertyTree* GetPropertyTree(std::string_view key) const;
    bool ContainsKey(const std::string& key) const { return Properties.contains(key) || PropertyTrees.contains(key); }

    /// Takes over what the other one has; the rest stays.
    void Update(const PropertyTree& patch);

    bool operator==(const PropertyTree&) const = default;
};

class InvalidJsonFormatException : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

/// Trees as they are written down.
struct Json
{
    /// None, and the reason, for what is no JSON.
    static std::optional<PropertyTree> TryRead(const std::string& text, std::string* error = nullptr);
    static PropertyTree GetPropertyTreeFromJson(const std::string& text);
    /// Compact. What reads as a number, true, false or null has no quotes.
    static std::string GetJsonFromPropertyTree(const PropertyTree& tree);
    /// For the fields of an object, whose types decide what has quotes.
    static engine::Json ForFields(const PropertyTree& tree, const engine::FieldTable& fields);
};
}
