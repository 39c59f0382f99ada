#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/object/EnumNames.h"

#include <optional>
#include <string>
#include <string_view>

namespace HX::Utils
{
/// Cleans texts, and reads typed values from settings that are kept as texts.
class StringUtils
{
public:
    using Dictionary = engine::OrderedMap<std::string, std::string>;

    /// Blanks, line feeds and tabs.
    static bool HasWhitespaces(std::string_view text);
    static std::string RemoveWhitespaces(std::string_view text);
    /// None for an empty text.
    static std::optional<std::string> TrimString(std::string_view text, std::string_view charsAtStart, std::string_view charsAtEnd);
    /// Misspells links on purpose, so that a saved log contains none that work.
    static std::string ChangeLinkPrefixes(std::string_view text);

    /// Empty when the key is missing.
    static std::string GetString(const Dictionary& dictionary, const std::string& key);
    static std::optional<bool> TryParseBool(const Dictionary& dictionary, const std::string& key);
    static std::optional<float> TryParseFloat(const Dictionary& dictionary, const std::string& key);

    /// A defined value, by name in any case or by number.
    template <class T>
    static std::optional<T> TryGetEnum(std::string_view text)
    {
        const std::optional<std::int64_t> value = FindEnum(engine::NamesOf<T>(), text);
        return value ? std::optional(T(*value)) : std::nullopt;
    }
    template <class T>
    static std::optional<T> TryParseEnum(const Dictionary& dictionary, const std::string& key)
    {
        return dictionary.contains(key) ? TryGetEnum<T>(dictionary.at(key)) : std::nullopt;
    }

private:
    static std::optional<std::int64_t> FindEnum(const engine::EnumNames& names, std::string_view text);
};
}
