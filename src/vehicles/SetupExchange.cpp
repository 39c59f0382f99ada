/*
 * Reads or writes one setup value per call, depending on the exchange's direction. Reading fetches
 * the raw text from the current section, notes the key as asked for, parses by the type of the
 * member and assigns only if all of it fits. Writing converts the value to text and stores it. In
 * has to come before the first key, and its section holds until the next In.
 */
#include "SetupExchange.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/math/Vector3.h"

#include <cmath>
#include <optional>
#include <stdexcept>

namespace Trevalo
{
namespace
{
// The unnamed second parameter only selects the overload by type. Infinity and NaN count as
// unreadable.
std::optional<float> Parse(std::string_view text, float)
{
    const std::optional<float> value = engine::ParseFloat(text);
    return value && std::isfinite(*value) ? value : std::nullopt;
}
std::optional<int> Parse(std::string_view text, int) { return engine::ParseInt(text); }
std::optional<bool> Parse(std::string_view text, bool) { return engine::ParseBool(text); }
/// With or without parentheses.
std::optional<engine::Vector3> Parse(std::string_view text, const engine::Vector3&)
{
    std::string plain(text);
    std::erase_if(plain, [](char c) { return c == '(' || c == ')'; });
    const std::vector<std::string_view> parts = engine::Split(plain, ',');
    engine::Vector3 value;
    for (int i = 0; i < 3; ++i)
    {
        // Fewer than three parts fail as a whole, while further ones are ignored: "(1,2,3,4)"
        // gives 1, 2, 3.
        const std::optional<float> part = std::size_t(i) < parts.size() ? Parse(parts[i], 0.0f) : std::nullopt;
        if (!part)
            return {};
        value[i] = *part;
    }
    return value;
}
}

SetupExchange& SetupExchange::In(std::string name)
{
    section = std::move(name);
    return *this;
}

std::string SetupExchange::Word(std::string_view key)
{
    // Noted even if the key turns out to be missing. Sections aren't noted, so a key asked for in
    // one counts as asked for in all.
    asked.emplace(key);
    return text.LoadValue(key, section);
}

std::vector<std::string> SetupExchange::Unread() const
{
    std::vector<std::string> keys;
    for (std::string_view line : engine::Split(text.text, '\n'))
    {
        // Cutting the comment first keeps an "=" inside it from making a key.
        line = line.substr(0, line.find('#'));
        const std::size_t equals = line.find('=');
        const std::string_view key = engine::Trim(line.substr(0, equals));
        if (equals != line.npos && !asked.contains(key))
            keys.emplace_back(key);
    }
    return keys;
}

template <class V>
SetupExchange& SetupExchange::Exchange(std::string_view key, V& value)
{
    // Stays false when writing and when the key is missing, so that the overload with a setter
    // doesn't call it.
    found = false;
    if (!Reads())
    {
        text.SaveValue(key, engine::ToText(value), section);
        return *this;
    }
    const std::string raw = Word(key);
    // A missing or empty value is no error: the member keeps what it has.
    if (raw.empty())
        return *this;
    const std::optional<V> read = Parse(raw, value);
    if (!read)
        throw std::runtime_error(std::string(key) + " of " + section + " can't be \"" + raw + "\"");
    value = *read;
    found = true;
    return *this;
}

SetupExchange& SetupExchange::operator()(std::string_view key, float& value) { return Exchange(key, value); }
SetupExchange& SetupExchange::operator()(std::string_view key, int& value) { return Exchange(key, value); }
SetupExchange& SetupExchange::operator()(std::string_view key, bool& value) { return Exchange(key, value); }
SetupExchange& SetupExchange::operator()(std::string_view key, engine::Vector3& value) { return Exchange(key, value); }
}
