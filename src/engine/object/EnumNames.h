#pragma once

#include "TypeName.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
/// The names and values of an enumeration, in ascending order of value.
class EnumNames
{
public:
    struct Entry
    {
        std::string_view name;
        std::int64_t value;
    };

    void Add(std::string_view name, std::int64_t value);

    const std::vector<Entry>& Entries() const { return entries; }
    /// Empty for a value without a name. The first name counts when there are several.
    std::string_view NameOf(std::int64_t value) const;
    std::optional<std::int64_t> ValueOf(std::string_view name, bool ignoreCase = false) const;

    std::string fullName;

private:
    std::vector<Entry> entries;
};

/// Passed to `void Describe(engine::Names<GameState>& names)`, a function in the enumeration's own namespace.
template <class E>
class Names
{
public:
    explicit Names(EnumNames& table) : table(table) {}

    /// Adds values by their own names: `names.Add<GameState::Ready, GameState::Playing>()`.
    template <E... values>
    Names& Add()
    {
        (Add(CompilerValueName<values>(), values), ...);
        return *this;
    }
    /// Adds a value under another name, or under a second one.
    Names& Add(std::string_view name, E value)
    {
        table.Add(name, std::int64_t(value));
        return *this;
    }

private:
    EnumNames& table;
};

template <class E>
const EnumNames& NamesOf()
{
    static const EnumNames table = [] {
        EnumNames made;
        made.fullName = DottedName(CompilerTypeName<E>());
        Names<E> names(made);
        Describe(names);
        return made;
    }();
    return table;
}

/// The name, or the number of a value without a name.
template <class E>
std::string NameOf(E value)
{
    const std::string_view name = NamesOf<E>().NameOf(std::int64_t(value));
    return name.empty() ? std::to_string(std::int64_t(value)) : std::string(name);
}

template <class E>
std::optional<E> Parse(std::string_view name, bool ignoreCase = false)
{
    const std::optional<std::int64_t> value = NamesOf<E>().ValueOf(name, ignoreCase);
    return value ? std::optional(E(*value)) : std::nullopt;
}

template <class E>
bool IsDefined(E value)
{
    return !NamesOf<E>().NameOf(std::int64_t(value)).empty();
}

template <class E>
std::vector<E> ValuesOf()
{
    std::vector<E> values;
    for (const EnumNames::Entry& entry : NamesOf<E>().Entries())
        if (values.empty() || values.back() != E(entry.value))
            values.push_back(E(entry.value));
    return values;
}
}
